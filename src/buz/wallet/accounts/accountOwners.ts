/*
 * Defines what differs between the withdrawal accounts of merchants and agents, so that the same
 * screens and the same add action serve both. The list screen takes its texts, `cardApi` and route
 * from here, and adding uses `addAccount` to send and `cardApi.list` to look for the account
 * afterwards.
 */
import type { WithdrawAccount, WithdrawAccountDraft } from '../../../api/account/withdrawAccounts';
import { apiService } from '../../../api/ApiService';
import type { ApiResult } from '../../../api/core/ApiResult';
import type { BankCardApi } from '../../../domains/money/useBankCardList';

/** Merchants and agents have separate lists of accounts. Factories use the list of merchants. */
export interface AccountOwner {
  /**
   * Serves as the heading of the list and, when an account is added, as the action's target and
   * `whereToCheck`. A change reaches all of these.
   */
  title: string;
  cardApi: BankCardApi<WithdrawAccount>;
  /**
   * Destructured before it is called, so the function can't depend on `apiService` being its
   * `this`.
   */
  addAccount: (account: WithdrawAccountDraft) => Promise<ApiResult>;
  addRoute: 'BuzAddWithdrawAccount' | 'BuzAddAgentWithdrawAccount';
  tip: { title: string; lines: string[] };
}

/**
 * Shared by both owners. The bank's name is put into the question, so '某银行' gives
 * '确定要删除某银行提现账户吗？'.
 */
const removeConfirmation = { title: '删除账户', text: (bank: string) => `确定要删除${bank}提现账户吗？`, yes: '确定' };

export const MERCHANT_OWNER: AccountOwner = {
  title: '提现账户',
  cardApi: {
    list: apiService.getBuzWithdrawAccountList,
    remove: apiService.deleteBuzWithdrawAccount,
    makeDefault: apiService.setDefaultBuzWithdrawAccount,
    removeConfirmation,
  },
  addAccount: apiService.addBuzWithdrawAccount,
  addRoute: 'BuzAddWithdrawAccount',
  tip: {
    title: '提现账户要求',
    lines: [
      '仅支持法人身份证办理的银行卡或对公账户',
      '个人账户需使用法人身份证实名认证的银行卡',
      '对公账户需提供企业营业执照等资质证明',
      '提现账户信息需与实名认证信息一致',
      '删除账户前请确保没有进行中的提现申请',
    ],
  },
};

export const AGENT_OWNER: AccountOwner = {
  title: '代理商提现账户',
  cardApi: {
    list: apiService.getAgentWithdrawAccountList,
    remove: apiService.deleteAgentWithdrawAccount,
    makeDefault: apiService.setDefaultAgentWithdrawAccount,
    removeConfirmation,
  },
  addAccount: apiService.addAgentWithdrawAccount,
  addRoute: 'BuzAddAgentWithdrawAccount',
  tip: {
    title: '代理商提现银行卡',
    lines: [
      '与商家、消费者银行卡分表存储，仅用于代理商结算/提现',
      '添加时进行银行卡三要素验证；开户行名称可通过卡号自动识别（聚合接口）',
      '删除前请确保没有进行中的提现申请',
    ],
  },
};
