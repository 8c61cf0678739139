/*
 * Checks that merchant and agent rows with dates as text, milliseconds or seconds end up in one
 * order.
 */
import { formatDateTimeValue } from '../common/dateValues';
import { sortNewestFirst, toAgentItem, toMerchantItem } from './applicationItems';

test('lists merchant and agent applications together, newest first', () => {
  const row = (id: number, applyDate: string | number) => ({ id, applyDate, status: 'pending' });
  const items = [
    toMerchantItem(row(1, '2026-12-01 10:00:00')),
    toMerchantItem(row(2, '未知')),
    toAgentItem(row(3, Date.parse('2026-12-03T10:00:00'))),
    toAgentItem(row(4, String(Date.parse('2026-12-04T10:00:00') / 1000))),
  ];
  // Row 2 has no readable date, so it comes last.
  expect(sortNewestFirst(items).map(({ id }) => id)).toEqual(['4', '3', '1', '2']);
  // Index 3 is still row 4, because sorting leaves `items` unchanged.
  expect(formatDateTimeValue(items[3]!.applyDate)).toMatch(/^2026年12月4日 .*10:00$/);
});
