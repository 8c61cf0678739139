import type { Rows } from '../core/ApiResult';
import type { Flag, Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** A bank account to which merchants and agents can withdraw money. */
export interface WithdrawAccount {
  id: Id;
  bankName: string;
  accountName: string;
  cardNo?: string;
  /** A missing value means "corporate". */
  accountType?: 'personal' | 'corporate';
  cardType?: string;
  isDefault: Flag;
  /** The bank branch. Only set for agents. */
  cnapsCode?: string;
  cnapsName?: string;
}

export interface WithdrawAccountDraft {
  realName: string;
  idCard: string;
  bankcard: string;
  bankName?: string;
  accountType: 'personal' | 'corporate';
  /** The clearing code (联行号) of the branch. A general bank code isn't accepted. */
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

  /** Returns the legal representative from the agent's application. The bank account must belong to this person. */
  getAgentWithdrawLegalInfo: () =>
    request<{ legal_person_name: string; legal_person_id_card: string }>(
      '/user/buz/agent-withdraw-account/legal-person-info',
      { method: 'GET' },
    ),
});
