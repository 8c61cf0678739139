import { MALL_API_HOST } from '../../config/settings';
import type { ApiResult } from '../core/ApiResult';
import { trimmed, type Flag, type Id, type Numeric } from '../core/fields';
import { callAsVisitor } from './mallCall';

export interface GoodsCategory {
  id: number;
  category_name: string;
  children?: GoodsCategory[];
}

export interface ShopCategory {
  id: number;
  /** The id of the parent category, or 0 at the top level. */
  pid: number;
  cate_name: string;
  children?: ShopCategory[];
}

/** A licence that shops of this category need. */
export interface CategoryQualification {
  id: number;
  license_name: string;
  is_required: Flag;
  /** "image", or the type of a document. */
  license_type: string;
  template?: string | null;
  /** A path or a URL. Convert it with `getQualificationTemplateImageUrl`. */
  template_image?: string;
}

export const getGoodsCategories = () =>
  callAsVisitor<GoodsCategory[]>('/product/goods-categories', {
    method: 'GET',
    failureMessage: '获取商品分类失败',
    hidesServerMessage: true,
    fallbackData: [],
  });

export const getGoodsCategoriesForShop = (shop_category_id: Id) =>
  callAsVisitor<GoodsCategory[]>('/product/goods-categories-for-shop', {
    method: 'GET',
    params: { shop_category_id },
    failureMessage: '获取商品分类失败',
    hidesServerMessage: true,
    fallbackData: [],
  });

export const getShopCategories = () =>
  callAsVisitor<ShopCategory[]>('/product/shop-categories', {
    method: 'GET',
    failureMessage: '获取分类失败',
    hidesServerMessage: true,
    fallbackData: [],
  });

/** Returns the deposit in yuan that a shop of this category has to pay. */
export const getShopCategoryDeposit = (category_id: Id) =>
  callAsVisitor<{ deposit_amount?: Numeric; cate_name?: string } | null>('/product/shop-category-deposit', {
    method: 'GET',
    params: { category_id },
    failureMessage: '查询保证金失败',
    hidesServerMessage: true,
    fallbackData: null,
  });

export const getShopCategoryQualifications = async (categoryIds?: Id[]): Promise<ApiResult<CategoryQualification[]>> =>
  categoryIds?.length
    ? callAsVisitor<CategoryQualification[]>('/product/shop-category-qualifications', {
        method: 'GET',
        params: { category_ids: categoryIds.join(',') },
        failureMessage: '获取资质要求失败',
        fallbackData: [],
      })
    : { success: true, message: '', data: [] };

/** Returns the URL of a sample image, or null if there is none. The server sends either a path or a full URL. */
export function getQualificationTemplateImageUrl(image: unknown): string | null {
  const path = typeof image === 'string' ? trimmed(image) : '';
  if (!path) return null;
  if (/^https?:\/\//.test(path)) return path;
  return `${MALL_API_HOST}/${path.replace(/^\//, '')}`;
}
