/*
 * Has two lists under one key, like two windows, change it at the same moment, and checks that
 * neither undoes the other's change.
 */
import { storage } from '../../platform/storage/storage';
import type * as line from './turns';
import { begin, unsettledThings } from './unsettled';

/** As in a browser, whose windows share their locks. */
jest.mock('../../platform/device/runs', () => {
  const { turns } = jest.requireActual<typeof line>('./turns');
  const lines: Record<string, ReturnType<typeof turns>> = {};
  return {
    ...jest.requireActual('../../platform/device/runs'),
    // Both lists get the same line for a name; their own turns couldn't stop one from overwriting
    // the other's entry.
    alone: <T>(name: string, work: () => Promise<T>) => (lines[name] ??= turns())(work),
  };
});

test('what two windows note in the same moment is both kept', async () => {
  const windows = [unsettledThings<string>('payments'), unsettledThings<string>('payments')];
  const [first, second] = [begin('first'), begin('second')];
  await Promise.all([windows[0]!.keep(first), windows[1]!.keep(second)]);
  // The same request id makes this replace the first entry, not add another.
  await Promise.all([windows[0]!.keep({ ...first, thing: 'first, open' }), windows[1]!.forget(second)]);
  const stored = JSON.parse((await storage.getItem('payments'))!) as { thing: string }[];
  expect(stored.map(({ thing }) => thing)).toEqual(['first, open']);
});
