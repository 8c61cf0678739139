/*
 * Tests the pure functions behind the sample orders: estimates, search, relative dates and the
 * rider's position. Fixed sample data and a fixed current time keep the results independent of the
 * day of the run.
 */
import { calcOrderDividend, filterSampleOrders, formatDate, formatEstimate } from './orderDetails';
import { advanceRide, CUSTOMER, getMapPosition, INITIAL_RIDE, RIDER, SHOP } from './riderRoute';
import { SAMPLE_ORDERS } from './sampleOrders';

/**
 * Without words the query is empty, which every text contains, so the status alone decides.
 */
const idsOf = (status: string, words = '') => filterSampleOrders(SAMPLE_ORDERS, status, words).map(({ id }) => id);

test("estimates an order's dividend from the points ratio of each product", () => {
  const estimates = SAMPLE_ORDERS.map((order) => formatEstimate(calcOrderDividend(order)));
  // In the sequence of the samples. The last order has no ratio of its own; its products give 18 +
  // 25.2 + 35.2 = 78.4.
  expect(estimates).toEqual(['¥96.00', '¥154.80', '¥94.00', '¥368.00', '¥89.10', '¥79.60', '¥78.40']);
});

test('finds orders by status, order number or product name', () => {
  expect(idsOf('pending_shipment')).toEqual(['2', '7']);
  expect(idsOf('all', ' 20250121 ')).toEqual(['7']);
  // These words occur only in a product of the order, not in its own name.
  expect(idsOf('all', '丝娃娃')).toEqual(['7']);
  expect(idsOf('pending_review')).toEqual([]);
});

// Calendar days count, not hours: 23:50 is yesterday although barely nine hours have passed. Text
// that isn't a date is shown unchanged.
test.each([
  ['2025-01-21 08:05:00', '今天 08:05'],
  ['2025-01-20 23:50:00', '昨天 23:50'],
  ['2025-01-15 12:00:00', '6天前'],
  ['2025-01-14 12:00:00', '2025-01-14'],
  ['soon', 'soon'],
])('shows the date of an order relative to today: %s → %s', (createdAt, label) => {
  expect(formatDate(createdAt, new Date('2025-01-21T09:00:00'))).toBe(label);
});

test('shows an order as picked up when the rider has less than 500 metres left', () => {
  let ride = INITIAL_RIDE;
  for (let tick = 0; tick < 7; tick += 1) ride = advanceRide(ride);
  // Seven steps leave 0.5 km, which isn't yet below the limit.
  expect(ride).toMatchObject({ minutes: 1, phase: 'picking' });
  expect(advanceRide(ride)).toMatchObject({ minutes: 0, phase: 'delivering' });
});

test('keeps the shop, the customer and the rider inside the map', () => {
  expect(getMapPosition(SHOP, 361)).toEqual({ x: 180.5, y: 200 });
  expect(getMapPosition(CUSTOMER, 361)).toEqual({ x: expect.closeTo(97.5), y: 380 });
  // 500 + 164 = 664 leaves 8 after division by 328, which the margin raises to 20.
  expect(getMapPosition(RIDER, 328).x).toBe(20);
});
