import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, type Id } from '../../api/core/fields';
import { getMerchantMallCart, type MallCartRow, type MallGoods } from '../../api/mall/merchantMall';
import { cartLineOf, loadMallGoods, skuIdOf, stockOf, type TerminalCartItem } from './terminalGoods';

export interface Review {
  /** As they stand now. */
  lines: TerminalCartItem[];
  /** What differs from what people have seen. */
  changes: string[];
  /** Why some can't be bought. */
  refusals: string[];
  /** The names of those with a stock of 0, which the mall also writes where it keeps none. */
  withoutStock: string[];
}

/**
 * Reads cart and goods once more before money is taken: another phone may have changed the cart, and the mall its
 * prices. An order names the rows of the cart, so what is paid has to be what stands there now.
 */
export async function reviewLines(lines: TerminalCartItem[], merchantId: Id): Promise<ApiResult<Review>> {
  const isFromCart = lines.some(({ cartItemId }) => cartItemId !== undefined);
  const [goods, cart] = await Promise.all([
    loadMallGoods(),
    isFromCart ? getMerchantMallCart(merchantId) : { success: true, data: [] },
  ]);
  const missing = [goods, cart].find(({ success, data }) => !success || !Array.isArray(data));
  if (missing) return { ...missing, success: false, data: undefined };

  const rows = readRows<MallCartRow>(cart.data).map(cartLineOf);
  const review: Review = { lines: [], changes: [], refusals: [], withoutStock: [] };
  for (const line of lines) {
    const row = line.cartItemId === undefined ? line : rows.find(({ cartItemId }) => cartItemId === line.cartItemId);
    if (!row) {
      review.changes.push(`「${line.name}」已不在购物车中`);
      continue;
    }
    const offer = offerOf(readRows(goods.data), line);
    const price = readNumber(offer?.price);
    const stock = offer ? stockOf(offer) : null;
    const { quantity } = row;
    if (!offer) review.refusals.push(`「${line.name}」已下架`);
    else if (price === null) review.refusals.push(`「${line.name}」暂无价格，不能购买`);
    else if (stock === 0) review.withoutStock.push(line.name);
    else if (stock !== null && stock < quantity) review.refusals.push(`「${line.name}」库存不足，仅剩 ${stock} 件`);
    if (quantity !== line.quantity) review.changes.push(`「${line.name}」的数量已变为 ${quantity}`);
    if (price !== null && price !== line.price) review.changes.push(`「${line.name}」的价格已变为 ¥${price}`);
    review.lines.push({ ...line, quantity, price: price ?? line.price });
  }
  return { success: true, data: review };
}

/** What the mall sells under this choice: the article, or one of its variants. */
function offerOf(goods: MallGoods[], { productId, skuId }: TerminalCartItem) {
  const article = goods.find(({ id }) => String(id) === productId);
  return skuId === undefined ? article : readRows(article?.skus).find((sku) => skuIdOf(sku) === skuId);
}
