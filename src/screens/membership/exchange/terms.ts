import type { DiamondProductDetail, DiamondProductSpec } from '../../../api/account/rewards';
import { readNumber, readText } from '../../../api/core/fields';

export interface Terms {
  price: number;
  /** What would be left; unknown as long as the balance is. */
  after: number | null;
  /** Exchanges that one person may make of it; 0 for any number. */
  limit: number;
  used: number;
  /** Exchanges that are left, where there is a limit. */
  remaining?: number;
  /** Why it can't be had now. */
  obstacle?: { button: string; warning: string };
}

const USUAL = '默认';
const UNLIMITED = -1;
const DAMAGED: DiamondProductSpec = { name: '', diamond_price: 0, stock: 0 };

/** Orders name a spec by its place, so each keeps the one that the platform gave it. */
export function specsOf({ specs, diamond_price, original_price, stock }: DiamondProductDetail): DiamondProductSpec[] {
  if (Array.isArray(specs) && specs.length > 0) return specs.map((spec) => spec ?? DAMAGED);
  return [{ name: USUAL, diamond_price, original_price, stock: stock ?? UNLIMITED }];
}

/** "（6 寸）" behind a good's name, where there is a choice. */
export function specSuffix(good: DiamondProductDetail, index: number): string {
  const specs = specsOf(good);
  const name = readText(specs[index]?.name);
  return specs.length > 1 && name && name !== USUAL ? `（${name}）` : '';
}

export const isSoldOut = ({ stock }: DiamondProductSpec) => readNumber(stock) === 0;

/** What the chosen spec costs somebody with this balance, and whether they can have it. */
export function termsOf(good: DiamondProductDetail, index: number, balance: number | null): Terms {
  const spec = specsOf(good)[index]!;
  const price = readNumber(spec.diamond_price) ?? 0;
  const stock = readNumber(spec.stock) ?? readNumber(good.stock) ?? UNLIMITED;
  const limit = Math.max(0, readNumber(good.exchange_limit_per_user) ?? 0);
  const used = Math.max(0, readNumber(good.user_exchange_count) ?? 0);
  const remaining = limit > 0 ? Math.max(0, readNumber(good.user_exchange_remaining) ?? limit - used) : undefined;

  const obstacle = (): Terms['obstacle'] => {
    if (stock === 0) return { button: '暂不可兑换', warning: '当前规格已售罄，请切换规格' };
    if (remaining === 0) return { button: '已达上限', warning: `该商品每人限兑 ${limit} 次，您已达上限` };
    if (balance !== null && balance < price) {
      return { button: '暂不可兑换', warning: `钻石不足，还需要 ${price - balance} 钻石` };
    }
    return undefined;
  };
  return { price, after: balance === null ? null : balance - price, limit, used, remaining, obstacle: obstacle() };
}
