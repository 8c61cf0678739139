/*
 * Requests the entries of a business wallet as rows, and passes the caller's filters on unchanged
 * as `params`.
 */
import type { Rows } from '../core/ApiResult';
import type { Id, Numeric } from '../core/fields';
import type { Request } from '../core/request';

export interface BuzWalletTransaction {
  id: string;
  /** "income" for money received. All other values stand for money paid out. */
  type: string;
  category: string;
  status: string;
  bizType?: string;
  title: string;
  remark?: string;
  /** In yuan, without a sign. */
  amount: Numeric;
  time: string;
  orderId?: Id;
  merchantId?: Id;
  shopName?: string;
  shopAvatar?: string;
  consumerNickname?: string;
}

/**
 * The agent's wallet ledger takes this query too, so a field added here becomes available to both
 * requests.
 */
export interface WalletLedgerQuery {
  type?: string;
  category?: string;
  status?: string;
  startDate?: string;
  endDate?: string;
  page?: number;
  pageSize?: number;
}

export const businessWalletApi = (request: Request) => ({
  // `orderKeyword` is added only here, which keeps it out of the agent's ledger query.
  getBuzWalletTransactions: (query?: WalletLedgerQuery & { orderKeyword?: string }) =>
    request<Rows<BuzWalletTransaction>>('/user/buz/wallet-transactions', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),
});
