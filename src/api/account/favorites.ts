import type { Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/**
 * A favourite of the user. The server also stores its name and image, so that a list of favourites needs no further
 * requests.
 */
export interface FavoriteRecord {
  id: number;
  item_id: Id;
  item_type: 'shop' | 'video' | 'product' | 'post';
  item_name: string;
  item_image: string;
  item_data?: FavoriteData;
}

interface FavoriteData {
  price?: number;
  originPrice?: number;
  origin_price?: number;
  sales?: number;
  distance?: Numeric;
  rating?: number;
  shopName?: string;
  shop_name?: string;
  tag?: string;
  author?: string;
  likes?: Numeric;
  comments?: Numeric;
  duration?: string;
  video_url?: string;
}

interface ItemsQuery {
  item_type?: string;
  page?: number;
  page_size?: number;
}

const toItemsParams = ({ item_type, page, page_size }: ItemsQuery = {}) => ({
  item_type: item_type || 'all',
  page: page || 1,
  page_size: page_size || 20,
});

export const favoritesApi = (request: Request) => ({
  getFavorites: (query?: ItemsQuery) =>
    request<{ list: FavoriteRecord[] }>('/user/favorites', {
      method: 'GET',
      defaultData: { list: [] },
      params: toItemsParams(query),
    }),

  addFavorite: (item: Omit<FavoriteRecord, 'id'>) => request('/user/favorites', { method: 'POST', data: item }),

  /** Expects the id of the favourite, not the id of the shop or video. */
  deleteFavorite: (id: Id) => request(`/user/favorites/${pathSegment(id)}`, { method: 'DELETE' }),

  getHistory: (query?: ItemsQuery) => request('/user/history', { method: 'GET', params: toItemsParams(query) }),

  addHistory: (item: object) => request('/user/history', { method: 'POST', data: item }),

  deleteHistory: (id: Id) => request(`/user/history/${pathSegment(id)}`, { method: 'DELETE' }),

  clearHistory: (item_type = 'all') => request('/user/history', { method: 'DELETE', params: { item_type } }),
});
