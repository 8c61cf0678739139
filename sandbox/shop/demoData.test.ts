/*
 * Runs the demo data against a clock set 20 seconds after midnight and counts the orders dated
 * that day.
 */
import { formatDate } from '../core/dates';
import { LocalServer } from '../core/LocalServer';
import { addDemoUsers } from '../demoUsers';
import { CounterOrders } from '../payment/CounterOrders';
import { addDemoData } from './demoData';

test('right after midnight, creates demo orders for the new day', () => {
  jest.useFakeTimers({ now: new Date('2026-03-04T00:00:20+08:00') });
  const server = new LocalServer();
  addDemoUsers(server.users);
  server.addDemoDataOnce(addDemoData);
  const days = server.getState(CounterOrders).pastOrders.map(({ createdAt }) => formatDate(createdAt));
  // 63 payments from today's guests plus the pending order make 64.
  expect(days.filter((day) => day === '2026-03-04')).toHaveLength(64);
});
