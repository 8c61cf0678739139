/*
 * Reads and changes a user's own collection of product images, and reads the public images. Calls
 * for the collection go through `callAsUser`, so a response from the mall can't end or renew the
 * session. The public images are requested without a token. Both lists hand over an empty page as
 * fallback data.
 */
import type { PagedList } from '../core/ApiResult';
import type { Id } from '../core/fields';
import { pathSegment } from '../core/path';
import { callAsUser, callAsVisitor, emptyPage } from './mallCall';

/** An image that a merchant can use for products. It was uploaded, or is a favourite from the public images. */
export interface MyMaterial {
  id: number;
  type: 'uploaded' | 'favorited';
  image_url: string;
  title?: string;
  extra_info?: string | null;
  /**
   * Sent by `addMyMaterial` only for favourites.
   */
  public_material_id?: Id;
}

export interface PublicMaterial {
  id: number;
  image_url: string;
  title?: string;
  category_name?: string;
  extra_info?: string | null;
}

interface MyMaterialsQuery {
  user_id: Id;
  type?: MyMaterial['type'] | 'all';
  page?: number;
  pageSize?: number;
}

/**
 * Leaves out the id, which a new image doesn't have yet.
 */
type MaterialDraft = { user_id: Id } & Omit<MyMaterial, 'id'>;

const MY_MATERIALS = '/product/my-materials';

/**
 * An HTTP error gives `failureMessage` and hides the server's text, while an empty response gives
 * `emptyMessage`.
 */
export const getMyMaterials = ({ user_id, type = 'all', page = 1, pageSize = 100 }: MyMaterialsQuery) =>
  callAsUser<PagedList<MyMaterial>>(MY_MATERIALS, {
    method: 'GET',
    params: { user_id, type, page, pageSize },
    failureMessage: '获取我的素材失败',
    emptyMessage: '获取失败',
    hidesServerMessage: true,
    fallbackData: emptyPage(),
  });

/**
 * For an uploaded image, `public_material_id` is dropped even if the caller sets it. A missing
 * title is sent as empty text and missing extra information as null.
 */
export const addMyMaterial = ({
  user_id,
  type,
  image_url,
  title = '',
  extra_info = null,
  public_material_id,
}: MaterialDraft) =>
  callAsUser(MY_MATERIALS, {
    method: 'POST',
    data: {
      user_id,
      type,
      image_url,
      title,
      extra_info,
      public_material_id: type === 'favorited' ? public_material_id : undefined,
    },
    failureMessage: '添加失败',
  });

/**
 * An empty or zero `userId` is treated as not given.
 */
export const deleteMyMaterial = (id: Id, userId?: Id) =>
  callAsUser(`${MY_MATERIALS}/${pathSegment(id)}`, {
    method: 'DELETE',
    params: { user_id: userId || undefined },
    failureMessage: '删除失败',
  });

/** Removes a public image from the favourites. */
export const deleteMyMaterialByPublic = (user_id: Id, public_material_id: Id) =>
  callAsUser(`${MY_MATERIALS}/by-public`, {
    method: 'DELETE',
    params: { user_id, public_material_id },
    failureMessage: '取消失败',
  });

/**
 * A category of 0 or less means no filter: 0 becomes undefined, while 3 is passed on as 3.
 */
export const getPublicMaterials = ({
  page = 1,
  pageSize = 50,
  category_id = 0,
}: { page?: number; pageSize?: number; category_id?: number } = {}) =>
  callAsVisitor<PagedList<PublicMaterial>>('/product/public-materials', {
    method: 'GET',
    params: { page, pageSize, category_id: category_id > 0 ? category_id : undefined },
    failureMessage: '获取素材失败',
    hidesServerMessage: true,
    fallbackData: emptyPage(),
  });
