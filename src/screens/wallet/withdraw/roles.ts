import type { WithdrawRole } from '../../../api/account/withdrawals';
import type { RouteName } from '../../../services/navigation/routes';

interface Role {
  title: string;
  recordsTitle: string;
  /** Label of the link to the bank cards, which is shown if there are none yet. */
  addCardLabel: string;
  cardsRoute: RouteName;
}

/** Texts and links that differ between consumers, merchants and agents, who all withdraw money on the same screens. */
export const ROLES: Record<WithdrawRole, Role> = {
  consumer: {
    title: '消费券提现',
    recordsTitle: '消费券提现记录',
    addCardLabel: '去添加银行卡',
    cardsRoute: 'BankCard',
  },
  merchant: {
    title: '店铺提现',
    recordsTitle: '店铺提现记录',
    addCardLabel: '去管理提现银行卡',
    cardsRoute: 'BuzWithdrawAccount',
  },
  agent: {
    title: '代理提现',
    recordsTitle: '代理提现记录',
    addCardLabel: '去管理提现银行卡',
    cardsRoute: 'BuzAgentWithdrawAccount',
  },
};

/** Returns undefined if a link contains no valid role. */
export const parseRole = (role: unknown): WithdrawRole | undefined =>
  typeof role === 'string' && Object.hasOwn(ROLES, role) ? (role as WithdrawRole) : undefined;
