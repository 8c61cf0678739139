import type { BankCard } from '../../src/api/account/bankCards';
import type { WithdrawAccount } from '../../src/api/account/withdrawAccounts';
import type { WithdrawRole } from '../../src/api/account/withdrawals';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';

/** What is kept of an account besides, where a shop's or an agent's money goes. */
type AccountFacts = Partial<Pick<WithdrawAccount, 'accountName' | 'accountType' | 'cnapsCode' | 'cnapsName'>>;
type Account = BankCard & AccountFacts;

/** The cards to which people have their money sent. */
export class BankCards {
  private readonly cards = new Map<Person, Account[]>();
  private lastId = 800;

  of = (person: Person) => this.cards.get(person) ?? [];

  find = (person: Person, id: unknown) => this.of(person).find((card) => String(card.id) === String(id));

  /** The first one is the default. */
  add(person: Person, bankName: string, cardNo: string, facts: AccountFacts = {}): Account {
    const card = {
      id: (this.lastId += 1),
      bankName,
      cardNo,
      cardNumber: cardNo.slice(-4),
      cardType: '储蓄卡',
      isDefault: this.of(person).length === 0,
      ...facts,
    };
    this.cards.set(person, [...this.of(person), card]);
    return card;
  }

  isBound = (cardNo: string) => [...this.cards.values()].flat().some((card) => card.cardNo === cardNo);

  remove(person: Person, card: BankCard): void {
    const left = this.of(person).filter((each) => each !== card);
    this.cards.set(person, left);
    if (card.isDefault && left[0]) left[0].isDefault = true;
  }

  makeDefault(person: Person, card: BankCard): void {
    for (const each of this.of(person)) each.isDefault = each === card;
  }
}

/** Those to which shops have theirs sent. */
export class ShopAccounts extends BankCards {}

export class AgentAccounts extends BankCards {}

const KINDS = { consumer: BankCards, merchant: ShopAccounts, agent: AgentAccounts };

/** Each role has accounts of its own. */
export const accountsOf = (platform: Platform, role: WithdrawRole): BankCards => platform.of(KINDS[role]);
