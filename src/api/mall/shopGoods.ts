/*
 * Fetches the products and the categories of one merchant's shop through callAsVisitor. The
 * product call returns that result unchanged, so readers of ShopGoods have to handle the
 * alternative field names themselves. The category call reduces each row to a numeric id and a
 * name.
 */
import type { ApiResult, PagedList } from '../core/ApiResult';
import type { Id, Numeric } from '../core/fields';
import { callAsVisitor, emptyPage } from './mallCall';

/** A product on the page of a shop. The server uses several names for the same value. */
export interface ShopGoods {
  id?: Id;
  goods_id?: Id;
  goods_name?: string;
  name?: string;
  price?: Numeric;
  original_price?: Numeric;
  images?: string[];
  image_url?: string;
  cover_image?: string;
  image?: string;
  sales?: Numeric;
  sold?: Numeric;
  points?: Numeric;
  specs?: { name?: string; spec_name?: string; price?: Numeric }[];
  category_id?: Id;
  category_name?: string;
  cate_name?: string;
  custom_menu_id?: Id;
  customMenuId?: Id;
}

interface CategoryRow {
  id?: Numeric;
  category_id?: Numeric;
  name?: string;
  category_name?: string;
}

interface ShopGoodsQuery {
  merchant_id: Id;
  custom_menu_id?: Id;
  page?: number;
  pageSize?: number;
}

/**
 * An empty custom_menu_id becomes undefined, so that '' isn't passed on as if it were a menu.
 * Other values, including 0, are kept.
 */
export const getShopGoodsForDisplay = ({ merchant_id, custom_menu_id, page, pageSize }: ShopGoodsQuery) =>
  callAsVisitor<PagedList<ShopGoods>>('/product/merchant-mall/goods', {
    method: 'GET',
    params: { merchant_id, custom_menu_id: custom_menu_id === '' ? undefined : custom_menu_id, page, pageSize },
    failureMessage: '获取失败',
    fallbackData: emptyPage(),
  });

export async function getShopGoodsCategoriesForDisplay(
  merchant_id: Id,
): Promise<ApiResult<{ id: number; name: string }[]>> {
  const response: Partial<ApiResult<CategoryRow[]>> = await callAsVisitor<CategoryRow[]>(
    '/product/merchant-mall/categories',
    { method: 'GET', params: { merchant_id }, failureMessage: '获取失败', fallbackData: [] },
  );
  // Without an array, only an explicit success: true counts as success. With an array, a missing
  // success counts as true.
  if (!Array.isArray(response.data)) return { success: response.success === true, message: response.message, data: [] };
  // A row { id: 0, category_id: '12' } gets the id 12. A row with neither gets 0.
  return {
    success: response.success ?? true,
    message: response.message || 'ok',
    data: response.data.map((row) => ({
      id: Number(row.id || row.category_id || 0),
      name: row.name || row.category_name || '未分类',
    })),
  };
}
