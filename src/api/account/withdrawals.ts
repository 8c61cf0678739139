import type { Rows } from '../core/ApiResult';
import type { Id } from '../core/fields';
import type { Request } from '../core/request';
import type { BankCard } from './bankCards';

/** The account from which money is withdrawn. A user can have several. */
export type WithdrawRole = 'consumer' | 'merchant' | 'agent';

/** All amounts are in yuan. */
export interface WithdrawUnifiedContext {
  walletLabel?: string;
  availableAmount?: number;
  /** Only set for agents. */
  frozenAmount?: number;
}

export interface WithdrawApplication {
  role: WithdrawRole;
  /** In yuan, with at most two decimals. */
  amount: number;
  bankCardId: Id;
  paymentPassword: string;
}

export interface WithdrawUnifiedRecord {
  applicationUuid: string;
  amount?: number;
  applyTime?: string;
  bankName?: string;
  cardLast4?: string;
  rejectReason?: string;
  /** "pending", "approved" or "rejected". The server may also send other values. */
  status: string;
}

interface RecordsQuery {
  role: WithdrawRole;
  page: number;
  pageSize: number;
  status: string;
}

export const withdrawalsApi = (request: Request) => ({
  getWithdrawUnifiedContext: (role: WithdrawRole) =>
    request<WithdrawUnifiedContext>('/user/withdraw/unified/context', { method: 'GET', params: { role } }),

  getWithdrawUnifiedBankCards: (role: WithdrawRole) =>
    request<Rows<BankCard>>('/user/withdraw/unified/bank-cards', {
      method: 'GET',
      defaultData: { list: [] },
      params: { role },
    }),

  applyWithdrawUnified: (application: WithdrawApplication) =>
    request('/user/withdraw/unified/apply', { method: 'POST', data: application }),

  getWithdrawUnifiedRecords: (query: RecordsQuery) =>
    request<Rows<WithdrawUnifiedRecord>>('/user/withdraw/unified/records', {
      method: 'GET',
      defaultData: { list: [] },
      params: query,
    }),
});
