import { randomUUID } from 'node:crypto';

import type { TalentProduct, TalentProductSpec } from '../../src/api/base/talentCampaigns';
import { roundToCents, subtractYuan } from '../../src/services/formats/money';
import type { Person } from '../core/people';
import { bargainProducts, specOf, takeOne } from './products';

const HOUR = 3_600_000;

interface Help {
  person: Person;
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
  starter: Person;
  status: 'ongoing' | 'success' | 'expired' | 'cancelled';
  price: number;
  createdAt: number;
  endTime: number;
  /** The newest first. */
  helps: Help[];
}

/** Friends who make something cheaper, each by a cut. */
export class Bargains {
  readonly products = bargainProducts();
  /** Oldest first. */
  readonly all: Bargain[] = [];

  /** Nothing while the spec is sold out. */
  start(starter: Person, productId: unknown, specIndex: number): Bargain | undefined {
    const product = this.products.find((each) => each.id === Number(productId));
    const spec = product && specOf(product, specIndex);
    if (!product || !spec || spec.stock === 0) return undefined;
    takeOne(spec);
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
      endTime: now + 24 * HOUR,
      helps: [],
    };
    this.all.push(bargain);
    return bargain;
  }

  find = (id: unknown) => this.all.find((bargain) => String(bargain.id) === String(id));
  shared = (uuid: unknown) => this.all.find(({ shareUuid }) => shareUuid === uuid);

  /** The heads that are still wanted share what is left to cut. */
  help(bargain: Bargain, person: Person, heads = 1, at = Date.now()): void {
    const wanted = bargain.product.target_help_heads - headsOf(bargain);
    const left = subtractYuan(bargain.price, bargain.spec.target_price ?? 0);
    const amount = heads >= wanted ? left : roundToCents((left / wanted) * heads);
    bargain.price = subtractYuan(bargain.price, amount);
    bargain.helps.unshift({ person, at, amount, heads });
    if (heads >= wanted) bargain.status = 'success';
  }

  end(bargain: Bargain, status: 'expired' | 'cancelled'): void {
    if (bargain.status !== 'ongoing') return;
    bargain.status = status;
    takeOne(bargain.spec, true);
  }
}

export const headsOf = ({ helps }: Bargain) => helps.reduce((sum, { heads }) => sum + heads, 0);
