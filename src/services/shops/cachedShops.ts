import { storage } from '../../platform/storage/storage';
import type { ShopItem } from './shop';

const CACHE_KEY = '@life:nearby_shops_cache_v1';

/** The shops that the home screen has loaded last. It shows them until new ones arrive. */
export interface CachedShops {
  /** The place where the shops were found, from `placeKey`. They must not be shown for another place. */
  place: string;
  shops: ShopItem[];
}

export const saveCachedShops = (cached: CachedShops) =>
  void storage.setItem(CACHE_KEY, JSON.stringify(cached)).catch(() => {});

export async function loadCachedShops(): Promise<CachedShops | undefined> {
  try {
    const known = JSON.parse((await storage.getItem(CACHE_KEY)) ?? 'null') as Partial<CachedShops> | null;
    return known?.place && Array.isArray(known.shops) ? { place: known.place, shops: known.shops } : undefined;
  } catch {
    return undefined;
  }
}
