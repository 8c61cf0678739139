/*
 * Shows the public images of a category and lets a known merchant mark them as favorites. Images
 * and favorite ids are loaded together as one value. A tap goes through an optimistic toggle,
 * whose pending value takes precedence over the loaded ids; a successful request then edits those
 * ids and loads everything again.
 */
import { readId, type Id } from '../../../api/core/fields';
import { addMyMaterial, deleteMyMaterialByPublic } from '../../../api/mall/materials';
import { useOptimisticToggles } from '../../../hooks/useOptimisticToggles';
import { useScreenData } from '../../../hooks/useScreenData';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { MaterialGrid, type MaterialGridProps } from './MaterialGrid';
import { loadPublicMaterialsWithFavorites, type MaterialItem } from './materialItem';

/** Images that everybody can see. Merchants can add them to their favorites. */
export function PublicMaterials({ merchantId, ...grid }: MaterialGridProps & { merchantId?: Id }) {
  const { category } = grid;
  const shared = useScreenData(
    { merchantId, category },
    (wanted) => loadPublicMaterialsWithFavorites(wanted.merchantId, wanted.category),
    {
      loadWhenSignedOut: true,
      whenEmpty: 'failed',
    },
  );
  const { toggle: toggleOptimistically, pendingValueOf } = useOptimisticToggles();
  // `??` lets a pending `false` win over a loaded `true`. The result stays undefined if the
  // favorites are unknown, and the tile then hides its button.
  const isFavorite = (id: string) => pendingValueOf(id) ?? shared.data?.favorites?.includes(id);

  const toggle = async ({ id, url, title }: MaterialItem) => {
    if (!merchantId) return;
    const origin = { ...createDialogOrigin(), actionName: title ? `素材「${title}」` : '收藏素材' };
    // The new value is the opposite of what is shown, pending or loaded. A failure is reported
    // only if `isLast()` holds, so a request that a later tap has replaced raises no dialog.
    void toggleOptimistically(id, !isFavorite(id), async (wanted, isLast) => {
      const { success, message, outcomeUnknown } = await (wanted
        ? addMyMaterial({
            user_id: merchantId,
            type: 'favorited',
            image_url: url,
            title,
            public_material_id: readId(id),
          })
        : deleteMyMaterialByPublic(merchantId, id));
      // Removing the id first prevents duplicates: with favorites 1 and 2, adding 2 gives 1 and 2
      // again, and removing 2 leaves 1.
      if (success)
        shared.setData(({ favorites = [], ...rest }) => ({
          ...rest,
          favorites: [...favorites.filter((each) => each !== id), ...(wanted ? [id] : [])],
        }));
      else if (isLast()) showAlert(origin, '提示', message ?? '');
      if (success || outcomeUnknown) void shared.reload();
      return success;
    });
  };

  return (
    <MaterialGrid
      listData={shared}
      items={shared.data?.items ?? []}
      empty={{ title: '暂无官方素材' }}
      getFavorite={({ id }) => ({ isFavorite: isFavorite(id) })}
      onAction={toggle}
      {...grid}
    />
  );
}
