/*
 * Checks that drafts of different users stay apart under one shared key, that damaged text can be
 * removed, and that drafts survive failed writes in memory.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

import { privateStorage } from '../../platform/storage/privateStorage';
import { createApplicationDraftStore } from './applicationDrafts';

const KEY = 'test_apply_draft';
const drafts = createApplicationDraftStore(KEY);

// Clears only the main key, not the keys with a user's suffix.
beforeEach(() => privateStorage.removeItem(KEY));

it('shows an application draft only to the user who wrote it', async () => {
  await drafts.save('lin', { shopName: '面馆' });
  expect(await drafts.has('chen')).toBe(false);

  // Moves Lin's draft to `test_apply_draft.lin`, because the newest draft takes the main key.
  await drafts.save('chen', { shopName: '鱼馆' });
  expect(await drafts.read('chen')).toMatchObject({ shopName: '鱼馆' });
  expect(await drafts.read('lin')).toMatchObject({ shopName: '面馆' });

  await drafts.remove('lin');
  expect(await drafts.has('lin')).toBe(false);
  expect(await drafts.has('chen')).toBe(true);
});

it('lets the user delete a damaged draft', async () => {
  await privateStorage.setItem(KEY, '{"shopName":');
  await expect(drafts.read('zhou')).rejects.toThrow();
  // Damaged text names no owner, so `find` returns it for whoever asks, and this user can remove
  // it.
  await drafts.remove('zhou');
  expect(await drafts.has('zhou')).toBe(false);
});

it('if the storage is full, keeps a draft until the app is closed', async () => {
  await drafts.save('lin', { shopName: '面馆' });
  const full = new Error('full');
  const write = jest.mocked(AsyncStorage.setItem);
  // The app tries each of these twice: to save the first draft, to move it to another key, and to save the second draft.
  for (let failures = 0; failures < 6; failures += 1) write.mockRejectedValueOnce(full);
  expect(await drafts.save('lin', { shopName: '新面馆' })).toBe(false);
  expect(await drafts.save('chen', { shopName: '鱼馆' })).toBe(false);
  expect(await drafts.read('lin')).toMatchObject({ shopName: '新面馆' });
  expect(await drafts.read('chen')).toMatchObject({ shopName: '鱼馆' });
  // The failed writes kept the first draft in storage, although `read` already returns the newer
  // one from memory.
  expect(await AsyncStorage.getItem(KEY)).not.toBeNull();

  // The six failures are used up, so this write succeeds and replaces the old draft.
  expect(await drafts.save('lin', { shopName: '老面馆' })).toBe(true);
  await drafts.remove('lin');
  expect(await drafts.has('lin')).toBe(false);
});
