/*
 * Checks which orders pass the activity filter and which delivery text a group buy shows. Both are
 * pure functions, so each table row stands alone.
 */
import type { TalentOrderRow } from '../../api/base/talentCampaigns';
import { groupBuyDeliveryHint, matchesFilter } from './activityFilters';
import { groupBuyOrderFromApi } from './groupBuyOrder';

/**
 * Months count from 0, so 11 is December. The parts are read as local time.
 */
const at = (...time: [number, number, number, number, number, number, number]) => new Date(...time).getTime();
const NOTHING = { orderNumber: '', days: {}, status: '' };
const oneDay = { first: '2026-12-05', last: '2026-12-05' };

// The number matches anywhere in 3120, so "12" fits and "13" doesn't. "abc" has no digits and
// therefore filters nothing. Both ends of the day are included, down to the last millisecond.
test.each([
  [{ orderNumber: '12' }, undefined, true],
  [{ orderNumber: '13' }, undefined, false],
  [{ orderNumber: 'abc' }, undefined, true],
  [{ status: 'ongoing' }, undefined, true],
  [{ status: 'success' }, undefined, false],
  [{ days: oneDay }, undefined, true],
  [{ days: oneDay }, at(2026, 11, 5, 0, 0, 0, 0), true],
  [{ days: oneDay }, at(2026, 11, 5, 23, 59, 59, 999), true],
  [{ days: oneDay }, at(2026, 11, 6, 0, 0, 0, 0), false],
])('shows only the orders that match the filter: %j, order begun at %s', (filter, time, isShown) => {
  expect(matchesFilter({ id: 3120, status: 'ongoing' }, time, { ...NOTHING, ...filter })).toBe(isShown);
});

// A successful group awaits shipment even if no delivery status was sent.
test.each<[TalentOrderRow, string]>([
  [{ status: 'success' }, '履约：待发货'],
  [
    { status: 'success', deliveryStatus: 'shipped', shippingCompany: '黔运', trackingNo: 'QY1' },
    '履约：已发货 黔运 QY1',
  ],
  [{ status: 'success', deliveryStatus: 'shipped' }, '履约：已发货'],
  [{ status: 'ongoing', deliveryStatus: 'pending_shipment' }, '待发货'],
  [{ status: 'ongoing', deliveryStatus: 'none' }, ''],
])('shows the delivery status of a group buy: %j', (row, hint) => {
  expect(groupBuyDeliveryHint(groupBuyOrderFromApi(row))).toBe(hint);
});
