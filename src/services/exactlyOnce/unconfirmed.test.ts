import { storage } from '../../platform/storage/storage';
import type * as line from './createSerialQueue';
import { createUnconfirmed, createUnconfirmedStore } from './unconfirmed';

/** As in a browser, whose windows share their locks. */
jest.mock('../../platform/device/appInstance', () => {
  const { createSerialQueue } = jest.requireActual<typeof line>('./createSerialQueue');
  const lines: Record<string, ReturnType<typeof createSerialQueue>> = {};
  return {
    ...jest.requireActual('../../platform/device/appInstance'),
    withCrossWindowLock: <T>(name: string, work: () => Promise<T>) => (lines[name] ??= createSerialQueue())(work),
  };
});

test('what two windows note in the same moment is both kept', async () => {
  const windows = [createUnconfirmedStore<string>('payments'), createUnconfirmedStore<string>('payments')];
  const [first, second] = [createUnconfirmed('first'), createUnconfirmed('second')];
  await Promise.all([windows[0]!.save(first), windows[1]!.save(second)]);
  await Promise.all([windows[0]!.save({ ...first, thing: 'first, open' }), windows[1]!.remove(second)]);
  const stored = JSON.parse((await storage.getItem('payments'))!) as { thing: string }[];
  expect(stored.map(({ thing }) => thing)).toEqual(['first, open']);
});
