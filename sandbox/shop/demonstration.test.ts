/*
 * Adds the demonstration at 00:00:20, when hardly any of the day has passed, and checks that
 * today's orders still carry today's date.
 */
import { localDay } from '../core/localTime';
import { Platform } from '../core/Platform';
import { addDemonstrationPeople } from '../demonstration';
import { CounterOrders } from '../payment/CounterOrders';
import { demonstration } from './demonstration';

test('in the first minute of a day, the guests of today were there today', () => {
  jest.useFakeTimers({ now: new Date('2026-03-04T00:00:20+08:00') });
  const platform = new Platform();
  addDemonstrationPeople(platform.people);
  platform.once(demonstration);
  const days = platform.of(CounterOrders).earlier.map(({ createdAt }) => localDay(createdAt));
  // The 63 guests of the day and the one waiting order.
  expect(days.filter((day) => day === '2026-03-04')).toHaveLength(64);
});
