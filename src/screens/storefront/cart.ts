import { toCents } from '../../services/formats/money';
import type { StorefrontProduct, StorefrontSpec } from './products';

export interface StorefrontCartLine {
  productId: string;
  product: StorefrontProduct;
  quantity: number;
  selectedSpec?: string;
  /** Price of one item in yuan. */
  selectedPrice: number;
}

/** Returns the price of the variant. A variant without a price of its own costs as much as the product. */
export const getPrice = (product: StorefrontProduct, spec?: StorefrontSpec): number => spec?.price || product.price;

/** Returns the cart with one more item of this product. */
export function addToCart(
  cart: StorefrontCartLine[],
  product: StorefrontProduct,
  spec?: StorefrontSpec,
): StorefrontCartLine[] {
  const isSameLine = (line: StorefrontCartLine) => line.productId === product.id && line.selectedSpec === spec?.name;
  if (cart.some(isSameLine))
    return cart.map((line) => (isSameLine(line) ? { ...line, quantity: line.quantity + 1 } : line));
  const selectedPrice = getPrice(product, spec);
  return [...cart, { productId: product.id, product, quantity: 1, selectedSpec: spec?.name, selectedPrice }];
}

export const getItemCount = (cart: StorefrontCartLine[]): number =>
  cart.reduce((sum, { quantity }) => sum + quantity, 0);

/** Returns the total in yuan. The sum is calculated in cents, to avoid rounding errors. */
export const getCartTotal = (cart: StorefrontCartLine[]): number =>
  cart.reduce((cents, { selectedPrice, quantity }) => cents + toCents(selectedPrice) * quantity, 0) / 100;
