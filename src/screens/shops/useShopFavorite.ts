import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readRows, type Id } from '../../api/core/fields';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { useOptimisticToggles } from '../../hooks/useOptimisticToggles';
import { createDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { askToSignIn } from '../../services/session/askToSignIn';
import { useAuth } from '../../services/session/AuthContext';
import type { ShopSummary } from '../../services/shops/shop';

/** `id` belongs to the server's record of the favorite, not to the shop. It may be unknown. */
interface Favorite {
  isFavorite: boolean;
  id?: Id;
}

/** How many of the user's newest favorites are searched for the shop. */
const MAX_FAVORITES = 500;
const RECENT_FAVORITES = 10;

const UNKNOWN_FAVORITE: ApiResult = { success: false };

/**
 * Finds the shop among the user's favorites. Waits first, because a recent change may not be visible on the server yet.
 * Returns no data if the request fails.
 */
async function loadFavorite(shopId: Id, maxCount: number): Promise<ApiResult<Favorite>> {
  await waitUntilChangeVisible();
  const { data, ...response } = await apiService.getFavorites({ item_type: 'shop', page_size: maxCount });
  if (!response.success) return response;
  const record = readRows(data?.list).find(({ item_id }) => String(item_id) === String(shopId));
  return { ...response, data: record ? { isFavorite: true, id: record.id } : { isFavorite: false } };
}

export function useShopFavorite(shop: ShopSummary) {
  const { isLoggedIn } = useAuth();
  /** Undefined until the server has responded, and after a failed attempt to add the favorite. */
  const [favorite, setFavorite] = useState<Favorite>();
  /** The newest value of `favorite`. Functions that are still running can't see the new state. */
  const latestFavorite = useRef(favorite);
  const { toggle, pendingValueOf } = useOptimisticToggles();
  /**
   * Increases with each press and each load. If the number has changed since a request was sent, its response is
   * ignored.
   */
  const changeCount = useRef(0);

  const updateFavorite = (found?: Favorite) => {
    latestFavorite.current = found;
    setFavorite(found);
  };

  const applyLoaded = useEffectEvent(updateFavorite);
  useEffect(() => {
    if (!isLoggedIn || !shop.id) return;
    const before = (changeCount.current += 1);
    void loadFavorite(shop.id, MAX_FAVORITES).then(({ data: found }) => {
      if (found && before === changeCount.current) applyLoaded(found);
    });
  }, [shop.id, isLoggedIn]);

  /** Returns whether the shop is a favorite afterwards. */
  const add = async (origin: DialogOrigin, isLast: () => boolean) => {
    const known = latestFavorite.current;
    // Check first whether the shop already is a favorite. Otherwise there would be two records, and one would remain
    // after a removal.
    const { data: before, requiresLogin } = known ? { data: known } : await loadFavorite(shop.id, MAX_FAVORITES);
    if (requiresLogin) return false;
    if (before?.isFavorite) {
      updateFavorite(before);
      return true;
    }
    const { success, message } = await apiService.addFavorite({
      item_type: 'shop',
      item_id: String(shop.id),
      item_name: shop.name,
      item_image: shop.image,
      item_data: { sales: shop.sales, distance: shop.distance, rating: shop.rating },
    });
    if (!success) {
      updateFavorite(undefined);
      if (isLast()) showAlert(origin, '提示', message || '收藏失败');
      return false;
    }
    const { data: added } = await loadFavorite(shop.id, RECENT_FAVORITES);
    updateFavorite({ isFavorite: true, id: added?.id });
    return true;
  };

  const remove = async (origin: DialogOrigin, isLast: () => boolean) => {
    const knownFavorite = latestFavorite.current;
    // The id is missing if the favorites haven't loaded yet, or if they didn't contain the new favorite. Load them
    // again to find it.
    const { data: known, requiresLogin } = knownFavorite?.id
      ? { data: knownFavorite }
      : await loadFavorite(shop.id, MAX_FAVORITES);
    if (requiresLogin) return false;
    if (known && !known.id) {
      updateFavorite({ isFavorite: false });
      return true;
    }
    const { success, message } = known?.id ? await apiService.deleteFavorite(known.id) : UNKNOWN_FAVORITE;
    updateFavorite({ isFavorite: !success });
    if (!success && isLast()) showAlert(origin, '提示', message || '取消收藏失败');
    return success;
  };

  const isFavorite = pendingValueOf(String(shop.id)) ?? favorite?.isFavorite ?? false;
  const toggleShopFavorite = () => {
    if (!isLoggedIn) return askToSignIn('收藏');
    changeCount.current += 1;
    const origin = { ...createDialogOrigin(), actionName: `「${shop.name}」` };
    void toggle(String(shop.id), !isFavorite, (wanted, isLast) => (wanted ? add : remove)(origin, isLast));
  };
  return { isFavorite, toggleShopFavorite };
}
