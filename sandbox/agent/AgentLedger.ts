import { roundToCents, sumYuan } from '../../src/services/formats/money';
import type { LocalServer } from '../core/LocalServer';
import type { User } from '../core/users';
import type { CounterOrder } from '../payment/CounterOrders';
import type { Shop } from '../shops/shopList';
import type { Withdrawal } from '../wallet/Withdrawals';
import { findAgentUuid } from './region';

/** One income or expense of an agent. */
export interface AgentEntry {
  id: number;
  user: User;
  /** In yuan. Expenses are negative. */
  amount: number;
  category: string;
  title: string;
  at: Date;
  /** Replaces the status that follows from the order or the withdrawal, for example by `archived`. */
  status?: string;
  remark?: string;
  order?: CounterOrder;
  withdrawal?: Withdrawal;
}

type EntryDetails = Omit<AgentEntry, 'id' | 'user' | 'amount'>;

const FIRST_ID = 8_104_001;

/** Returns the agent's commission in yuan: a tenth of the points (积分) that the shop gives for the payment. */
export const getCommission = ({ amount, shop }: Pick<CounterOrder, 'amount' | 'shop'>): number =>
  roundToCents((amount * Number(shop.row.offline_profit_ratio ?? 0)) / 1000);

/** All income and withdrawals of agents. Balances and totals are always summed up from these entries. */
export class AgentLedger {
  private readonly entries: AgentEntry[] = [];

  constructor(private readonly server: LocalServer) {}

  addEntry(user: User, amount: number, details: EntryDetails): void {
    this.entries.push({ id: FIRST_ID + this.entries.length, user, amount, ...details });
  }

  addCommission = (order: CounterOrder, at: Date) =>
    this.addOrderEntry(order, getCommission(order), '线下订单分红', at);

  takeBackCommission = (order: CounterOrder, at: Date) =>
    this.addOrderEntry(order, -getCommission(order), '退款扣回分红', at);

  private addOrderEntry(order: CounterOrder, amount: number, title: string, at: Date): void {
    const agent = findAgentUuid(order.shop);
    const user = agent && this.server.users.findByUuid(agent);
    if (user && amount !== 0) this.addEntry(user, amount, { category: 'commission', title, at, order });
  }

  /** Sorted by date, newest first. */
  entriesOf = (user: User) =>
    this.entries
      .filter((entry) => entry.user === user)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);

  /** Returns the balance that the agent can withdraw. Withdrawals that the bank rejected don't reduce it. */
  balanceOf = (user: User) => this.sum(user, ({ withdrawal }) => withdrawal?.status !== 'rejected');

  earningsOf = (user: User, shop?: Shop) =>
    this.sum(user, ({ withdrawal, order }) => !withdrawal && (!shop || order?.shop.id === shop.id));

  private sum = (user: User, counts: (entry: AgentEntry) => boolean) =>
    sumYuan(this.entries.filter((entry) => entry.user === user && counts(entry)).map(({ amount }) => amount));
}
