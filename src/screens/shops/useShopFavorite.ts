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

/** Whether the user marked a shop, and under which id the platform keeps the mark, as far as that is known. */
interface Favorite {
  marked: boolean;
  id?: Id;
}

/** As many of the newest marks as are looked through. */
const ALL = 500;
const NEWEST = 10;

const NOT_FOUND_OUT: ApiResult = { success: false };

/** Without data when the platform didn't tell. A mark that was just set or removed may take a moment to show. */
async function findFavorite(shopId: Id, among: number): Promise<ApiResult<Favorite>> {
  await waitUntilChangeVisible();
  const { data, ...answer } = await apiService.getFavorites({ item_type: 'shop', page_size: among });
  if (!answer.success) return answer;
  const record = readRows(data?.list).find(({ item_id }) => String(item_id) === String(shopId));
  return { ...answer, data: record ? { marked: true, id: record.id } : { marked: false } };
}

export function useShopFavorite(shop: ShopSummary) {
  const { isLoggedIn } = useAuth();
  /** Undefined while nobody knows: before the platform has told, and after an answer that got lost. */
  const [favorite, show] = useState<Favorite>();
  /** The same for what is under way while it changes. */
  const newest = useRef(favorite);
  const { toggle, pendingValueOf } = useOptimisticToggles();
  /** Counts what has happened to the mark: an answer from before no longer tells how it stands. */
  const changes = useRef(0);

  const learn = (found?: Favorite) => {
    newest.current = found;
    show(found);
  };

  const hear = useEffectEvent(learn);
  useEffect(() => {
    if (!isLoggedIn || !shop.id) return;
    const before = (changes.current += 1);
    void findFavorite(shop.id, ALL).then(({ data: found }) => {
      if (found && before === changes.current) hear(found);
    });
  }, [shop.id, isLoggedIn]);

  /** Yields whether it came about, as does `remove`. */
  const add = async (origin: DialogOrigin, isLast: () => boolean) => {
    const known = newest.current;
    // Marked twice, a shop would still be marked after the mark is removed.
    const { data: before, requiresLogin } = known ? { data: known } : await findFavorite(shop.id, ALL);
    if (requiresLogin) return false;
    if (before?.marked) {
      learn(before);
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
      learn(undefined);
      if (isLast()) showAlert(origin, '提示', message || '收藏失败');
      return false;
    }
    const { data: added } = await findFavorite(shop.id, NEWEST);
    learn({ marked: true, id: added?.id });
    return true;
  };

  const remove = async (origin: DialogOrigin, isLast: () => boolean) => {
    const held = newest.current;
    // The mark may have been set elsewhere, or not have been among the newest.
    const { data: known, requiresLogin } = held?.id ? { data: held } : await findFavorite(shop.id, ALL);
    if (requiresLogin) return false;
    if (known && !known.id) {
      learn({ marked: false });
      return true;
    }
    const { success, message } = known?.id ? await apiService.deleteFavorite(known.id) : NOT_FOUND_OUT;
    learn({ marked: !success });
    if (!success && isLast()) showAlert(origin, '提示', message || '取消收藏失败');
    return success;
  };

  const isFavorite = pendingValueOf(String(shop.id)) ?? favorite?.marked ?? false;
  const toggleShopFavorite = () => {
    if (!isLoggedIn) return askToSignIn('收藏');
    changes.current += 1;
    const origin = { ...createDialogOrigin(), actionName: `「${shop.name}」` };
    void toggle(String(shop.id), !isFavorite, (wanted, isLast) => (wanted ? add : remove)(origin, isLast));
  };
  return { isFavorite, toggleShopFavorite };
}
