/*
 * Checks how server rows become orders and how orders are added up. Each case changes a few fields
 * of one paid sample row, and compares only the fields that matter to it.
 */
import type { AggregateChannelOrder } from '../../api/account/shopOrders';
import { calculateTotals, mapRowToOrder } from './aggregateOrders';

/**
 * There is no `channelPrincipal` or `settlementAmount`, so the received amount falls back to
 * `channelAmount`, 19.9.
 */
const row: AggregateChannelOrder = {
  id: 7,
  amount: 30,
  couponAmount: '10.10',
  channelAmount: '19.90',
  hybridKind: 'combined',
  aggregatePayStatus: 'paid',
};

test.each<[string, Partial<AggregateChannelOrder>, object]>([
  [
    'shows the amounts of a payment although the server sends them as text',
    {},
    { channelAmount: 19.9, channelPrincipal: 19.9, remark: '组合支付（含消费券）' },
  ],
  [
    'shows the settled amount of a payment as received if the received amount is missing',
    { settlementAmount: 19.5 },
    { channelPrincipal: 19.5 },
  ],
  [
    'shows a received amount of 0 although the payment was settled',
    { channelPrincipal: 0, settlementAmount: 19.5 },
    { channelPrincipal: 0 },
  ],
  [
    'shows a payment without a channel and a status as an open WeChat payment',
    { aggregatePayStatus: '' },
    { payChannel: 'wechat', status: 'pending' },
  ],
  ['treats an invalid amount of a payment as unknown', { amount: 'NaN' as unknown as number }, { amount: null }],
])('%s', (_title, changes, expected) => {
  expect(mapRowToOrder({ ...row, ...changes })).toMatchObject(expected);
});

test("adds only paid orders to the total received on the merchant's bank card", () => {
  const orders = ['paid', 'pending', 'refunded', 'closed'].map((aggregatePayStatus) =>
    mapRowToOrder({ ...row, aggregatePayStatus }),
  );
  expect(orders.map(({ channelPrincipal }) => channelPrincipal)).toEqual([19.9, null, null, null]);
  // Payments and coupons count in every status: 4 × 19.9 = 79.6 and 4 × 10.1 = 40.4. Only the paid
  // order has a received amount, and the three nulls add nothing.
  expect(calculateTotals(orders)).toEqual({ channelPaid: 79.6, coupons: 40.4, arrived: 19.9 });
});
