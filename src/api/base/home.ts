import { trimmed, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';

export interface RecommendBanner {
  id: Id;
  image: string;
  /** A route of the app; without one `external_link` opens outside it. */
  app_link_target?: string;
  app_link_params?: object;
  external_link?: string;
  click_value?: string;
}

/** An entry of the icon grid; what a tap opens is chosen on the platform. */
export interface HomeIconRow {
  id: Id;
  label: string;
  /** The name of a glyph of the app's icon font. */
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

  /** The platform answers for an empty key, too. */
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
