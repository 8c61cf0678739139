import type { PagedList } from '../core/ApiResult';
import type { Flag, Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import { callAsMerchant, emptyPage } from './mallCall';

/** The data of a product that the merchant enters. All prices are in yuan. */
export interface MerchantGoodsDraft {
  merchant_id: Id;
  goods_name: string;
  category_id?: number;
  original_price: number;
  price: number;
  /** 0.05 means 5 %. */
  profit_rate: number;
  /** -1 means that the stock is unlimited. */
  stock_quantity: number;
  description?: string;
  /** The first image is the cover. */
  images?: string[];
  spec?: string;
  unit?: string;
  limit_buy_quantity?: number;
  min_buy_quantity?: number;
  weight?: number;
  shelf_life_days?: number;
  freshness_desc?: string;
  supplier?: string;
  support_pickup: boolean;
  support_instant_delivery: boolean;
  estimated_delivery_time?: string;
  delivery_range?: number;
  detail_content?: string;
  custom_menu_id?: Id;
  /** If this is false, the product is submitted for review. */
  as_draft?: boolean;
}

/**
 * A product as the server sends it. Decimal numbers may be text, and products in a list may have fewer fields than a
 * single one.
 */
export interface MerchantGoods extends Partial<
  Omit<
    MerchantGoodsDraft,
    | 'as_draft'
    | 'images'
    | 'original_price'
    | 'price'
    | 'profit_rate'
    | 'stock_quantity'
    | 'support_pickup'
    | 'support_instant_delivery'
  >
> {
  id: number;
  /** A list of URLs, or the same list as JSON text. */
  images?: string[] | string | null;
  original_price?: Numeric | null;
  price?: Numeric;
  profit_rate?: Numeric | null;
  stock_quantity?: Numeric;
  support_pickup?: Flag;
  support_instant_delivery?: Flag;
  category_name?: string;
  cover_image?: string;
  /** 0: draft, 1: waiting for review, 2: approved, 3: rejected. */
  status: number;
  /** 1 if the product is on sale. */
  shelf_status: number;
  created_at?: string;
}

interface GoodsQuery {
  merchant_id: Id;
  status?: number;
  shelf_status?: number;
  page?: number;
  pageSize?: number;
}

const GOODS = '/product/merchant/goods';

const SAVING_TIMEOUT_MS = 15_000;

export const addMerchantGoods = (goods: MerchantGoodsDraft) =>
  callAsMerchant(GOODS, { method: 'POST', data: goods, timeout: SAVING_TIMEOUT_MS, failureMessage: '添加商品失败' });

export const updateMerchantGoods = (id: Id, goods: MerchantGoodsDraft) =>
  callAsMerchant(`${GOODS}/${pathSegment(id)}`, {
    method: 'PUT',
    data: goods,
    timeout: SAVING_TIMEOUT_MS,
    failureMessage: '更新商品失败',
  });

export const deleteMerchantGoods = (id: Id, merchant_id: Id) =>
  callAsMerchant(`${GOODS}/${pathSegment(id)}`, {
    method: 'DELETE',
    params: { merchant_id },
    failureMessage: '删除失败',
  });

export const getMerchantGoodsDetail = (id: Id, merchant_id: Id) =>
  callAsMerchant<MerchantGoods | null>(`${GOODS}/${pathSegment(id)}`, {
    method: 'GET',
    params: { merchant_id },
    failureMessage: '获取失败',
    fallbackData: null,
  });

export const getMerchantGoodsList = ({ merchant_id, status, shelf_status, page, pageSize }: GoodsQuery) =>
  callAsMerchant<PagedList<MerchantGoods>>(GOODS, {
    method: 'GET',
    params: { merchant_id, status, shelf_status, page, pageSize },
    failureMessage: '获取失败',
    fallbackData: emptyPage(),
  });

export const setMerchantGoodsShelf = (id: Id, shelf: { merchant_id: Id; shelf_status: 0 | 1 }) =>
  callAsMerchant(`${GOODS}/${pathSegment(id)}/shelf`, { method: 'PUT', data: shelf, failureMessage: '操作失败' });
