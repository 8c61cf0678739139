import { readNumber, readText, readTexts } from '../../api/core/fields';
import type { MerchantGoods } from '../../api/mall/merchantGoods';
import { roundToCents } from '../../services/formats/money';
import type { ShopGoodsItem } from '../../services/navigation/routeRecords';

/** The review status of a product, as the server sends it. */
export const DRAFT = 0;
export const PENDING = 1;
export const APPROVED = 2;
export const REJECTED = 3;

/** Converts a fraction into percent, such as 0.07 into 7. Rounding removes floating-point errors. */
export function toPercent(profitRate: unknown): number | undefined {
  const rate = readNumber(profitRate);
  return rate === null ? undefined : roundToCents(rate * 100);
}

export const toGoodsItem = (goods: MerchantGoods): ShopGoodsItem => ({
  id: readText(goods.id),
  name: readText(goods.goods_name),
  image: readText(goods.cover_image) || undefined,
  images: readTexts(goods.images),
  price: readNumber(goods.price) ?? 0,
  originalPrice: readNumber(goods.original_price) ?? undefined,
  benefitPointsRatio: toPercent(goods.profit_rate),
  stock: readNumber(goods.stock_quantity) ?? 0,
  // The server doesn't tell merchants how many pieces were sold.
  sales: 0,
  category: readText(goods.category_name),
  categoryId: goods.category_id,
  customMenuId: goods.custom_menu_id,
  isOnShelf: readNumber(goods.shelf_status) === 1,
  status: readNumber(goods.status) ?? APPROVED,
  createdAt: readText(goods.created_at),
  description: readText(goods.description),
});

/** Returns how much a buyer may get back over time, in yuan: `percent` of the price, times five. */
export const estimateDividend = (percent: number, price: number): number => (percent / 100) * price * 5;
