import { storage } from '../../platform/storage/storage';
import type * as queueModule from './createSerialQueue';
import { createUnconfirmedRequest, createUnconfirmedStore } from './unconfirmed';

/** Simulates browser tabs, which share their locks. */
jest.mock('../../platform/device/appInstance', () => {
  const { createSerialQueue } = jest.requireActual<typeof queueModule>('./createSerialQueue');
  const queues: Record<string, ReturnType<typeof createSerialQueue>> = {};
  return {
    ...jest.requireActual('../../platform/device/appInstance'),
    withCrossTabLock: <T>(name: string, work: () => Promise<T>) => (queues[name] ??= createSerialQueue())(work),
  };
});

test('what two windows note in the same moment is both kept', async () => {
  const stores = [createUnconfirmedStore<string>('payments'), createUnconfirmedStore<string>('payments')];
  const [first, second] = [createUnconfirmedRequest('first'), createUnconfirmedRequest('second')];
  await Promise.all([stores[0]!.save(first), stores[1]!.save(second)]);
  await Promise.all([stores[0]!.save({ ...first, thing: 'first, open' }), stores[1]!.remove(second)]);
  const stored = JSON.parse((await storage.getItem('payments'))!) as { thing: string }[];
  expect(stored.map(({ thing }) => thing)).toEqual(['first, open']);
});
