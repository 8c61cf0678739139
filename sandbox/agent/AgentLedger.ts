import { roundToCents, sumYuan } from '../../src/services/formats/money';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import type { CounterOrder } from '../payment/CounterOrders';
import type { Shop } from '../shops/shopList';
import type { Withdrawal } from '../wallet/Withdrawals';
import { agentOf } from './region';

/** One movement of an agent's money. */
export interface AgentEntry {
  id: number;
  person: Person;
  /** Yuan, below 0 for what went out. */
  amount: number;
  category: string;
  title: string;
  at: Date;
  /** Where neither an order nor a withdrawal tells it. */
  status?: string;
  remark?: string;
  order?: CounterOrder;
  withdrawal?: Withdrawal;
}

type Movement = Omit<AgentEntry, 'id' | 'person' | 'amount'>;

const FIRST_ID = 8_104_001;

/** An agent's part of a payment: a tenth of the points that the shop gives. */
export const partOf = ({ amount, shop }: Pick<CounterOrder, 'amount' | 'shop'>): number =>
  roundToCents((amount * Number(shop.row.offline_profit_ratio ?? 0)) / 1000);

/** What agents earn in their region and take out: whatever they are shown is summed up from here. */
export class AgentLedger {
  private readonly entries: AgentEntry[] = [];

  constructor(private readonly platform: Platform) {}

  post(person: Person, amount: number, movement: Movement): void {
    this.entries.push({ id: FIRST_ID + this.entries.length, person, amount, ...movement });
  }

  take = (order: CounterOrder, at: Date) => this.move(order, partOf(order), '线下订单分红', at);

  giveBack = (order: CounterOrder, at: Date) => this.move(order, -partOf(order), '退款扣回分红', at);

  private move(order: CounterOrder, amount: number, title: string, at: Date): void {
    const agent = agentOf(order.shop);
    const person = agent && this.platform.people.withUuid(agent);
    if (person && amount !== 0) this.post(person, amount, { category: 'commission', title, at, order });
  }

  /** The newest first. */
  of = (person: Person) =>
    this.entries
      .filter((entry) => entry.person === person)
      .toSorted((one, other) => Number(other.at) - Number(one.at) || other.id - one.id);

  /** What was refused at the bank never left. */
  balanceOf = (person: Person) => this.sum(person, ({ withdrawal }) => withdrawal?.status !== 'rejected');

  earnedBy = (person: Person, shop?: Shop) =>
    this.sum(person, ({ withdrawal, order }) => !withdrawal && (!shop || order?.shop.id === shop.id));

  private sum = (person: Person, counts: (entry: AgentEntry) => boolean) =>
    sumYuan(this.entries.filter((entry) => entry.person === person && counts(entry)).map(({ amount }) => amount));
}
