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
  /** 0 at the first level */
  pid: number;
  cate_name: string;
  children?: ShopCategory[];
}

/** A proof that shops of a category have to show. */
export interface CategoryQualification {
  id: number;
  license_name: string;
  /** 1 when it is. */
  is_required: Flag;
  /** "image" or the kind of a document */
  license_type: string;
  template?: string | null;
  /** For `getQualificationTemplateImageUrl` */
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

/** What a shop of this category has to deposit, in yuan. */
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

/** The whole address of a sample picture, which the mall gives as a path or as an address. */
export function getQualificationTemplateImageUrl(image: unknown): string | null {
  const path = typeof image === 'string' ? trimmed(image) : '';
  if (!path) return null;
  if (/^https?:\/\//.test(path)) return path;
  return `${MALL_API_HOST}/${path.replace(/^\//, '')}`;
}
