import type { Rows } from '../core/ApiResult';
import type { Flag, Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A bank account to which a merchant's or an agent's money is paid out. */
export interface WithdrawAccount {
  id: Id;
  bankName: string;
  accountName: string;
  cardNo?: string;
  /** A personal one only when it says so. */
  accountType?: 'personal' | 'corporate';
  cardType?: string;
  isDefault: Flag;
  /** The branch; only on agents' accounts. */
  cnapsCode?: string;
  cnapsName?: string;
}

export interface WithdrawAccountDraft {
  realName: string;
  idCard: string;
  bankcard: string;
  bankName?: string;
  accountType: 'personal' | 'corporate';
  /** Only the clearing code of a branch, never a bank code. */
  cnaps_code?: string;
  cnaps_name?: string;
}

export const withdrawAccountsApi = (request: Request) => ({
  getBuzWithdrawAccountList: () =>
    request<Rows<WithdrawAccount>>('/user/buz/withdraw-account/list', { method: 'GET', defaultData: { list: [] } }),

  addBuzWithdrawAccount: (account: WithdrawAccountDraft) =>
    request('/user/buz/withdraw-account/add', { method: 'POST', data: account }),

  deleteBuzWithdrawAccount: (id: Id) => request(`/user/buz/withdraw-account/${pathSegment(id)}`, { method: 'DELETE' }),

  setDefaultBuzWithdrawAccount: (id: Id) =>
    request(`/user/buz/withdraw-account/${pathSegment(id)}/default`, { method: 'PUT' }),

  getAgentWithdrawAccountList: () =>
    request<Rows<WithdrawAccount>>('/user/buz/agent-withdraw-account/list', {
      method: 'GET',
      defaultData: { list: [] },
    }),

  addAgentWithdrawAccount: (account: WithdrawAccountDraft) =>
    request('/user/buz/agent-withdraw-account/add', { method: 'POST', data: account }),

  deleteAgentWithdrawAccount: (id: Id) =>
    request(`/user/buz/agent-withdraw-account/${pathSegment(id)}`, { method: 'DELETE' }),

  setDefaultAgentWithdrawAccount: (id: Id) =>
    request(`/user/buz/agent-withdraw-account/${pathSegment(id)}/default`, { method: 'PUT' }),

  /** The legal person of the approved agent application, in whose name the account must be. */
  getAgentWithdrawLegalInfo: () =>
    request<{ legal_person_name: string; legal_person_id_card: string }>(
      '/user/buz/agent-withdraw-account/legal-person-info',
      { method: 'GET' },
    ),
});
