import type { Rows } from '../core/ApiResult';
import { toSearchText, trimmed, type Flag, type Id, type Numeric } from '../core/fields';
import type { Request } from '../core/request';

/** A payment at the counter, as the merchant sees it. All amounts are in yuan. */
export interface ShopOfflineOrder {
  id: Id;
  orderNumber?: string;
  paymentOrderNo?: string;
  createdAt?: string;
  paidAt?: string;
  paymentMethod?: string;
  /** 0: unpaid, 1: paid, 2: refunded, 3: closed. */
  orderStatus?: number;
  amount: Numeric;
  couponAmount?: Numeric;
  wechatAmount?: Numeric;
  alipayAmount?: Numeric;
  /** The percentage of the amount from which the dividends are calculated. */
  profitRatio?: Numeric | null;
  isRefunded?: Flag;
  canRefund?: Flag;
  dividendPaidPeriods?: Numeric | null;
  /** The total dividends that the merchant receives for this order, after fees. */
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

/** A payment at the counter through WeChat or Alipay. */
export interface AggregateChannelOrder extends ShopOfflineOrder {
  channelAmount?: Numeric;
  /** The amount that the merchant receives. Only used if `channelPrincipal` is missing. */
  settlementAmount?: Numeric;
  dominantPayChannel?: string;
  payerName?: string;
  /** "paid", "refunded" or "closed". All other values mean that the payment is still in progress. */
  aggregatePayStatus?: string;
  /** "combined" if the customer also used coupons, otherwise "aggregate". */
  hybridKind?: string;
}

export interface ShopOrderQuery {
  orderKeyword?: string;
  paymentMethods?: string[];
  orderStatuses?: Numeric[];
  /** Only used if `endDate` is set as well. */
  startDate?: string;
  endDate?: string;
  page?: number;
  pageSize?: number;
}

interface DayTotals {
  orderAmount: Numeric;
  orderCount: Numeric;
}

export interface ShopOrderStats {
  today: DayTotals;
  yesterday: Pick<DayTotals, 'orderAmount'>;
  chart: { label: string; value: Numeric }[];
}

export const shopOrdersApi = (request: Request) => ({
  getMyShopOfflineOrders: (query?: ShopOrderQuery) =>
    request<Rows<ShopOfflineOrder>>('/user/buz/offline-orders', {
      method: 'GET',
      defaultData: { list: [] },
      params: toShopOrderParams(query),
    }),

  getBuzAggregateChannelOfflineOrders: ({ orderKeyword, startDate, endDate, page, pageSize }: ShopOrderQuery = {}) =>
    request<Rows<AggregateChannelOrder>>('/user/buz/offline-orders', {
      method: 'GET',
      defaultData: { list: [] },
      params: {
        aggregateChannel: '1',
        orderKeyword: toSearchText(orderKeyword),
        ...toDateParams(startDate, endDate),
        page: positiveIntegerOrUndefined(page),
        pageSize: positiveIntegerOrUndefined(pageSize),
      },
    }),

  getBuzOfflineOrdersTodayStats: () => request<DayTotals>('/user/buz/offline-orders/today-stats', { method: 'GET' }),

  getBuzOfflineOrdersStats: (period: 'day' | 'month' | 'year') =>
    request<ShopOrderStats>('/user/buz/offline-orders/stats', { method: 'GET', params: { period } }),
});

const toShopOrderParams = (query: ShopOrderQuery = {}) => ({
  orderKeyword: toSearchText(query.orderKeyword),
  paymentMethods: joinChoices(query.paymentMethods?.filter(Boolean)),
  orderStatuses: joinChoices(query.orderStatuses?.map(Number).filter((status) => [0, 1, 2, 3].includes(status))),
  ...toDateParams(query.startDate, query.endDate),
  page: positiveIntegerOrUndefined(query.page),
  pageSize: positiveIntegerOrUndefined(query.pageSize),
});

/** The server accepts at most eight values. */
const joinChoices = (values: unknown[] = []) => values.slice(0, 8).join(',') || undefined;

/** The server ignores a range with only one date, so send both dates or none. */
function toDateParams(from: unknown, to: unknown) {
  const startDate = trimmed(from);
  const endDate = trimmed(to);
  return startDate && endDate ? { startDate, endDate } : {};
}

const positiveIntegerOrUndefined = (value: unknown) =>
  Number.isInteger(Number(value)) && Number(value) > 0 ? value : undefined;
