import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText, type Id, type Numeric } from '../../api/core/fields';
import { getMerchantMallGoods, type MallCartRow, type MallGoods, type TerminalSku } from '../../api/mall/merchantMall';
import { loadAllPages } from '../loadAllPages';
import { parseImageUrl } from './mallImages';

/** A product of the mall where merchants buy equipment for their shop counter, such as payment code stands. */
export interface TerminalProduct {
  id: string;
  name: string;
  image?: string;
  /** The field as the server sent it, which may contain several images. */
  image_url?: unknown;
  price: number;
  description?: string;
  /** Null if the mall says that it doesn't track the stock. For some of these products, it sends 0 instead. */
  stock: number | null;
  /** Products with the value 1 get a label "new" or "recommended". */
  is_new?: Numeric;
  is_recommend?: Numeric;
  skus: TerminalSku[];
}

/** A product with its quantity, in the cart or in the checkout. */
export interface TerminalCartItem {
  id: string;
  /** Id of the row in the server's cart. */
  cartItemId?: number;
  productId: string;
  name: string;
  image?: string;
  price: number;
  quantity: number;
  skuId?: Id;
  specLabel?: string;
}

/** Returns the number in stock, or null if the mall sends null or -1 because it doesn't track the stock. */
export function readStock({ stock }: { stock?: Numeric | null }): number | null {
  const count = readNumber(stock);
  return count === null || count < 0 ? null : count;
}

export const readProduct = ({ id, name, image_url, price, description, stock, skus, ...marks }: MallGoods) =>
  ({
    id: String(id),
    name: readText(name),
    image: parseImageUrl(image_url),
    image_url,
    price: readNumber(price) ?? 0,
    description: readText(description) || undefined,
    stock: readStock({ stock }),
    is_new: marks.is_new,
    is_recommend: marks.is_recommend,
    skus: readRows(skus),
  }) satisfies TerminalProduct;

/** Returns undefined for anything but a whole number. "12abc" must not become 12: that would be another product. */
export function parseWholeNumber(value: unknown): number | undefined {
  const text = readText(value);
  return /^\d+$/.test(text) && Number.isSafeInteger(Number(text)) ? Number(text) : undefined;
}

/** Returns the variant as text, such as "颜色:深棕 / 网络:4G" (colour: dark brown / network: 4G). */
export const formatSpec = (sku?: Partial<TerminalSku>): string | undefined =>
  readRows(sku?.spec)
    .map(({ name, value }) => `${name}:${value}`)
    .join(' / ') || undefined;

/**
 * Returns the id of a product variant, or undefined for a product without variants. The mall then sends no id, 0 or "".
 */
export function readSkuId(sku?: Pick<TerminalSku, 'id' | 'sku_id'>): Id | undefined {
  const id = [sku?.id, sku?.sku_id].find((each) => !['', '0'].includes(readText(each)));
  return parseWholeNumber(id) ?? id;
}

export const createCartItem = (product: TerminalProduct, sku?: TerminalSku, quantity = 1): TerminalCartItem => ({
  id: product.id,
  productId: product.id,
  name: product.name,
  image: product.image,
  price: sku ? (readNumber(sku.price) ?? 0) : product.price,
  quantity,
  specLabel: formatSpec(sku),
  skuId: readSkuId(sku),
});

export const readCartRow = (row: MallCartRow): TerminalCartItem => ({
  id: String(row.id),
  cartItemId: parseWholeNumber(row.id),
  productId: String(row.goods_id),
  name: readText(row.name),
  image: typeof row.image_url === 'string' ? row.image_url || undefined : parseImageUrl(row.image_url),
  price: readNumber(row.price) ?? 0,
  quantity: readNumber(row.quantity) ?? 1,
  skuId: readSkuId({ id: row.sku_id ?? undefined }),
  specLabel: [row.spec_label, row.specLabel, row.spec_desc, row.spec]
    .map((spec) => (typeof spec === 'string' ? spec : formatSpec({ spec })))
    .find(Boolean),
});

type GoodsChoice = Pick<TerminalCartItem, 'productId' | 'skuId' | 'specLabel'>;

/** Compares variants by id, if they have one: the mall and the app may name the same variant differently. */
export const isSameGoods = (one: GoodsChoice, other: GoodsChoice): boolean =>
  one.productId === other.productId &&
  one.skuId === other.skuId &&
  (one.skuId !== undefined || (one.specLabel ?? '') === (other.specLabel ?? ''));

/** In yuan, not rounded: round the total before you show or send it. */
export const getTotalPrice = (lines: TerminalCartItem[]): number =>
  lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0);

export const countPieces = (lines: TerminalCartItem[]): number =>
  lines.reduce((sum, { quantity }) => sum + quantity, 0);

const MAX_PAGES = 30;

/** Loads all products, or all of a category: the search on the phone needs every product. */
export async function loadMallGoods(category_id?: Id): Promise<ApiResult<MallGoods[]>> {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size }) => getMerchantMallGoods({ page, pageSize: page_size, category_id }),
    { maxPages: MAX_PAGES, pageSize: 100 },
  );
  if (failure) return { ...failure, data: undefined };
  // Remove duplicates: products move to the next page when new ones are added during loading.
  return { success: true, data: [...new Map(rows.map((row) => [String(row.id), row])).values()] };
}
