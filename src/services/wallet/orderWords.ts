import type { OfflineOrder } from '../../api/account/offlineOrders';
import { readText } from '../../api/core/fields';

const METHODS: Record<string, string> = {
  wechat: '微信',
  alipay: '支付宝',
  unionpay: '云闪付',
  coupon: '消费券',
  combined: '组合支付',
};

/** "-" for methods that the app doesn't know. */
export const methodOf = ({ paymentMethod }: Pick<OfflineOrder, 'paymentMethod'>): string =>
  METHODS[readText(paymentMethod)] ?? '-';

export const STATUSES: Record<string, string> = {
  pending: '待付款',
  toShip: '待发货',
  toReceive: '待收货',
  toRate: '待评价',
  afterSale: '已退款',
  finished: '已完成',
};

/** "贵阳市 · 观山湖区" */
export const placeOf = ({ cityName, regionName }: Pick<OfflineOrder, 'cityName' | 'regionName'>): string =>
  [cityName, regionName].map(readText).filter(Boolean).join(' · ');
