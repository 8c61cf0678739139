import type { AggregateChannelOrder } from '../../api/account/shopOrders';
import { readNumber, readText, type Numeric } from '../../api/core/fields';
import { sumYuan } from '../formats/money';

/** A payment at the counter through WeChat or Alipay, which may be combined with coupons. Amounts are in yuan. */
export interface AggregatePayOrder {
  id: string;
  orderNo: string;
  /** The total of the payment. This amount and the following ones are null if the server sent an invalid number. */
  amount: number | null;
  channelAmount: number | null;
  wechatAmount: number | null;
  alipayAmount: number | null;
  couponAmount: number | null;
  /** The amount that has arrived on the merchant's bank card. Null if the payment is open, closed or refunded. */
  channelPrincipal: number | null;
  payChannel: 'wechat' | 'alipay';
  payerName: string;
  shopName: string;
  createTime: string;
  status: string;
  paidAt?: string;
  paymentOrderNo?: string;
  hybridKind?: string;
  remark?: string;
}

/** Returns 0 if the amount is missing, and null if it is invalid. */
const readYuan = (value: Numeric | null | undefined) => readNumber(value ?? 0);

export function mapRowToOrder(row: AggregateChannelOrder): AggregatePayOrder {
  const couponAmount = readYuan(row.couponAmount);
  const status = readText(row.aggregatePayStatus) || 'pending';
  return {
    id: readText(row.id),
    orderNo: readText(row.orderNumber),
    amount: readYuan(row.amount),
    channelAmount: readYuan(row.channelAmount),
    wechatAmount: readYuan(row.wechatAmount),
    alipayAmount: readYuan(row.alipayAmount),
    couponAmount,
    channelPrincipal:
      status === 'paid' ? readYuan(row.channelPrincipal ?? row.settlementAmount ?? row.channelAmount) : null,
    payChannel: row.dominantPayChannel === 'alipay' ? 'alipay' : 'wechat',
    payerName: readText(row.payerName) || '—',
    shopName: readText(row.shopName),
    createTime: readText(row.createdAt),
    status,
    paidAt: readText(row.paidAt) || undefined,
    paymentOrderNo: readText(row.paymentOrderNo) || undefined,
    hybridKind: readText(row.hybridKind) || undefined,
    remark: buildRemark(row.hybridKind, couponAmount ?? 0),
  };
}

function buildRemark(kind: unknown, couponAmount: number): string | undefined {
  if (readText(kind) === 'aggregate') return '聚合支付';
  if (readText(kind) !== 'combined') return undefined;
  return couponAmount > 0.005 ? '组合支付（含消费券）' : '组合支付（微信/支付宝+券）';
}

export const calculateTotals = (orders: AggregatePayOrder[]) => ({
  channelPaid: sumYuan(orders.map(({ channelAmount }) => channelAmount)),
  coupons: sumYuan(orders.map(({ couponAmount }) => couponAmount)),
  arrived: sumYuan(orders.map(({ channelPrincipal }) => channelPrincipal)),
});
