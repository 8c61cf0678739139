import { toCents } from '../../services/formats/money';
import type { StorefrontProduct, StorefrontSpec } from './products';

export interface StorefrontCartLine {
  productId: string;
  product: StorefrontProduct;
  quantity: number;
  selectedSpec?: string;
  /** Yuan, for one. */
  selectedPrice: number;
}

/** A spec without a price of its own costs what the product does. */
export const priceOf = (product: StorefrontProduct, spec?: StorefrontSpec): number => spec?.price || product.price;

/** One more of it. */
export function addToCart(
  cart: StorefrontCartLine[],
  product: StorefrontProduct,
  spec?: StorefrontSpec,
): StorefrontCartLine[] {
  const isSame = (line: StorefrontCartLine) => line.productId === product.id && line.selectedSpec === spec?.name;
  if (cart.some(isSame)) return cart.map((line) => (isSame(line) ? { ...line, quantity: line.quantity + 1 } : line));
  const selectedPrice = priceOf(product, spec);
  return [...cart, { productId: product.id, product, quantity: 1, selectedSpec: spec?.name, selectedPrice }];
}

export const countOf = (cart: StorefrontCartLine[]): number => cart.reduce((sum, { quantity }) => sum + quantity, 0);

/** In yuan. */
export const totalOf = (cart: StorefrontCartLine[]): number =>
  cart.reduce((cents, { selectedPrice, quantity }) => cents + toCents(selectedPrice) * quantity, 0) / 100;
