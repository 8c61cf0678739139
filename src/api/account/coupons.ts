import type { Rows } from '../core/ApiResult';
import type { Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

export interface CouponLedgerRecord {
  id: Id;
  /** "income" or "expense". The server may also send other values. */
  type: string;
  /** In yuan, without a sign. */
  amount: Numeric;
  description?: string;
  time: string;
  bizType?: string;
  orderNo?: string;
  merchantId?: Id;
  shopName?: string;
  shopAddress?: string;
  cityName?: string;
  regionName?: string;
  consumerNickname?: string;
}

/**
 * Coupons that the user still owes: after a refund, the server takes coupons back, and the balance may be too low for
 * that. All amounts are in yuan.
 */
export interface CouponClawbackDebtSummary {
  debtAmountTotal?: number;
  recoveredAmountTotal?: number;
  remainingAmountTotal?: number;
  openCount?: number;
  list?: { id: Id; sourceOrderNo: string; remainingAmount: number }[];
}

interface LedgerQuery {
  type: 'all' | 'income' | 'expense';
  page: number;
  pageSize: number;
}

export const couponsApi = (request: Request) => ({
  getCouponLedger: (query?: LedgerQuery) =>
    request<Rows<CouponLedgerRecord>>('/user/coupon-ledger', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),

  getCouponClawbackDebtSummary: () =>
    request<CouponClawbackDebtSummary>('/user/coupon-clawback-debt-summary', { method: 'GET' }),
});
