import type { ApiResult } from '../../api/core/ApiResult';
import { readNumber, readRows, readText, type Id, type Numeric } from '../../api/core/fields';
import { getMerchantMallGoods, type MallCartRow, type MallGoods, type TerminalSku } from '../../api/mall/merchantMall';
import { loadAllPages } from '../loadAllPages';
import { parseImageUrl } from './mallImages';

/** An article of the mall in which merchants buy what stands on their counter. */
export interface TerminalProduct {
  id: string;
  name: string;
  image?: string;
  /** As it came, with all its pictures. */
  image_url?: unknown;
  price: number;
  description?: string;
  /** Null where the mall doesn't count it. */
  stock: number | null;
  /** The number 1 marks new and recommended ones. */
  is_new?: Numeric;
  is_recommend?: Numeric;
  skus: TerminalSku[];
}

/** So many of one article, in the cart or on the way to the checkout. */
export interface TerminalCartItem {
  id: string;
  /** Of the row in the mall's own cart. */
  cartItemId?: number;
  productId: string;
  name: string;
  image?: string;
  price: number;
  quantity: number;
  skuId?: Id;
  specLabel?: string;
}

/** How many there are; null where nobody counts them, which the mall also writes as -1. */
export function stockOf({ stock }: { stock?: Numeric | null }): number | null {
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
    stock: stockOf({ stock }),
    is_new: marks.is_new,
    is_recommend: marks.is_recommend,
    skus: readRows(skus),
  }) satisfies TerminalProduct;

/** A whole number, also one that was sent as text. "12abc" is none: it would be another article. */
export function wholeNumber(value: unknown): number | undefined {
  const text = readText(value);
  return /^\d+$/.test(text) && Number.isSafeInteger(Number(text)) ? Number(text) : undefined;
}

/** "颜色:深棕 / 网络:4G" */
export const specLabel = (sku?: Partial<TerminalSku>): string | undefined =>
  readRows(sku?.spec)
    .map(({ name, value }) => `${name}:${value}`)
    .join(' / ') || undefined;

/** Undefined where there is none, which the mall also writes as 0 or "". */
export function skuIdOf(sku?: Pick<TerminalSku, 'id' | 'sku_id'>): Id | undefined {
  const id = [sku?.id, sku?.sku_id].find((each) => !['', '0'].includes(readText(each)));
  return wholeNumber(id) ?? id;
}

/** What is bought when people choose this article, or this variant of it. */
export const lineOf = (product: TerminalProduct, sku?: TerminalSku, quantity = 1): TerminalCartItem => ({
  id: product.id,
  productId: product.id,
  name: product.name,
  image: product.image,
  price: sku ? (readNumber(sku.price) ?? 0) : product.price,
  quantity,
  specLabel: specLabel(sku),
  skuId: skuIdOf(sku),
});

/** A row of the mall's cart. */
export const cartLineOf = (row: MallCartRow): TerminalCartItem => ({
  id: String(row.id),
  cartItemId: wholeNumber(row.id),
  productId: String(row.goods_id),
  name: readText(row.name),
  image: typeof row.image_url === 'string' ? row.image_url || undefined : parseImageUrl(row.image_url),
  price: readNumber(row.price) ?? 0,
  quantity: readNumber(row.quantity) ?? 1,
  skuId: skuIdOf({ id: row.sku_id ?? undefined }),
  specLabel: [row.spec_label, row.specLabel, row.spec_desc, row.spec]
    .map((spec) => (typeof spec === 'string' ? spec : specLabel({ spec })))
    .find(Boolean),
});

type Chosen = Pick<TerminalCartItem, 'productId' | 'skuId' | 'specLabel'>;

/** The number of a variant tells which it is: the mall may call it otherwise than the app. */
export const isSameGoods = (one: Chosen, other: Chosen): boolean =>
  one.productId === other.productId &&
  one.skuId === other.skuId &&
  (one.skuId !== undefined || (one.specLabel ?? '') === (other.specLabel ?? ''));

/** In yuan, as the sum comes out: whoever shows or sends it rounds it to the cent. */
export const totalOf = (lines: TerminalCartItem[]): number =>
  lines.reduce((sum, { price, quantity }) => sum + price * quantity, 0);

export const piecesIn = (lines: TerminalCartItem[]): number => lines.reduce((sum, { quantity }) => sum + quantity, 0);

const MOST_PAGES = 30;

/** The whole assortment, or that of a category: people search through all of it. */
export async function loadMallGoods(category_id?: Id): Promise<ApiResult<MallGoods[]>> {
  const { rows, failure } = await loadAllPages(
    ({ page, page_size }) => getMerchantMallGoods({ page, pageSize: page_size, category_id }),
    { mostPages: MOST_PAGES, pageSize: 100 },
  );
  if (failure) return { ...failure, data: undefined };
  // Pages shift while goods are put up.
  return { success: true, data: [...new Map(rows.map((row) => [String(row.id), row])).values()] };
}
