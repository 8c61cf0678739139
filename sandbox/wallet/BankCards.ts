import type { BankCard } from '../../src/api/account/bankCards';
import type { Person } from '../core/people';

/** The cards to which people have their money sent. */
export class BankCards {
  private readonly cards = new Map<Person, BankCard[]>();
  private lastId = 800;

  of = (person: Person) => this.cards.get(person) ?? [];

  find = (person: Person, id: unknown) => this.of(person).find((card) => String(card.id) === String(id));

  /** The first one is the default. */
  add(person: Person, bankName: string, cardNo: string): BankCard {
    const card = {
      id: (this.lastId += 1),
      bankName,
      cardNo,
      cardNumber: cardNo.slice(-4),
      cardType: '储蓄卡',
      isDefault: this.of(person).length === 0,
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
