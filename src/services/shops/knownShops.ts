import { storage } from '../../platform/storage/storage';
import type { ShopItem } from './shop';

const CACHE_KEY = '@life:nearby_shops_cache_v1';

/** The shops that Home found last, shown until newer ones come. */
export interface KnownShops {
  /** They count around this place only (see `placeKey`). */
  place: string;
  shops: ShopItem[];
}

export const keepShops = (known: KnownShops) => void storage.setItem(CACHE_KEY, JSON.stringify(known)).catch(() => {});

export async function readKnownShops(): Promise<KnownShops | undefined> {
  try {
    const known = JSON.parse((await storage.getItem(CACHE_KEY)) ?? 'null') as Partial<KnownShops> | null;
    return known?.place && Array.isArray(known.shops) ? { place: known.place, shops: known.shops } : undefined;
  } catch {
    return undefined;
  }
}
