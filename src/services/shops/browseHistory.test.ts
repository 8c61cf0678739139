/*
 * Tests the browsing history against the real session and storage modules. `addShop` writes an
 * entry and `loadIds` reads back the item ids, newest first. Storage is emptied before each test,
 * but the session isn't, so the test that signs users in has to sign out at its end.
 */
import { storage } from '../../platform/storage/storage';
import { login, logout } from '../session/session';
import { addHistoryItem, clearHistory, getHistoryList, removeHistoryItem } from './browseHistory';

const addShop = (itemId: number | string, type: 'shop' | 'video' = 'shop') =>
  addHistoryItem({ type, itemId, name: `店 ${itemId}`, image: '' });
const loadIds = async () => (await getHistoryList()).map(({ itemId }) => itemId);

beforeEach(() => storage.clear());

it('lists a shop only once even if the user has visited it several times', async () => {
  await Promise.all([addShop(1), addShop(2), addShop('1'), addShop(1, 'video'), addShop(1)]);
  // The last call replaces the first entry for shop 1. The video and the text id '1' stay, because
  // type and id are compared strictly.
  expect(await loadIds()).toEqual([1, 1, '1', 2]);

  // These 300 writes aren't awaited. With the four entries above and shop 5 there would be 305, so
  // the oldest five drop out.
  for (let id = 10; id < 310; id += 1) void addShop(id);
  await addShop(5);
  expect(await loadIds()).toHaveLength(300);
  expect((await loadIds())[0]).toBe(5);
});

it('deletes a single entry of the browsing history', async () => {
  await addShop(1);
  await addShop(2);
  await removeHistoryItem((await getHistoryList())[0]!.id);
  expect(await loadIds()).toEqual([1]);
  await clearHistory();
  expect(await storage.getItem('@life:browse_history')).toBe('[]');
});

it('shows each user only their own browsing history', async () => {
  const signIn = (phone: string) => login(`token of ${phone}`, { phone });
  await addShop(1);
  await signIn('13800000001');
  expect(await loadIds()).toEqual([1]);

  await logout();
  await signIn('13800000002');
  expect(await loadIds()).toEqual([]);
  await addShop(3);
  await clearHistory();
  await logout();
  expect(await loadIds()).toEqual([]);
  await signIn('13800000001');
  await addShop(2);
  // Shop 1 is still there, so the second user's `clearHistory` left this list alone.
  expect(await loadIds()).toEqual([2, 1]);
  await logout();
});

it.each(['{"a":1}', 'nonsense', '[null, 7]'])(
  'starts an empty browsing history if the stored one is damaged: %s',
  async (damaged) => {
    await storage.setItem('@life:browse_history', damaged);
    expect(await getHistoryList()).toEqual([]);
    await addShop(3);
    expect(await loadIds()).toEqual([3]);
  },
);

it('stores the next visited shop after a storage error', async () => {
  // Only the first write fails; the next one must still go through.
  jest.spyOn(storage, 'setItem').mockRejectedValueOnce(new Error('disk full'));
  await expect(addShop(1)).rejects.toThrow('disk full');
  await addShop(2);
  expect(await loadIds()).toEqual([2]);
});
