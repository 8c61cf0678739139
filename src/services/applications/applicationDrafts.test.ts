import AsyncStorage from '@react-native-async-storage/async-storage';

import { storage } from '../../platform/storage/storage';
import { createApplicationDraftStore } from './applicationDrafts';
import { clearPrivateDraftData } from './clearPrivateDraftData.web';

const KEY = 'test_apply_draft';
const drafts = createApplicationDraftStore(KEY, 'idCard');
const lin = { userKey: 'lin', idCard: '520115199403072528' };
const chen = { userKey: 'chen', idCard: '520115198506122517' };

beforeEach(() => storage.removeItem(KEY));

it('keeps the papers of each person from the next one on the phone, and for their return', async () => {
  await drafts.save(lin, { shopName: '面馆' });
  expect(await drafts.has(chen)).toBe(false);

  await drafts.save(chen, { shopName: '鱼馆' });
  expect(await drafts.read(chen)).toMatchObject({ shopName: '鱼馆' });
  expect(await drafts.read(lin)).toMatchObject({ shopName: '面馆' });

  await drafts.remove(lin);
  expect(await drafts.has(lin)).toBe(false);
  expect(await drafts.has(chen)).toBe(true);
});

it('gives a draft without an owner only to whom its ID number names', async () => {
  await storage.setItem(KEY, JSON.stringify({ shopName: '面馆', idCard: lin.idCard }));
  expect(await drafts.has(chen)).toBe(false);
  await drafts.save(chen, { shopName: '鱼馆' });
  expect(await drafts.read(lin)).toMatchObject({ shopName: '面馆' });
});

it('says so when a draft is damaged, and can still remove it', async () => {
  const zhou = { userKey: 'zhou' };
  await storage.setItem(KEY, '{"shopName":');
  await expect(drafts.read(zhou)).rejects.toThrow();
  await drafts.remove(zhou);
  expect(await drafts.has(zhou)).toBe(false);
});

it('holds what a full phone refuses for this run, and leaves there what others and earlier runs have stored', async () => {
  await drafts.save(lin, { shopName: '面馆' });
  const full = new Error('full');
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(full).mockRejectedValueOnce(full).mockRejectedValueOnce(full);
  expect(await drafts.save(lin, { shopName: '新面馆' })).toBe(false);
  expect(await drafts.save(chen, { shopName: '鱼馆' })).toBe(false);
  expect(await drafts.read(lin)).toMatchObject({ shopName: '新面馆' });
  expect(await drafts.read(chen)).toMatchObject({ shopName: '鱼馆' });
  expect(await AsyncStorage.getItem(KEY)).toMatch(/^enciphered:/);

  expect(await drafts.save(lin, { shopName: '老面馆' })).toBe(true);
  await drafts.remove(lin);
  expect(await drafts.has(lin)).toBe(false);
});

it('leaves nothing in a browser after signing out of which nobody knows how private it is', async () => {
  await storage.setItem('merchant_apply_draft', JSON.stringify({ owner: 'lin', idCard: lin.idCard }));
  await clearPrivateDraftData();
  expect(await storage.getItem('merchant_apply_draft')).toBeNull();
});
