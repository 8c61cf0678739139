import { storage } from '../../platform/storage/storage';
import { createUnconfirmedRequest, createUnconfirmedStore } from './unconfirmed';

const FULL = new Error('The phone is full');

test('keeps two payments that are saved at the same time', async () => {
  const store = createUnconfirmedStore<string>('two payments');
  await Promise.all(['first', 'second'].map((info) => store.save(createUnconfirmedRequest(info))));
  expect((await store.list()).map(({ info }) => info)).toEqual(['second', 'first']);
});

test.each(['setItem', 'getItem'] as const)(
  'still knows an unfinished payment when the storage fails: %s',
  async (call) => {
    const store = createUnconfirmedStore<string>(`payment without ${call}`);
    const failing = jest.spyOn(storage, call);
    if (call === 'setItem') failing.mockRejectedValueOnce(FULL);
    await store.save(createUnconfirmedRequest('payment'));
    if (call === 'getItem') failing.mockRejectedValueOnce(FULL);
    expect(await store.list()).toMatchObject([{ info: 'payment' }]);
    failing.mockRestore();
  },
);
