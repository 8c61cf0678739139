import type { Person } from '../core/people';

/** What merchants may ask for, by the name that the notice of its review begins with. */
export const CHANGES = {
  shop_setting: '店铺设置',
  merchant_info_change: '店铺信息变更',
  offline_profit_ratio: '线下订单积分比',
} as const;

export type ChangeKind = keyof typeof CHANGES;

export interface ShopChange {
  kind: ChangeKind;
  person: Person;
  /** The fields that are to change. */
  form: object;
  at: Date;
  status: 'pending' | 'approved' | 'rejected';
}

/** What merchants have asked to change of their shops. Nothing holds before the staff approve it. */
export class ShopChanges {
  /** Oldest first. */
  readonly all: ShopChange[] = [];
  private readonly listeners: ((change: ShopChange) => void)[] = [];

  ask(kind: ChangeKind, person: Person, form: object): void {
    this.all.push({ kind, person, form, at: new Date(), status: 'pending' });
  }

  of = (person: Person, kind: ChangeKind) => this.all.filter((each) => each.person === person && each.kind === kind);

  isWaiting = (person: Person, kind: ChangeKind) => this.of(person, kind).some(({ status }) => status === 'pending');

  /** Every field that was changed, as it stands now. */
  inForce = (person: Person, kind: ChangeKind): object =>
    Object.assign({}, ...this.of(person, kind).map(({ status, form }) => (status === 'approved' ? form : {})));

  reviewNewest(status: 'approved' | 'rejected'): void {
    const change = this.all.findLast((each) => each.status === 'pending');
    if (!change) return;
    change.status = status;
    for (const listener of this.listeners) listener(change);
  }

  onReview(listener: (change: ShopChange) => void): void {
    this.listeners.push(listener);
  }
}
