import AsyncStorage from '@react-native-async-storage/async-storage';

import { privateStorage } from '../../platform/storage/privateStorage';
import { createApplicationDraftStore } from './applicationDrafts';

const KEY = 'test_apply_draft';
const drafts = createApplicationDraftStore(KEY);

beforeEach(() => privateStorage.removeItem(KEY));

it('keeps the papers of each person from the next one on the phone, and for their return', async () => {
  await drafts.save('lin', { shopName: '面馆' });
  expect(await drafts.has('chen')).toBe(false);

  await drafts.save('chen', { shopName: '鱼馆' });
  expect(await drafts.read('chen')).toMatchObject({ shopName: '鱼馆' });
  expect(await drafts.read('lin')).toMatchObject({ shopName: '面馆' });

  await drafts.remove('lin');
  expect(await drafts.has('lin')).toBe(false);
  expect(await drafts.has('chen')).toBe(true);
});

it('says so when a draft is damaged, and can still remove it', async () => {
  await privateStorage.setItem(KEY, '{"shopName":');
  await expect(drafts.read('zhou')).rejects.toThrow();
  await drafts.remove('zhou');
  expect(await drafts.has('zhou')).toBe(false);
});

it('holds what a full phone refuses for this run, and leaves there what others and earlier runs have stored', async () => {
  await drafts.save('lin', { shopName: '面馆' });
  const full = new Error('full');
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(full).mockRejectedValueOnce(full).mockRejectedValueOnce(full);
  expect(await drafts.save('lin', { shopName: '新面馆' })).toBe(false);
  expect(await drafts.save('chen', { shopName: '鱼馆' })).toBe(false);
  expect(await drafts.read('lin')).toMatchObject({ shopName: '新面馆' });
  expect(await drafts.read('chen')).toMatchObject({ shopName: '鱼馆' });
  expect(await AsyncStorage.getItem(KEY)).not.toBeNull();

  expect(await drafts.save('lin', { shopName: '老面馆' })).toBe(true);
  await drafts.remove('lin');
  expect(await drafts.has('lin')).toBe(false);
});
