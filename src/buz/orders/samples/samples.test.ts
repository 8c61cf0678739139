import { calcOrderDividend, filterSampleOrders, formatDate, formatEstimate } from './orderDetails';
import { advanceRide, CUSTOMER, getMapPosition, INITIAL_RIDE, RIDER, SHOP } from './riderRoute';
import { SAMPLE_ORDERS } from './sampleOrders';

const idsOf = (status: string, words = '') => filterSampleOrders(SAMPLE_ORDERS, status, words).map(({ id }) => id);

test('what comes back of an order follows each product’s own ratio', () => {
  const estimates = SAMPLE_ORDERS.map((order) => formatEstimate(calcOrderDividend(order)));
  expect(estimates).toEqual(['¥96.00', '¥154.80', '¥94.00', '¥368.00', '¥89.10', '¥79.60', '¥78.40']);
});

test('orders are found by their state, their number and any of their products', () => {
  expect(idsOf('pending_shipment')).toEqual(['2', '7']);
  expect(idsOf('all', ' 20250121 ')).toEqual(['7']);
  expect(idsOf('all', '丝娃娃')).toEqual(['7']);
  expect(idsOf('pending_review')).toEqual([]);
});

test.each([
  ['2025-01-21 08:05:00', '今天 08:05'],
  ['2025-01-20 23:50:00', '昨天 23:50'],
  ['2025-01-15 12:00:00', '6天前'],
  ['2025-01-14 12:00:00', '2025-01-14'],
  ['soon', 'soon'],
])('%s was %s', (createdAt, label) => {
  expect(formatDate(createdAt, new Date('2025-01-21T09:00:00'))).toBe(label);
});

test('the rider leaves the shop with less than half a kilometre to go', () => {
  let ride = INITIAL_RIDE;
  for (let tick = 0; tick < 7; tick += 1) ride = advanceRide(ride);
  expect(ride).toMatchObject({ minutes: 1, phase: 'picking' });
  expect(advanceRide(ride)).toMatchObject({ minutes: 0, phase: 'delivering' });
});

test('every place stands on the panel', () => {
  expect(getMapPosition(SHOP, 361)).toEqual({ x: 180.5, y: 200 });
  expect(getMapPosition(CUSTOMER, 361)).toEqual({ x: expect.closeTo(97.5), y: 380 });
  expect(getMapPosition(RIDER, 328).x).toBe(20);
});
