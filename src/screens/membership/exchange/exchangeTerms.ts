import type { DiamondProductDetail, DiamondProductSpec } from '../../../api/account/rewards';
import { readNumber, readText } from '../../../api/core/fields';

export interface ExchangeTerms {
  price: number;
  /** Diamonds that remain after the exchange. Null while the balance is unknown. */
  balanceAfter: number | null;
  /** How often each user may get the product. 0 means without a limit. */
  limit: number;
  used: number;
  /** How often the user may still get the product. Undefined if there is no limit. */
  remaining?: number;
  /** Explains why the user can't get the product right now. `button` replaces the label of the button. */
  obstacle?: { button: string; warning: string };
}

const DEFAULT_SPEC_NAME = '默认';
const UNLIMITED = -1;
const DAMAGED_SPEC: DiamondProductSpec = { name: '', diamond_price: 0, stock: 0 };

/**
 * Returns the variants of a product. Orders refer to a variant by its index, so damaged ones are replaced instead of
 * removed.
 */
export function getSpecs({ specs, diamond_price, original_price, stock }: DiamondProductDetail): DiamondProductSpec[] {
  if (Array.isArray(specs) && specs.length > 0) return specs.map((spec) => spec ?? DAMAGED_SPEC);
  return [{ name: DEFAULT_SPEC_NAME, diamond_price, original_price, stock: stock ?? UNLIMITED }];
}

/**
 * Returns the variant's name in brackets, such as "（6 寸）". Returns an empty text if there is only one variant, or if it
 * has no name.
 */
export function formatSpecSuffix(product: DiamondProductDetail, index: number): string {
  const specs = getSpecs(product);
  const name = readText(specs[index]?.name);
  return specs.length > 1 && name && name !== DEFAULT_SPEC_NAME ? `（${name}）` : '';
}

export const isSoldOut = ({ stock }: DiamondProductSpec) => readNumber(stock) === 0;

/** Returns what a variant costs, and whether a user with this balance can get it. */
export function getExchangeTerms(product: DiamondProductDetail, index: number, balance: number | null): ExchangeTerms {
  const spec = getSpecs(product)[index]!;
  const price = readNumber(spec.diamond_price) ?? 0;
  const stock = readNumber(spec.stock) ?? readNumber(product.stock) ?? UNLIMITED;
  const limit = Math.max(0, readNumber(product.exchange_limit_per_user) ?? 0);
  const used = Math.max(0, readNumber(product.user_exchange_count) ?? 0);
  const remaining = limit > 0 ? Math.max(0, readNumber(product.user_exchange_remaining) ?? limit - used) : undefined;

  const obstacle = (): ExchangeTerms['obstacle'] => {
    if (stock === 0) return { button: '暂不可兑换', warning: '当前规格已售罄，请切换规格' };
    if (remaining === 0) return { button: '已达上限', warning: `该商品每人限兑 ${limit} 次，您已达上限` };
    if (balance !== null && balance < price) {
      return { button: '暂不可兑换', warning: `钻石不足，还需要 ${price - balance} 钻石` };
    }
    return undefined;
  };
  return {
    price,
    balanceAfter: balance === null ? null : balance - price,
    limit,
    used,
    remaining,
    obstacle: obstacle(),
  };
}
