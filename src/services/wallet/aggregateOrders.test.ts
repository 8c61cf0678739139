import type { AggregateChannelOrder } from '../../api/account/shopOrders';
import { calculateTotals, mapRowToOrder } from './aggregateOrders';

const row: AggregateChannelOrder = {
  id: 7,
  amount: 30,
  couponAmount: '10.10',
  channelAmount: '19.90',
  hybridKind: 'combined',
  aggregatePayStatus: 'paid',
};

test.each<[string, Partial<AggregateChannelOrder>, object]>([
  ['amounts sent as text', {}, { channelAmount: 19.9, channelPrincipal: 19.9, remark: '组合支付（含消费券）' }],
  ['settled amount in place of the paid one', { settlementAmount: 19.5 }, { channelPrincipal: 19.5 }],
  ['received amount of 0', { channelPrincipal: 0, settlementAmount: 19.5 }, { channelPrincipal: 0 }],
  ['no channel and no status', { aggregatePayStatus: '' }, { payChannel: 'wechat', status: 'pending' }],
  ['invalid amount', { amount: 'NaN' as unknown as number }, { amount: null }],
])('reads the amounts and the status of a payment: %s', (_, changes, expected) => {
  expect(mapRowToOrder({ ...row, ...changes })).toMatchObject(expected);
});

test('counts only paid orders as money received on the settlement card', () => {
  const orders = ['paid', 'pending', 'refunded', 'closed'].map((aggregatePayStatus) =>
    mapRowToOrder({ ...row, aggregatePayStatus }),
  );
  expect(orders.map(({ channelPrincipal }) => channelPrincipal)).toEqual([19.9, null, null, null]);
  expect(calculateTotals(orders)).toEqual({ channelPaid: 79.6, coupons: 40.4, arrived: 19.9 });
});
