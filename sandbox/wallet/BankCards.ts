import type { BankCard } from '../../src/api/account/bankCards';
import type { WithdrawAccount } from '../../src/api/account/withdrawAccounts';
import type { WithdrawRole } from '../../src/api/account/withdrawals';
import type { LocalServer } from '../core/LocalServer';
import type { User } from '../core/users';

/** Additional fields for the accounts of shops and agents. */
type AccountDetails = Partial<Pick<WithdrawAccount, 'accountName' | 'accountType' | 'cnapsCode' | 'cnapsName'>>;
type StoredCard = BankCard & AccountDetails;

/** Bank cards to which consumers withdraw money. */
export class BankCards {
  private readonly cards = new Map<User, StoredCard[]>();
  private lastId = 800;

  findByUser = (user: User) => this.cards.get(user) ?? [];

  find = (user: User, id: unknown) => this.findByUser(user).find((card) => String(card.id) === String(id));

  /** Adds a card. A user's first card becomes the default. */
  add(user: User, bankName: string, cardNo: string, details: AccountDetails = {}): StoredCard {
    const card = {
      id: (this.lastId += 1),
      bankName,
      cardNo,
      cardNumber: cardNo.slice(-4),
      cardType: '储蓄卡',
      isDefault: this.findByUser(user).length === 0,
      ...details,
    };
    this.cards.set(user, [...this.findByUser(user), card]);
    return card;
  }

  isBound = (cardNo: string) => [...this.cards.values()].flat().some((card) => card.cardNo === cardNo);

  remove(user: User, card: BankCard): void {
    const left = this.findByUser(user).filter((each) => each !== card);
    this.cards.set(user, left);
    if (card.isDefault && left[0]) left[0].isDefault = true;
  }

  makeDefault(user: User, card: BankCard): void {
    for (const each of this.findByUser(user)) each.isDefault = each === card;
  }
}

/** Bank accounts to which merchants withdraw money. */
export class ShopWithdrawAccounts extends BankCards {}

export class AgentWithdrawAccounts extends BankCards {}

const ACCOUNTS_BY_ROLE = { consumer: BankCards, merchant: ShopWithdrawAccounts, agent: AgentWithdrawAccounts };

/**
 * Returns the store with all users' bank accounts for a role. A user has separate accounts as a consumer, merchant and
 * agent.
 */
export const getBankCardStore = (server: LocalServer, role: WithdrawRole): BankCards =>
  server.getState(ACCOUNTS_BY_ROLE[role]);
