import type { WithdrawRole } from '../../../api/account/withdrawals';
import type { RouteName } from '../../../services/navigation/routes';

interface Role {
  title: string;
  recordsTitle: string;
  /** Leads to the cards when there is none yet. */
  addCard: string;
  cards: RouteName;
}

/** Whoever holds money on the platform withdraws it on the same screens. */
export const ROLES: Record<WithdrawRole, Role> = {
  consumer: {
    title: '消费券提现',
    recordsTitle: '消费券提现记录',
    addCard: '去添加银行卡',
    cards: 'BankCard',
  },
  merchant: {
    title: '店铺提现',
    recordsTitle: '店铺提现记录',
    addCard: '去管理提现银行卡',
    cards: 'BuzWithdrawAccount',
  },
  agent: {
    title: '代理提现',
    recordsTitle: '代理提现记录',
    addCard: '去管理提现银行卡',
    cards: 'BuzAgentWithdrawAccount',
  },
};

/** A link may name any role, or none. */
export const readRole = (role: unknown): WithdrawRole | undefined =>
  typeof role === 'string' && Object.hasOwn(ROLES, role) ? (role as WithdrawRole) : undefined;
