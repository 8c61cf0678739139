/*
 * Turns product rows from the server into the shape that the shop's page uses, and supplies
 * samples in the same shape. The mapping tries several field names for most values and fills gaps
 * with defaults, so the page doesn't have to deal with missing fields.
 */
import { readNumber, readRows, readText, readTexts } from '../../api/core/fields';
import type { ShopGoods } from '../../api/mall/shopGoods';
import { getPlaceholderImageUrl } from '../../services/shops/placeholderImages';

export interface StorefrontSpec {
  name: string;
  /**
   * A price of 0 counts as no price of its own: getPrice then uses the product's price.
   */
  price: number;
}

/** A product as the shop's page shows it. Prices are in yuan. */
export interface StorefrontProduct {
  id: string;
  name: string;
  price: number;
  originPrice?: number;
  image: string;
  sold: number;
  /**
   * Without a value from the server, this is the price without its decimals: 24.9 yuan gives 24.
   */
  points: number;
  specs?: StorefrontSpec[];
}

export function mapGoodsItemToProduct(item: ShopGoods): StorefrontProduct {
  const price = readNumber(item.price) ?? 0;
  // The order is the priority: the first text that isn't empty becomes the image, and the images
  // list goes before the single fields.
  const images = [...readTexts(item.images), item.image_url, item.cover_image, item.image];
  const specs = readRows(item.specs).map((spec) => ({
    name: readText(spec.name ?? spec.spec_name),
    price: readNumber(spec.price) ?? 0,
  }));
  return {
    id: readText(item.id ?? item.goods_id),
    name: readText(item.goods_name ?? item.name),
    price,
    originPrice: readNumber(item.original_price) ?? undefined,
    image: images.map(readText).find(Boolean) ?? '',
    sold: readNumber(item.sales ?? item.sold) ?? 0,
    points: readNumber(item.points) ?? Math.trunc(price),
    specs: specs.length > 0 ? specs : undefined,
  };
}

const createSample = (
  picture: number,
  id: string,
  name: string,
  price: number,
  originPrice: number,
  sold: number,
  specs?: StorefrontSpec[],
): StorefrontProduct => ({
  id,
  name,
  price,
  originPrice,
  image: getPlaceholderImageUrl(picture),
  sold,
  points: Math.trunc(price),
  specs,
});

const strawberries = createSample(11, 'p1', '新鲜草莓 500g 当季水果', 24.9, 34.9, 512);
/**
 * The first variant costs the same as the product, so the price in the row matches the one the
 * sheet opens with.
 */
const beef = createSample(12, 'p2', '精装牛肉片 300g 新鲜配送', 45.9, 65.9, 189, [
  { name: '300g', price: 45.9 },
  { name: '500g', price: 72.9 },
  { name: '1kg', price: 138.9 },
]);
const vegetables = createSample(15, 'p5', '有机蔬菜礼盒装 新鲜配送', 68, 88, 234);

/** Sample products for shops that have none yet, by the id of the menu's entry. */
export const SAMPLE_GOODS: Record<string, StorefrontProduct[]> = {
  recommend: [strawberries, beef],
  fruit: [strawberries, vegetables],
  meat: [beef],
  frozen: [createSample(13, 'p3', '速冻水饺 500g 家庭装', 18.9, 28.9, 756)],
  daily: [createSample(14, 'p4', '家庭装洗衣液 3kg 大容量', 39.9, 59.9, 678)],
  vegetable: [vegetables],
  drink: [createSample(16, 'p6', '进口牛奶 1L×6 整箱装', 89.9, 119.9, 445)],
};
