import { randomUUID } from 'node:crypto';

import type { TalentProduct, TalentProductSpec } from '../../src/api/base/talentCampaigns';
import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { User } from '../core/users';
import { changeStockByOne, createBargainProducts, findSpecOrDefault } from './products';

const HOUR_MS = 3_600_000;

interface BargainHelp {
  user: User;
  at: number;
  amount: number;
  heads: number;
}

export interface Bargain {
  id: number;
  shareUuid: string;
  product: TalentProduct & { target_help_heads: number };
  specIndex: number;
  spec: TalentProductSpec;
  starter: User;
  status: 'ongoing' | 'success' | 'expired' | 'cancelled';
  price: number;
  createdAt: number;
  endTime: number;
  /** Sorted by date, newest first. */
  helps: BargainHelp[];
}

/** Bargains (砍价): each friend who helps lowers the price of a product. */
export class Bargains {
  readonly products = createBargainProducts();
  /** Sorted by date, oldest first. */
  readonly all: Bargain[] = [];

  /** Starts a bargain, or returns undefined if the product or its variant is missing or sold out. */
  start(starter: User, productId: unknown, specIndex: number): Bargain | undefined {
    const product = this.products.find((each) => each.id === Number(productId));
    const spec = product && findSpecOrDefault(product, specIndex);
    if (!product || !spec || spec.stock === 0) return undefined;
    changeStockByOne(spec);
    const now = Date.now();
    const bargain: Bargain = {
      id: 30_601 + this.all.length,
      shareUuid: randomUUID(),
      product,
      specIndex,
      spec,
      starter,
      status: 'ongoing',
      price: spec.original_price,
      createdAt: now,
      endTime: now + 24 * HOUR_MS,
      helps: [],
    };
    this.all.push(bargain);
    return bargain;
  }

  find = (id: unknown) => this.all.find((bargain) => String(bargain.id) === String(id));
  findByShareUuid = (uuid: unknown) => this.all.find(({ shareUuid }) => shareUuid === uuid);

  /**
   * Lowers the bargain's price because a friend has helped. Some friends count as several helpers (人头, `heads`). The
   * last missing helper lowers the price to the target.
   */
  addHelp(bargain: Bargain, user: User, heads = 1, at = Date.now()): void {
    const missingHeads = bargain.product.target_help_heads - countHelpHeads(bargain);
    const left = subtractYuan(bargain.price, bargain.spec.target_price ?? 0);
    const amount = heads >= missingHeads ? left : roundToCents((left / missingHeads) * heads);
    bargain.price = subtractYuan(bargain.price, amount);
    bargain.helps.unshift({ user, at, amount, heads });
    if (heads >= missingHeads) bargain.status = 'success';
  }

  end(bargain: Bargain, status: 'expired' | 'cancelled'): void {
    if (bargain.status !== 'ongoing') return;
    bargain.status = status;
    changeStockByOne(bargain.spec, true);
  }
}

export const countHelpHeads = ({ helps }: Bargain) => helps.reduce((sum, { heads }) => sum + heads, 0);
