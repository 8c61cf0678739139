/*
 * Checks that stored payments survive simultaneous saves, storage errors and a restart, using a
 * separate key for each case so that they don't see each other's payments.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';

import { createUnconfirmedRequest, createUnconfirmedStore } from './unconfirmed';

const FULL = new Error('The phone is full');

test('keeps two payments that are saved at the same time', async () => {
  const store = createUnconfirmedStore<string>('two payments');
  // Both saves change the same stored list, so one payment would be lost if they overwrote each
  // other.
  await Promise.all(['first', 'second'].map((info) => store.save(createUnconfirmedRequest(info))));
  expect((await store.list()).map(({ info }) => info)).toEqual(['second', 'first']);
});

test.each(['setItem', 'getItem'] as const)(
  'still knows an unfinished payment when the storage fails: %s',
  async (call) => {
    const store = createUnconfirmedStore<string>(`payment without ${call}`);
    const failing = jest.mocked(AsyncStorage[call]);
    // Only the next two calls fail, and later ones work again.
    const fail = () => failing.mockRejectedValueOnce(FULL).mockRejectedValueOnce(FULL);
    if (call === 'setItem') fail();
    await store.save(createUnconfirmedRequest('payment'));
    if (call === 'getItem') fail();
    expect(await store.list()).toMatchObject([{ info: 'payment' }]);
  },
);

test('keeps the payments of earlier runs if they can’t be read when another payment is saved', async () => {
  await createUnconfirmedStore<string>('restarted').save(createUnconfirmedRequest('earlier'));
  // A second store with the same key stands for the restarted app.
  const store = createUnconfirmedStore<string>('restarted');
  jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(FULL).mockRejectedValueOnce(FULL);
  // The save must reject: writing a list without the unread payments would erase 'earlier'.
  await expect(store.save(createUnconfirmedRequest('later'))).rejects.toThrow();
  expect(await store.list()).toMatchObject([{ info: 'earlier' }]);
});
