import { randomUUID } from 'node:crypto';

import type { TalentProduct, TalentProductSpec } from '../../src/api/base/talentCampaigns';
import type { GroupBuyReceiver } from '../../src/api/base/talentGroupBuy';
import type { Person } from '../core/people';
import { groupBuyProducts, specOf, takeOne } from './products';

const HOUR = 3_600_000;

/** One person's part in a group; the one who started it has the first. */
export interface Member {
  id: number;
  person: Person;
  paid: boolean;
  paidAt?: number;
  joinedAt: number;
  receiver?: GroupBuyReceiver;
}

export interface GroupBuy {
  id: number;
  shareUuid: string;
  product: TalentProduct & { group_count: number };
  specIndex: number;
  spec: TalentProductSpec;
  status: 'pending_payment' | 'ongoing' | 'success' | 'failed' | 'cancelled';
  createdAt: number;
  endTime: number;
  members: Member[];
  shipped?: { at: number; company: string; trackingNo: string };
}

/** People who buy together, so that it gets cheaper. */
export class GroupBuys {
  readonly products = groupBuyProducts();
  /** Oldest first. */
  readonly all: GroupBuy[] = [];
  /** How much later than its payer the money arrives. */
  delayMs = 0;
  private lastMember = 3000;
  private readonly listeners: ((group: GroupBuy) => void)[] = [];

  /** Nothing while the spec is sold out. */
  start(person: Person, productId: unknown, specIndex: number, id = 20_501 + this.all.length): GroupBuy | undefined {
    const product = this.products.find((each) => each.id === Number(productId));
    const spec = product && specOf(product, specIndex);
    if (!product || !spec || spec.stock === 0) return undefined;
    takeOne(spec);
    const now = Date.now();
    const group: GroupBuy = {
      id,
      shareUuid: randomUUID(),
      product,
      specIndex,
      spec,
      status: 'pending_payment',
      createdAt: now,
      endTime: now + 48 * HOUR,
      members: [],
    };
    this.all.push(group);
    this.join(group, person);
    return group;
  }

  find = (id: unknown) => this.all.find((group) => String(group.id) === String(id));
  shared = (uuid: unknown) => this.all.find(({ shareUuid }) => shareUuid === uuid);

  join(group: GroupBuy, person: Person, receiver?: GroupBuyReceiver): Member {
    const member: Member = { id: (this.lastMember += 1), person, paid: false, joinedAt: Date.now(), receiver };
    group.members.push(member);
    return member;
  }

  /** The group opens once its starter has paid, and is complete with its last payment. */
  pay(group: GroupBuy, member = group.members[0]!, at = Date.now() + this.delayMs): void {
    if (!['pending_payment', 'ongoing'].includes(group.status) || member.paidAt) return;
    member.paidAt = at;
    this.settle(group);
  }

  /** What was paid counts from the moment in which the money is there. */
  settle(group: GroupBuy): void {
    for (const member of group.members) member.paid = Boolean(member.paidAt && member.paidAt <= Date.now());
    if (group.status === 'pending_payment' && group.members[0]!.paid) group.status = 'ongoing';
    if (group.status !== 'ongoing' || paidIn(group) < group.product.group_count) return;
    group.status = 'success';
    for (const listener of this.listeners) listener(group);
  }

  end(group: GroupBuy, status: 'failed' | 'cancelled'): void {
    if (!['pending_payment', 'ongoing'].includes(group.status)) return;
    group.status = status;
    takeOne(group.spec, true);
  }

  onSuccess(listener: (group: GroupBuy) => void): void {
    this.listeners.push(listener);
  }
}

export const paidIn = ({ members }: GroupBuy) => members.filter(({ paid }) => paid).length;
