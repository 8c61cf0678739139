import type { MallCartRow, MallGoods, MallOrderDraft } from '../../src/api/mall/merchantMall';
import { toCents } from '../../src/services/formats/money';
import type { Call, Platform } from '../core/Platform';
import { articles, CATEGORIES, manyMore, type Article } from './goods';
import { PaymentProvider } from './PaymentProvider';

export interface Bought {
  article: Article;
  /** Of the variant, where there are several. */
  skuId?: number;
  price: number;
  quantity: number;
}

export interface MallOrder {
  id: number;
  merchantId: string;
  orderNo: string;
  /** Of the payment in Alipay. */
  serial?: string;
  /** Usually "pending", "paid", "shipped", "completed" or "cancelled". */
  status?: string;
  method: string;
  lines: Bought[];
  receiver: Pick<MallOrderDraft, 'receiver_name' | 'receiver_phone' | 'receiver_address'>;
  providerNo?: string;
  createdAt: Date;
  paidAt?: Date;
  shippedAt?: Date;
}

interface CartRow {
  id: number;
  article: Article;
  skuId?: number;
  specLabel?: string;
  quantity: number;
}

export type Order = Omit<MallOrderDraft, 'merchant_id'>;

/** Where merchants buy the things for their counter. What belongs to one is kept under the merchant's id. */
export class TerminalMall {
  readonly categories = CATEGORIES;
  /** The newest first. */
  readonly orders: MallOrder[] = [];
  readonly articles = articles();
  private readonly carts = new Map<string, CartRow[]>();
  private lastId = 60_000;
  private readonly provider: PaymentProvider;

  constructor(private readonly platform: Platform) {
    this.provider = platform.of(PaymentProvider);
  }

  nextId = () => (this.lastId += 1);

  listed = (origin: string, category?: string): MallGoods[] =>
    this.articles.filter((article) => !category || String(article.category) === category).map(shownAt(origin));

  article = (id: unknown) => this.articles.find((article) => String(article.id) === String(id));

  stockUp(): void {
    if (!this.article(manyMore()[0]!.id)) this.articles.push(...manyMore());
  }

  cartOf(merchantId: string): CartRow[] {
    const known = this.carts.get(merchantId) ?? [];
    this.carts.set(merchantId, known);
    return known;
  }

  /** Equal ones merge. Tells why it can't be. */
  put(merchantId: string, wanted: Omit<CartRow, 'id' | 'article'> & { goodsId: unknown }): string | undefined {
    const { goodsId, skuId, specLabel, quantity } = wanted;
    const article = this.article(goodsId);
    if (!article || !(quantity > 0)) return '商品已下架';
    const cart = this.cartOf(merchantId);
    const same = cart.find((row) => row.article === article && row.skuId === skuId);
    if (same) same.quantity += quantity;
    else cart.push({ id: this.nextId(), article, skuId, specLabel, quantity });
    return undefined;
  }

  /** Takes the named rows out of the cart and lowers the stock. Tells why it can't be. */
  order(merchantId: string, order: Order): MallOrder | string {
    const numbersItself = this.platform.habits.mallNumbers === 'the mall';
    if (!numbersItself && this.orders.some(({ orderNo }) => orderNo === order.order_no)) return '订单号已存在';
    const cart = this.cartOf(merchantId);
    const rows = cart.filter(({ id }) => order.cart_item_ids?.includes(id));
    if (rows.length < (order.cart_item_ids?.length ?? 0)) return '购物车商品已变化';
    const wanted = rows.length
      ? rows.map(({ article, skuId, quantity }) => ({ article, skuId, quantity }))
      : (order.items ?? []).map(({ goods_id, sku_id, quantity }) => ({
          article: this.article(goods_id),
          skuId: sku_id,
          quantity,
        }));
    const lines: Bought[] = [];
    for (const { article, skuId, quantity } of wanted) {
      const offer = article && offerOf(article, skuId);
      if (!offer) return '商品已下架';
      if (offer.stock !== undefined && offer.stock >= 0 && offer.stock < quantity) return '库存不足';
      lines.push({ article, skuId, quantity, price: Number(offer.price) });
    }
    if (lines.length === 0) return '订单没有商品';
    for (const { article, skuId, quantity } of lines) {
      const offer = offerOf(article, skuId)!;
      if (offer.stock !== undefined && offer.stock >= 0) offer.stock -= quantity;
    }
    this.carts.set(
      merchantId,
      cart.filter((row) => !rows.includes(row)),
    );
    const { receiver_name, receiver_phone, receiver_address } = order;
    const { openedAt = new Date(), paidAt = new Date() } = this.provider.numbered(order.order_no) ?? {};
    return this.record({
      merchantId,
      orderNo: numbersItself ? `M${Date.now()}${this.orders.length}` : order.order_no,
      serial: order.lianlian_txn_seqno ?? order.order_no,
      status: 'paid',
      method: order.payment_method,
      lines,
      receiver: { receiver_name, receiver_phone, receiver_address },
      providerNo: order.lianlian_platform_txno,
      createdAt: openedAt,
      paidAt,
    });
  }

  record(order: Omit<MallOrder, 'id'>): MallOrder {
    const recorded = { ...order, id: this.nextId() };
    this.orders.unshift(recorded);
    return recorded;
  }
}

export const originOf = ({ headers }: Pick<Call, 'headers'>) => `http://${headers.host}`;

/** What is sold under this choice: the article itself, or one of its variants. */
const offerOf = (article: Article, skuId?: number): { price?: unknown; stock?: number } | undefined =>
  article.skus
    ? (article.skus.find((sku) => String(sku.id ?? sku.sku_id) === String(skuId)) as { price: unknown; stock: number })
    : article;

export const totalOf = (lines: Bought[]) =>
  lines.reduce((sum, { price, quantity }) => sum + toCents(price) * quantity, 0) / 100;

const shownAt =
  (origin: string) =>
  ({
    category: _category,
    picture,
    imageAs,
    detail,
    ...article
  }: Article): MallGoods & { detail_content?: string } => ({
    ...article,
    image_url: imageOf(origin + picture, imageAs) ?? picture,
    ...(detail && { detail_content: detail.replaceAll('src="/', `src="${origin}/`) }),
  });

export const detailOf = (article: Article, origin: string) => shownAt(origin)(article);

function imageOf(url: string, form: Article['imageAs'] = 'address'): unknown {
  switch (form) {
    case 'address':
      return url;
    case 'json':
      return JSON.stringify([url, { url: url.replace(/\w+\.svg$/, 'back.svg') }, { image: url }]);
    case 'list':
      return [{ url }];
    case 'record':
      return { url };
    case 'path':
      return undefined;
  }
}

export const cartRowOf =
  (origin: string) =>
  ({ id, article, skuId, specLabel, quantity }: CartRow): MallCartRow => ({
    // Ids and prices travel as text here.
    id: String(id),
    goods_id: article.id,
    name: article.name,
    image_url: shownAt(origin)(article).image_url,
    price: offerOf(article, skuId)?.price as string,
    quantity,
    sku_id: skuId,
    spec_label: specLabel,
  });
