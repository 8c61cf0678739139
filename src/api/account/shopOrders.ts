import type { Rows } from '../core/ApiResult';
import { toSearchText, trimmed, type Flag, type Id, type Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** A counter payment as the merchant sees it. Amounts in yuan. */
export interface ShopOfflineOrder {
  id: Id;
  orderNumber?: string;
  paymentOrderNo?: string;
  createdAt?: string;
  paidAt?: string;
  paymentMethod?: string;
  /** 0 unpaid, 1 paid, 2 refunded, 3 closed */
  orderStatus?: number;
  amount: Numeric;
  couponAmount?: Numeric;
  wechatAmount?: Numeric;
  alipayAmount?: Numeric;
  /** Percent */
  profitRatio?: Numeric | null;
  isRefunded?: Flag;
  canRefund?: Flag;
  dividendPaidPeriods?: Numeric | null;
  /** What comes back of it to the merchant, fees taken off. */
  merchantDividendRightTotal?: Numeric;
  lianlianFee?: Numeric;
  refundServiceFee?: Numeric;
  taxFreeRefundFee?: Numeric;
  merchantPrincipal?: Numeric;
  couponPrincipal?: Numeric;
  channelPrincipal?: Numeric;
  shopName?: string;
  shopAddress?: string;
  cityName?: string;
  regionName?: string;
  consumerNickname?: string;
  consumer_nickname?: string;
  consumerAvatar?: string;
  consumer_avatar?: string;
}

/** The same order among those paid through a channel. */
export interface AggregateChannelOrder extends ShopOfflineOrder {
  channelAmount?: Numeric;
  /** Stands in for a missing `channelPrincipal`. */
  settlementAmount?: Numeric;
  dominantPayChannel?: string;
  payerName?: string;
  /** "paid", "refunded" or "closed"; everything else is under way. */
  aggregatePayStatus?: string;
  /** "combined" with coupons, "aggregate" without. */
  hybridKind?: string;
}

export interface ShopOrderQuery {
  orderKeyword?: string;
  paymentMethods?: string[];
  orderStatuses?: Numeric[];
  /** Only counts together with `endDate`. */
  startDate?: string;
  endDate?: string;
  page?: number;
  pageSize?: number;
}

interface DayFigures {
  orderAmount: Numeric;
  orderCount: Numeric;
}

export interface ShopOrderStats {
  today: DayFigures;
  yesterday: Pick<DayFigures, 'orderAmount'>;
  chart: { label: string; value: Numeric }[];
}

export const shopOrdersApi = (request: Request) => ({
  getMyShopOfflineOrders: (query?: ShopOrderQuery) =>
    request<Rows<ShopOfflineOrder>>('/user/buz/offline-orders', {
      method: 'GET',
      defaultData: { list: [] },
      params: shopOrderFilter(query),
    }),

  getBuzAggregateChannelOfflineOrders: ({ orderKeyword, startDate, endDate, page, pageSize }: ShopOrderQuery = {}) =>
    request<Rows<AggregateChannelOrder>>('/user/buz/offline-orders', {
      method: 'GET',
      defaultData: { list: [] },
      params: {
        aggregateChannel: '1',
        orderKeyword: toSearchText(orderKeyword),
        ...dateRange(startDate, endDate),
        page: positiveInteger(page),
        pageSize: positiveInteger(pageSize),
      },
    }),

  getBuzOfflineOrdersTodayStats: () => request<DayFigures>('/user/buz/offline-orders/today-stats', { method: 'GET' }),

  getBuzOfflineOrdersStats: (period: 'day' | 'month' | 'year') =>
    request<ShopOrderStats>('/user/buz/offline-orders/stats', { method: 'GET', params: { period } }),
});

const shopOrderFilter = (query: ShopOrderQuery = {}) => ({
  orderKeyword: toSearchText(query.orderKeyword),
  paymentMethods: choices(query.paymentMethods?.filter(Boolean)),
  orderStatuses: choices(query.orderStatuses?.map(Number).filter((status) => [0, 1, 2, 3].includes(status))),
  ...dateRange(query.startDate, query.endDate),
  page: positiveInteger(query.page),
  pageSize: positiveInteger(query.pageSize),
});

/** The platform takes eight at most. */
const choices = (values: unknown[] = []) => values.slice(0, 8).join(',') || undefined;

/** Half a range would be read as none, so it isn't sent. */
function dateRange(from: unknown, to: unknown) {
  const startDate = trimmed(from);
  const endDate = trimmed(to);
  return startDate && endDate ? { startDate, endDate } : {};
}

const positiveInteger = (value: unknown) => (Number.isInteger(Number(value)) && Number(value) > 0 ? value : undefined);
