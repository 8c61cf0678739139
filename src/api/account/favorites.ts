import type { Id, Numeric } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

/** Something that the user marked; the platform keeps it with enough to draw its card. */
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

interface KeptItemsQuery {
  item_type?: string;
  page?: number;
  page_size?: number;
}

const keptItems = ({ item_type, page, page_size }: KeptItemsQuery = {}) => ({
  item_type: item_type || 'all',
  page: page || 1,
  page_size: page_size || 20,
});

export const favoritesApi = (request: Request) => ({
  getFavorites: (query?: KeptItemsQuery) =>
    request<{ list: FavoriteRecord[] }>('/user/favorites', {
      method: 'GET',
      defaultData: { list: [] },
      params: keptItems(query),
    }),

  addFavorite: (item: Omit<FavoriteRecord, 'id'>) => request('/user/favorites', { method: 'POST', data: item }),

  /** Takes the id of the record, not of the shop or video. */
  deleteFavorite: (id: Id) => request(`/user/favorites/${pathSegment(id)}`, { method: 'DELETE' }),

  getHistory: (query?: KeptItemsQuery) => request('/user/history', { method: 'GET', params: keptItems(query) }),

  addHistory: (item: object) => request('/user/history', { method: 'POST', data: item }),

  deleteHistory: (id: Id) => request(`/user/history/${pathSegment(id)}`, { method: 'DELETE' }),

  clearHistory: (item_type = 'all') => request('/user/history', { method: 'DELETE', params: { item_type } }),
});
