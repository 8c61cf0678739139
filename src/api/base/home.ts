import { trimmed, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface RecommendBanner {
  id: Id;
  image: string;
  /** A route in the app. If it is missing, `external_link` opens outside the app. */
  app_link_target?: string;
  app_link_params?: object;
  external_link?: string;
  click_value?: string;
}

/** An entry in the icon grid on the home screen. The server decides what it opens. */
export interface HomeIconRow {
  id: Id;
  label: string;
  /** The name of an icon in the app's icon font. */
  icon_id: string;
  color?: string;
  link_type?: string;
  link_target?: string;
  link_params?: object | null;
}

export interface MarketingPromoPage {
  title: string;
  content_html: string;
}

export const homeApi = (request: Request) => ({
  getHomeNavIcons: () => request<HomeIconRow[]>('/api/public/home-nav-icons', { method: 'GET', defaultData: [] }),

  getShopHomeIcons: () => request<HomeIconRow[]>('/api/public/shop-home-icons', { method: 'GET', defaultData: [] }),

  /** Sends the request even if the key is empty, because the server handles this case as well. */
  getMarketingPromoPage: (key?: string) => {
    const slug = trimmed(key).toLowerCase();
    return request<MarketingPromoPage>(`/api/public/marketing-promo-pages/${slug && pathSegment(slug)}`, {
      method: 'GET',
    });
  },

  getRecommendBanners: (position: string, platform?: string) =>
    request<RecommendBanner[]>('/api/public/ads/banners', {
      method: 'GET',
      defaultData: [],
      params: { position, platform: platform || undefined },
    }),
});
