/*
 * Keeps the goods, carts and orders of the merchant mall in memory and turns them into the shapes
 * that the app's API expects. An order starts from cart rows or from a direct list of items, is
 * checked against the current offers, lowers their stock and lands at the front of the order list.
 * Cart rows and order lines refer to the product objects themselves, so stock changes show up
 * everywhere at once. Payment times come from the payment provider, which is looked up by order
 * number.
 */
import type { MallCartRow, MallGoods, MallOrderDraft } from '../../src/api/mall/merchantMall';
import { toCents } from '../../src/services/formats/money';
import type { LocalServer, RoutedRequest } from '../core/LocalServer';
import { createManyProducts, createProducts, MALL_CATEGORIES, type MallProduct } from './goods';
import { PaymentProvider } from './PaymentProvider';

export interface OrderLine {
  product: MallProduct;
  /** Only set if the product has variants. */
  skuId?: number;
  /**
   * Price of one piece, copied when the order is placed, so that the total stays the same if the
   * product's price changes later.
   */
  price: number;
  quantity: number;
}

export interface MallOrder {
  id: number;
  merchantId: string;
  orderNo: string;
  /** The payment's number at the provider. Defaults to `orderNo`. */
  paymentSerial?: string;
  /** Usually "pending", "paid", "shipped", "completed" or "cancelled". Other values or none are possible, too. */
  status?: string;
  method: string;
  lines: OrderLine[];
  receiver: Pick<MallOrderDraft, 'receiver_name' | 'receiver_phone' | 'receiver_address'>;
  providerNo?: string;
  createdAt: Date;
  paidAt?: Date;
  shippedAt?: Date;
}

interface CartRow {
  id: number;
  product: MallProduct;
  skuId?: number;
  specLabel?: string;
  quantity: number;
}

export type OrderDraft = Omit<MallOrderDraft, 'merchant_id'>;

/** The mall in which merchants buy equipment for their counter (物料商城). Carts and orders are stored by merchant id. */
export class TerminalMall {
  readonly categories = MALL_CATEGORIES;
  /** Sorted by date, newest first. */
  readonly orders: MallOrder[] = [];
  readonly products = createProducts();
  private readonly carts = new Map<string, CartRow[]>();
  /**
   * Cart rows and orders share this counter, so their ids never collide. The first id handed out
   * is 60001.
   */
  private lastId = 60_000;
  private readonly provider: PaymentProvider;

  constructor(private readonly server: LocalServer) {
    this.provider = server.getState(PaymentProvider);
  }

  nextId = () => (this.lastId += 1);

  listGoods = (origin: string, category?: string): MallGoods[] =>
    this.products.filter((product) => !category || String(product.category) === category).map(toMallGoods(origin));

  /**
   * Compares as text, because ids arrive as numbers in some requests and as text in others, such
   * as those from a URL.
   */
  findProduct = (id: unknown) => this.products.find((product) => String(product.id) === String(id));

  addManyProducts(): void {
    // The first id of the batch (8101) shows whether it was added before, so a second call changes
    // nothing.
    if (!this.findProduct(createManyProducts()[0]!.id)) this.products.push(...createManyProducts());
  }

  cartOf(merchantId: string): CartRow[] {
    const cart = this.carts.get(merchantId) ?? [];
    // Stores a new cart at once. Callers change the returned array in place, and without this line
    // the first row pushed into it would be lost.
    this.carts.set(merchantId, cart);
    return cart;
  }

  /** Adds a product to the cart, or increases its quantity. Returns an error message, or undefined if it worked. */
  addToCart(merchantId: string, wanted: Omit<CartRow, 'id' | 'product'> & { goodsId: unknown }): string | undefined {
    const { goodsId, skuId, specLabel, quantity } = wanted;
    const product = this.findProduct(goodsId);
    // Written as a negation so that a missing quantity or NaN is refused too, not just 0 and
    // negative numbers.
    if (!product || !(quantity > 0)) return '商品已下架';
    const cart = this.cartOf(merchantId);
    // Two variants of one product get separate rows. Comparing product objects works because
    // `findProduct` returns the same object each time.
    const sameRow = cart.find((row) => row.product === product && row.skuId === skuId);
    if (sameRow) sameRow.quantity += quantity;
    else cart.push({ id: this.nextId(), product, skuId, specLabel, quantity });
    return undefined;
  }

  /**
   * Creates a paid order and lowers the stock. Products that were ordered from the cart are removed from it. Returns an
   * error message if the order fails.
   */
  placeOrder(merchantId: string, order: OrderDraft): MallOrder | string {
    const mallNumbersOrders = this.server.behaviour.mallOrderNumbersFrom === 'the mall';
    // Order numbers from the app must be unique. The check is skipped if the mall makes up its own
    // numbers, since the app's number isn't stored as `orderNo` then.
    if (!mallNumbersOrders && this.orders.some(({ orderNo }) => orderNo === order.order_no)) return '订单号已存在';
    const cart = this.cartOf(merchantId);
    const rows = cart.filter(({ id }) => order.cart_item_ids?.includes(id));
    // Fewer rows than ids means that a row has gone since the app loaded the cart. An id that is
    // listed twice is refused as well, because it matches just one row.
    if (rows.length < (order.cart_item_ids?.length ?? 0)) return '购物车商品已变化';
    const wanted = rows.length
      ? rows.map(({ product, skuId, quantity }) => ({ product, skuId, quantity }))
      : (order.items ?? []).map(({ goods_id, sku_id, quantity }) => ({
          product: this.findProduct(goods_id),
          skuId: sku_id,
          quantity,
        }));
    const lines: OrderLine[] = [];
    // This loop only checks and collects. Stock and cart are changed after all lines have passed,
    // so a refused order leaves both untouched.
    for (const { product, skuId, quantity } of wanted) {
      const offer = product && findOffer(product, skuId);
      if (!offer) return '商品已下架';
      // Only a stock of 0 or more is a limit: with 24 pieces left, 24 can be ordered but 25 can't.
      // Undefined and negative stock let any quantity through.
      if (offer.stock !== undefined && offer.stock >= 0 && offer.stock < quantity) return '库存不足';
      lines.push({ product, skuId, quantity, price: Number(offer.price) });
    }
    if (lines.length === 0) return '订单没有商品';
    for (const { product, skuId, quantity } of lines) {
      const offer = findOffer(product, skuId)!;
      if (offer.stock !== undefined && offer.stock >= 0) offer.stock -= quantity;
    }
    // Puts a new array into the map, so an array obtained from `cartOf` earlier is out of date
    // after this. A direct purchase has no `rows` and keeps the whole cart.
    this.carts.set(
      merchantId,
      cart.filter((row) => !rows.includes(row)),
    );
    const { receiver_name, receiver_phone, receiver_address } = order;
    // Takes the times from the payment if the provider knows this order number. Without a payment,
    // or without its `paidAt`, the current time is used.
    const { openedAt = new Date(), paidAt = new Date() } = this.provider.findOrder(order.order_no) ?? {};
    return this.recordOrder({
      merchantId,
      orderNo: mallNumbersOrders ? `M${Date.now()}${this.orders.length}` : order.order_no,
      paymentSerial: order.lianlian_txn_seqno ?? order.order_no,
      status: 'paid',
      method: order.payment_method,
      lines,
      receiver: { receiver_name, receiver_phone, receiver_address },
      providerNo: order.lianlian_platform_txno,
      createdAt: openedAt,
      paidAt,
    });
  }

  recordOrder(order: Omit<MallOrder, 'id'>): MallOrder {
    const recorded = { ...order, id: this.nextId() };
    // Adding at the front keeps the list sorted only if orders are recorded from oldest to newest.
    this.orders.unshift(recorded);
    return recorded;
  }
}

export const getOrigin = ({ headers }: Pick<RoutedRequest, 'headers'>) => `http://${headers.host}`;

/** Returns the price and stock of this variant, or of the product if it has no variants. */
const findOffer = (product: MallProduct, skuId?: number): { price?: unknown; stock?: number } | undefined =>
  product.skus
    ? (product.skus.find((sku) => String(sku.id ?? sku.sku_id) === String(skuId)) as { price: unknown; stock: number })
    : product;

/**
 * Adds up whole cents to avoid rounding errors of decimal fractions: 2 × 129, 3 × 39 and 1 × 19.9
 * give 39490 cents, so 394.9.
 */
export const getOrderTotal = (lines: OrderLine[]) =>
  lines.reduce((sum, { price, quantity }) => sum + toCents(price) * quantity, 0) / 100;

const toMallGoods =
  (origin: string) =>
  ({
    category: _category,
    picture,
    imageFormat,
    detail,
    ...product
  }: MallProduct): MallGoods & { detail_content?: string } => ({
    ...product,
    image_url: formatImage(origin + picture, imageFormat) ?? picture,
    ...(detail && { detail_content: detail.replaceAll('src="/', `src="${origin}/`) }),
  });

export const toGoodsDetail = (product: MallProduct, origin: string) => toMallGoods(origin)(product);

/**
 * Returns undefined for "path", which makes `toMallGoods` fall back to the bare path without the
 * origin. Products without a format get the plain address.
 */
function formatImage(url: string, form: MallProduct['imageFormat'] = 'address'): unknown {
  switch (form) {
    case 'address':
      return url;
    case 'json':
      // A text that holds a JSON array with three kinds of entries: a bare URL, an object with
      // `url` and one with `image`. The second one points to `back.svg` in the same folder.
      return JSON.stringify([url, { url: url.replace(/\w+\.svg$/, 'back.svg') }, { image: url }]);
    case 'list':
      return [{ url }];
    case 'record':
      return { url };
    case 'path':
      return undefined;
  }
}

/**
 * The price is looked up anew for each reply, so the cart shows the current price, unlike an order
 * line.
 */
export const toCartRow =
  (origin: string) =>
  ({ id, product, skuId, specLabel, quantity }: CartRow): MallCartRow => ({
    // The server sends ids in the cart as text.
    id: String(id),
    goods_id: product.id,
    name: product.name,
    image_url: toMallGoods(origin)(product).image_url,
    price: findOffer(product, skuId)?.price as string,
    quantity,
    sku_id: skuId,
    spec_label: specLabel,
  });
