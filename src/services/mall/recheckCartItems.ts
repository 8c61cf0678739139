import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, type Id } from '../../api/core/fields';
import { getMerchantMallCart, type MallCartRow, type MallGoods } from '../../api/mall/merchantMall';
import { loadMallGoods, readCartRow, readSkuId, readStock, type TerminalCartItem } from './terminalGoods';

export interface RecheckedItems {
  /** The items with their current prices and quantities. */
  lines: TerminalCartItem[];
  /** Messages about prices and quantities that have changed since the user saw them. */
  changes: string[];
  /** Messages about items that can't be bought. */
  problems: string[];
  /**
   * Names of the items with a stock of 0. The mall also sends 0 for some products whose stock it doesn't track, so ask
   * the user whether to order them anyway.
   */
  namesWithoutStock: string[];
}

/**
 * Loads the cart and the products again before a payment: another device may have changed the cart, and the mall its
 * prices. The order only names the rows of the cart, so the user must pay for what these rows contain now.
 */
export async function recheckCartItems(lines: TerminalCartItem[], merchantId: Id): Promise<ApiResult<RecheckedItems>> {
  const isFromCart = lines.some(({ cartItemId }) => cartItemId !== undefined);
  const [goods, cart] = await Promise.all([
    loadMallGoods(),
    isFromCart ? getMerchantMallCart(merchantId) : { success: true, data: [] },
  ]);
  const missing = [goods, cart].find(({ success, data }) => !success || !Array.isArray(data));
  if (missing) return { ...missing, success: false, data: undefined };

  const rows = readRows<MallCartRow>(cart.data).map(readCartRow);
  const review: RecheckedItems = { lines: [], changes: [], problems: [], namesWithoutStock: [] };
  for (const line of lines) {
    const row = line.cartItemId === undefined ? line : rows.find(({ cartItemId }) => cartItemId === line.cartItemId);
    if (!row) {
      review.changes.push(`「${line.name}」已不在购物车中`);
      continue;
    }
    const offer = findOffer(readRows(goods.data), line);
    const price = readNumber(offer?.price);
    const stock = offer ? readStock(offer) : null;
    const { quantity } = row;
    if (!offer) review.problems.push(`「${line.name}」已下架`);
    else if (price === null) review.problems.push(`「${line.name}」暂无价格，不能购买`);
    else if (stock === 0) review.namesWithoutStock.push(line.name);
    else if (stock !== null && stock < quantity) review.problems.push(`「${line.name}」库存不足，仅剩 ${stock} 件`);
    if (quantity !== line.quantity) review.changes.push(`「${line.name}」的数量已变为 ${quantity}`);
    if (price !== null && price !== line.price) review.changes.push(`「${line.name}」的价格已变为 ¥${price}`);
    review.lines.push({ ...line, quantity, price: price ?? line.price });
  }
  return { success: true, data: review };
}

/** Finds the product or the variant that a cart item stands for. */
function findOffer(goods: MallGoods[], { productId, skuId }: TerminalCartItem) {
  const article = goods.find(({ id }) => String(id) === productId);
  return skuId === undefined ? article : readRows(article?.skus).find((sku) => readSkuId(sku) === skuId);
}
