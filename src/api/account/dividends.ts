/*
 * Builds the requests that read dividend data, in two parallel sets: one under
 * /user/dividend-right and one under /user/buz/dividend-right. Both sets share the same response
 * types, so a change to a type affects both. The usual path runs from the summary and region pools
 * to the detail rows, whose `order_id` then selects the instalments of one order. Every call is a
 * GET through the `request` function passed in, and nothing is stored here.
 */
import type { Rows } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

export interface DividendRightSummary {
  total_orders: number;
  active_orders: number;
  completed_orders: number;
  expired_orders?: number;
  /** Only sent to merchants. */
  frozen_orders?: number;
  /** In yuan. */
  total_active_amount: number;
  expiring_soon_count: number;
}

/** An order that pays dividends to the user. All amounts are in yuan. */
export interface DividendRightDetail {
  order_id: Id;
  order_no: string;
  shop_name: string;
  /** "active" or "completed". The server may also send other values. */
  status: string;
  is_frozen: Flag;
  frozen_at?: string;
  frozen_reason?: string;
  order_amount: Numeric;
  unpaid_amount: Numeric;
  dividend_total: Numeric;
  paid_periods: Numeric;
  total_periods: Numeric;
  progress_percent: number;
  pool_current_period_no?: number;
  eligible_this_pool_period?: Flag;
  merchant_id?: Id;
}

/**
 * Only `period_no` and `status` are required. The amounts can be missing or null, which isn't the
 * same as 0, so handle that before adding them up.
 */
export interface DividendRightInstallment {
  period_no: Numeric;
  payout_pool_period_no?: Numeric | null;
  period_amount?: Numeric | null;
  /** 1 if the instalment is paid out. */
  status: Numeric;
  actual_paid_amount?: Numeric | null;
  paid_time?: string;
}

/** The dividend pool of a region. All amounts are in yuan. */
export interface DividendRightRegionPool {
  /**
   * Both ids are optional and only `name` is required, so code that needs a key can't rely on
   * either id alone.
   */
  id?: Id;
  poolId?: Id;
  name: string;
  poolAmount?: Numeric | null;
  threshold?: Numeric | null;
  orderCount?: Numeric | null;
  regionOrderCount?: Numeric | null;
  totalGdpOrderAmount?: Numeric | null;
  totalDividendAmount?: Numeric | null;
  lastPeriodAmount?: Numeric | null;
  dividendRight?: Numeric | null;
  expectedDividend?: Numeric | null;
  /** The user's share of the pool, from 0 to 1. */
  dividendWeight?: Numeric | null;
  periodNumber?: Numeric | null;
  lastDividendAt?: string;
  nextDividendAt?: string;
  guaranteedDividendAt?: string;
}

/**
 * A query needs both `page` and `pageSize`, but the methods also accept no query at all.
 */
export interface DividendRightQuery {
  page: number;
  pageSize: number;
  status?: string;
  keyword?: string;
  startDate?: string;
  endDate?: string;
}

export const dividendsApi = (request: Request) => ({
  getDividendRightSummary: () => request<DividendRightSummary>('/user/dividend-right/summary', { method: 'GET' }),

  getDividendRightRegionPools: () =>
    request<Rows<DividendRightRegionPool>>('/user/dividend-right/region-pools', {
      method: 'GET',
      defaultData: { list: [] },
    }),

  // The query goes out unchanged: an empty `status` or `keyword` isn't removed here.
  getDividendRightDetail: (query?: DividendRightQuery & { regionId?: Id }) =>
    request<Rows<DividendRightDetail>>('/user/dividend-right/detail', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  // The parameter name is also the name of the query parameter, so renaming it changes the
  // request.
  getDividendRightInstallments: (order_id: Id) =>
    request<Rows<DividendRightInstallment>>('/user/dividend-right/installments', {
      method: 'GET',
      defaultData: { list: [] },
      params: { order_id },
    }),

  getBuzDividendRightSummary: () =>
    request<DividendRightSummary>('/user/buz/dividend-right/summary', { method: 'GET' }),

  getBuzDividendRightRegionPools: () =>
    request<Rows<DividendRightRegionPool>>('/user/buz/dividend-right/region-pools', {
      method: 'GET',
      defaultData: { list: [] },
    }),

  // Unlike `getDividendRightDetail`, its query type has no `regionId`.
  getBuzDividendRightDetail: (query?: DividendRightQuery) =>
    request<Rows<DividendRightDetail>>('/user/buz/dividend-right/detail', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  getBuzDividendRightInstallments: (order_id: Id) =>
    request<Rows<DividendRightInstallment>>('/user/buz/dividend-right/installments', {
      method: 'GET',
      defaultData: { list: [] },
      params: { order_id },
    }),
});
