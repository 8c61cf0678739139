import type { AggregateChannelOrder } from '../../api/account/shopOrders';
import { readNumber, readText, type Numeric } from '../../api/core/fields';
import { addUp } from '../formats/money';

/** A payment at the counter that went through WeChat or Alipay, alone or beside coupons. Yuan. */
export interface AggregatePayOrder {
  id: string;
  orderNo: string;
  /** All that was paid; null where the platform tells no number. The same holds for its parts. */
  amount: number | null;
  channelAmount: number | null;
  wechatAmount: number | null;
  alipayAmount: number | null;
  couponAmount: number | null;
  /** What has arrived on the settlement card: nothing of what is still open, was closed or given back. */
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

/** Nothing is 0; what is no number stays unknown. */
const yuan = (value: Numeric | null | undefined) => readNumber(value ?? 0);

export function mapRowToOrder(row: AggregateChannelOrder): AggregatePayOrder {
  const couponAmount = yuan(row.couponAmount);
  const status = readText(row.aggregatePayStatus) || 'pending';
  return {
    id: readText(row.id),
    orderNo: readText(row.orderNumber),
    amount: yuan(row.amount),
    channelAmount: yuan(row.channelAmount),
    wechatAmount: yuan(row.wechatAmount),
    alipayAmount: yuan(row.alipayAmount),
    couponAmount,
    channelPrincipal:
      status === 'paid' ? yuan(row.channelPrincipal ?? row.settlementAmount ?? row.channelAmount) : null,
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

export const totalsOf = (orders: AggregatePayOrder[]) => ({
  channelPaid: addUp(orders.map(({ channelAmount }) => channelAmount)),
  coupons: addUp(orders.map(({ couponAmount }) => couponAmount)),
  arrived: addUp(orders.map(({ channelPrincipal }) => channelPrincipal)),
});
