import type { OfflineOrder } from '../../api/account/offlineOrders';
import { readText } from '../../api/core/fields';

const PAYMENT_METHOD_LABELS: Record<string, string> = {
  wechat: '微信',
  alipay: '支付宝',
  unionpay: '云闪付',
  coupon: '消费券',
  combined: '组合支付',
};

/** Returns "-" if the app doesn't know the payment method. */
export const getPaymentMethodLabel = ({ paymentMethod }: Pick<OfflineOrder, 'paymentMethod'>): string =>
  PAYMENT_METHOD_LABELS[readText(paymentMethod)] ?? '-';

export const ORDER_STATUS_LABELS: Record<string, string> = {
  pending: '待付款',
  toShip: '待发货',
  toReceive: '待收货',
  toRate: '待评价',
  afterSale: '已退款',
  finished: '已完成',
};

const UNPAID_STATUS_LABELS: Record<string, string> = { pending: '待付款', closed: '已关闭', cancelled: '已关闭' };

/** Returns the status of an unpaid order, which has no dividends. Returns undefined for a paid order. */
export const getUnpaidStatusLabel = ({ status }: Pick<OfflineOrder, 'status'>): string | undefined =>
  UNPAID_STATUS_LABELS[status];

/** Returns city and district, such as "贵阳市 · 观山湖区". */
export const formatOrderRegion = ({ cityName, regionName }: Pick<OfflineOrder, 'cityName' | 'regionName'>): string =>
  [cityName, regionName].map(readText).filter(Boolean).join(' · ');
