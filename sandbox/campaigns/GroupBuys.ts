import { randomUUID } from 'node:crypto';

import type { TalentProduct, TalentProductSpec } from '../../src/api/base/talentCampaigns';
import type { GroupBuyReceiver } from '../../src/api/base/talentGroupBuy';
import type { User } from '../core/users';
import { changeStockByOne, createGroupBuyProducts, findSpecOrDefault } from './products';

const HOUR_MS = 3_600_000;

/** A user's place in a group buy. The first member started the group. */
export interface GroupBuyMember {
  id: number;
  user: User;
  paid: boolean;
  paidAt?: number;
  paymentChannel?: 'alipay' | 'wechat';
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
  members: GroupBuyMember[];
  shipment?: { at: number; company: string; trackingNo: string };
}

/** Group buys (拼团): users who buy together pay less. */
export class GroupBuys {
  readonly products = createGroupBuyProducts();
  /** Sorted by date, oldest first. */
  readonly all: GroupBuy[] = [];
  /** How long a payment takes to arrive. An event on the control page changes it. */
  paymentDelayMs = 0;
  private lastMember = 3000;
  private readonly listeners: ((group: GroupBuy) => void)[] = [];

  /** Starts a group, or returns undefined if the product or its variant is missing or sold out. */
  start(user: User, productId: unknown, specIndex: number, id = 20_501 + this.all.length): GroupBuy | undefined {
    const product = this.products.find((each) => each.id === Number(productId));
    const spec = product && findSpecOrDefault(product, specIndex);
    if (!product || !spec || spec.stock === 0) return undefined;
    changeStockByOne(spec);
    const now = Date.now();
    const group: GroupBuy = {
      id,
      shareUuid: randomUUID(),
      product,
      specIndex,
      spec,
      status: 'pending_payment',
      createdAt: now,
      endTime: now + 48 * HOUR_MS,
      members: [],
    };
    this.all.push(group);
    this.join(group, user);
    return group;
  }

  find = (id: unknown) => this.all.find((group) => String(group.id) === String(id));
  findByShareUuid = (uuid: unknown) => this.all.find(({ shareUuid }) => shareUuid === uuid);

  join(group: GroupBuy, user: User, receiver?: GroupBuyReceiver): GroupBuyMember {
    const member: GroupBuyMember = { id: (this.lastMember += 1), user, paid: false, joinedAt: Date.now(), receiver };
    group.members.push(member);
    return member;
  }

  /** Records a member's payment. By default, the member is the user who started the group. */
  pay(
    group: GroupBuy,
    member = group.members[0]!,
    at = Date.now() + this.paymentDelayMs,
    paymentChannel: GroupBuyMember['paymentChannel'] = 'alipay',
  ): void {
    if (!['pending_payment', 'ongoing'].includes(group.status) || member.paidAt) return;
    Object.assign(member, { paidAt: at, paymentChannel });
    this.updateStatus(group);
  }

  /**
   * Marks the payments that have arrived. The group opens when its first member has paid, and succeeds when enough
   * members have paid.
   */
  updateStatus(group: GroupBuy): void {
    for (const member of group.members) member.paid = Boolean(member.paidAt && member.paidAt <= Date.now());
    if (group.status === 'pending_payment' && group.members[0]!.paid) group.status = 'ongoing';
    if (group.status !== 'ongoing' || countPaidMembers(group) < group.product.group_count) return;
    group.status = 'success';
    for (const listener of this.listeners) listener(group);
  }

  end(group: GroupBuy, status: 'failed' | 'cancelled'): void {
    if (!['pending_payment', 'ongoing'].includes(group.status)) return;
    group.status = status;
    changeStockByOne(group.spec, true);
  }

  onSuccess(listener: (group: GroupBuy) => void): void {
    this.listeners.push(listener);
  }
}

export const countPaidMembers = ({ members }: GroupBuy) => members.filter(({ paid }) => paid).length;
