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

const UNPAID: Record<string, string> = { pending: '待付款', closed: '已关闭', cancelled: '已关闭' };

/** How an order stands that nobody has paid: nothing comes back of it. Undefined for those that are paid. */
export const unpaidWord = ({ status }: Pick<OfflineOrder, 'status'>): string | undefined => UNPAID[status];

/** "贵阳市 · 观山湖区" */
export const placeOf = ({ cityName, regionName }: Pick<OfflineOrder, 'cityName' | 'regionName'>): string =>
  [cityName, regionName].map(readText).filter(Boolean).join(' · ');
