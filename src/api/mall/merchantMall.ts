import type { PagedList } from '../core/ApiResult';
import type { Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import { callAsMerchant, callAsVisitor, emptyPage } from './mallCall';

/** A product in the mall where merchants buy their payment terminals. All prices are in yuan. */
export interface MallGoods {
  id: Id;
  name?: string;
  /** A URL, a list of URLs, or an object with a `url`. */
  image_url?: unknown;
  price?: Numeric;
  description?: string;
  stock?: Numeric | null;
  /** 1 if the product is new. In the same way, `is_recommend` is 1 if it is recommended. */
  is_new?: Numeric;
  is_recommend?: Numeric;
  skus?: TerminalSku[];
}

export interface TerminalSku {
  id?: Id;
  sku_id?: Id;
  price: Numeric;
  stock?: Numeric | null;
  spec?: { name: string; value: string }[];
}

export interface MallCartRow {
  id: Id;
  goods_id: Id;
  name?: string;
  image_url?: unknown;
  price?: Numeric;
  quantity?: Numeric;
  sku_id?: Numeric | null;
  spec_label?: string;
  specLabel?: string;
  spec_desc?: string;
  /** The description of the variant, or the list of its properties. */
  spec?: string | TerminalSku['spec'];
}

export interface MallOrderDraft {
  merchant_id: Id;
  receiver_name: string;
  receiver_phone: string;
  receiver_address: string;
  order_no: string;
  /** The cart items that the merchant orders. Alternatively, set `items`. */
  cart_item_ids?: number[];
  /** Products that are ordered directly, without the cart. */
  items?: { goods_id: number; quantity: number; sku_id?: number }[];
  payment_method: string;
  lianlian_txn_seqno?: string;
  lianlian_platform_txno?: string;
  payer_user_uuid?: Id;
  payment_snapshot?: object;
}

/** The server uses both camel case and snake case for the fields. Use `readTerminalOrder` to convert an order. */
export type TerminalOrder = Record<string, unknown>;

interface OrdersQuery {
  merchant_id: Id;
  status?: 'pending' | 'paid' | 'shipped' | 'completed' | 'cancelled';
  page?: number;
  pageSize?: number;
}

const MALL = '/product/merchant-mall';

export const getMerchantMallCategories = () =>
  callAsVisitor<{ id: Id; name: string }[]>(`${MALL}/categories`, {
    method: 'GET',
    failureMessage: '获取失败',
    fallbackData: [],
  });

export const getMerchantMallGoods = (query?: { page?: number; pageSize?: number; category_id?: Id }) =>
  callAsVisitor<PagedList<MallGoods>>(`${MALL}/goods`, {
    method: 'GET',
    params: query,
    failureMessage: '获取失败',
    fallbackData: emptyPage(),
  });

export const getMerchantMallGoodsDetail = (id: Id) =>
  callAsVisitor<(MallGoods & { detail_content?: string }) | null>(`${MALL}/goods/${pathSegment(id)}`, {
    method: 'GET',
    failureMessage: '获取失败',
    fallbackData: null,
  });

export const getMerchantMallCart = (merchant_id: Id) =>
  callAsMerchant<MallCartRow[]>(`${MALL}/cart`, {
    method: 'GET',
    params: { merchant_id },
    failureMessage: '获取失败',
    fallbackData: [],
  });

export const addMerchantMallCart = (merchant_id: Id, goods_id: Id, quantity = 1, sku_id?: Id, specLabel?: string) =>
  callAsMerchant(`${MALL}/cart`, {
    method: 'POST',
    data: { merchant_id, goods_id, quantity, sku_id, spec_label: specLabel || undefined },
    failureMessage: '加入购物车失败',
  });

export const updateMerchantMallCartItem = (id: Id, merchant_id: Id, quantity: number) =>
  callAsMerchant(`${MALL}/cart/${pathSegment(id)}`, {
    method: 'PUT',
    data: { merchant_id, quantity },
    failureMessage: '更新失败',
  });

export const removeMerchantMallCartItem = (id: Id, merchant_id: Id) =>
  callAsMerchant(`${MALL}/cart/${pathSegment(id)}`, {
    method: 'DELETE',
    params: { merchant_id },
    failureMessage: '删除失败',
  });

export const createMerchantMallOrder = (order: MallOrderDraft) =>
  callAsMerchant(`${MALL}/order`, { method: 'POST', data: order, failureMessage: '下单失败' });

export const getMerchantMallOrders = (query: OrdersQuery) =>
  callAsMerchant<PagedList<TerminalOrder>>(`${MALL}/orders`, {
    method: 'GET',
    params: query,
    failureMessage: '获取失败',
    fallbackData: emptyPage(),
  });

export const getMerchantMallOrderDetail = (id: Id, merchant_id: Id) =>
  callAsMerchant<TerminalOrder | null>(`${MALL}/orders/${pathSegment(id)}`, {
    method: 'GET',
    params: { merchant_id },
    failureMessage: '获取失败',
    fallbackData: null,
  });

export const confirmMerchantMallOrderReceipt = (id: Id, merchant_id: Id) =>
  callAsMerchant(`${MALL}/orders/${pathSegment(id)}/confirm-receipt`, {
    method: 'POST',
    params: { merchant_id },
    data: {},
    failureMessage: '操作失败',
  });

/** Not used so far. The server supports refunds, but no screen offers them yet. */
export const requestMerchantMallOrderRefund = (id: Id, refund: { merchant_id: Id; reason?: string }) =>
  callAsMerchant(`${MALL}/orders/${pathSegment(id)}/refund/request`, {
    method: 'POST',
    data: { merchant_id: refund.merchant_id, reason: refund.reason || undefined },
    failureMessage: '申请失败',
  });
