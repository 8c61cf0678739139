import type { PagedList } from '../core/ApiResult';
import type { Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import { callAsMerchant, callAsVisitor, emptyPage } from './mallCall';

/** An article of the mall in which merchants buy their terminals. Prices in yuan. */
export interface MallGoods {
  id: Id;
  name?: string;
  /** An address, a list of them or a record with `url`. */
  image_url?: unknown;
  price?: Numeric;
  description?: string;
  stock?: Numeric | null;
  /** 1 for new and for recommended articles. */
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
  /** Its words, or the variant's own list. */
  spec?: string | TerminalSku['spec'];
}

export interface MallOrderDraft {
  merchant_id: Id;
  receiver_name: string;
  receiver_phone: string;
  receiver_address: string;
  order_no: string;
  /** Rows of the cart, or… */
  cart_item_ids?: number[];
  /** …articles that never were in it. */
  items?: { goods_id: number; quantity: number; sku_id?: number }[];
  payment_method: string;
  lianlian_txn_seqno?: string;
  lianlian_platform_txno?: string;
  payer_user_uuid?: Id;
  payment_snapshot?: object;
}

/** An order's fields come under camel-case and snake-case names, so readers convert it. */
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

/** Has no caller so far: the platform takes it, and no screen offers it yet. */
export const requestMerchantMallOrderRefund = (id: Id, refund: { merchant_id: Id; reason?: string }) =>
  callAsMerchant(`${MALL}/orders/${pathSegment(id)}/refund/request`, {
    method: 'POST',
    data: { merchant_id: refund.merchant_id, reason: refund.reason || undefined },
    failureMessage: '申请失败',
  });
