import { apiService } from '../../api/ApiService';
import type { HomeIconRow, RecommendBanner } from '../../api/base/home';
import { readRows } from '../../api/core/fields';
import { bannerPlatform } from '../../platform/device/bannerPlatform';
import { storage } from '../../platform/storage/storage';

const BANNERS_CACHE_KEY = '@life:recommend_banners_cache_v1';
const ICONS_CACHE_KEY = '@life:shop_home_icons_cache_v1';
const DEFAULT_COLOR = '#3b82f6';

/** An entry in the icon grid on the home screen. `key` is also the id of a shop category. */
export interface ShopHomeIcon extends Pick<HomeIconRow, 'label' | 'link_type' | 'link_target'> {
  key: string;
  /** The name of an icon in the app's icon font. */
  icon: string;
  color: string;
  link_params: object | null;
}

const iconFromRow = ({
  id,
  label,
  icon_id,
  color,
  link_type,
  link_target,
  link_params,
}: HomeIconRow): ShopHomeIcon => ({
  key: String(id),
  label,
  icon: icon_id,
  color: color || DEFAULT_COLOR,
  link_type,
  link_target,
  link_params: link_params ?? null,
});

/** Returns the icons that the app stored when it was last used, or null if there are none. */
export function parseShopHomeIconsCache(text: string | null): ShopHomeIcon[] | null {
  let cached: unknown;
  try {
    cached = JSON.parse(text || 'null');
  } catch {
    return null;
  }
  if (!Array.isArray(cached)) return null;
  const icons = cached
    .filter((each) => [each?.key, each?.label, each?.icon].every((field) => typeof field === 'string'))
    .map(({ key, label, icon, color, link_type, link_target, link_params }): ShopHomeIcon => ({
      key,
      label,
      icon,
      color: typeof color === 'string' ? color : DEFAULT_COLOR,
      link_type,
      link_target,
      link_params: link_params ?? null,
    }));
  return icons.length > 0 ? icons : null;
}

export const loadCachedIcons = async () =>
  parseShopHomeIconsCache(await storage.getItem(ICONS_CACHE_KEY).catch(() => null));

/**
 * Loads the icons, and stores them for the next start of the app. Returns null if the request fails or the server has
 * no icons. The grid then keeps its current ones.
 */
export async function loadAndCacheIcons(): Promise<ShopHomeIcon[] | null> {
  const { success, data } = await apiService.getShopHomeIcons();
  if (!success || !Array.isArray(data) || data.length === 0) return null;
  const icons = data.map(iconFromRow);
  storage.setItem(ICONS_CACHE_KEY, JSON.stringify(icons)).catch(() => {});
  return icons;
}

const filterBanners = (rows: unknown) =>
  readRows(rows as RecommendBanner[]).filter(({ image }) => typeof image === 'string' && image !== '');

/** Returns the banners that the app stored when it was last used, or null if there are none. */
export async function loadCachedBanners(): Promise<RecommendBanner[] | null> {
  try {
    const kept = await storage.getItem(BANNERS_CACHE_KEY);
    return kept === null ? null : filterBanners(JSON.parse(kept));
  } catch {
    return null;
  }
}

/** Loads the banners, and stores them for the next start of the app. Returns null if the request fails. */
export async function loadAndCacheBanners(): Promise<RecommendBanner[] | null> {
  const { success, data } = await apiService.getRecommendBanners('recommend_home_top', bannerPlatform);
  if (!success) return null;
  const banners = filterBanners(data);
  storage.setItem(BANNERS_CACHE_KEY, JSON.stringify(banners)).catch(() => {});
  return banners;
}
