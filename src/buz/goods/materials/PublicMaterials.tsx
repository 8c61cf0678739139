import { readId, type Id } from '../../../api/core/fields';
import { addMyMaterial, deleteMyMaterialByPublic } from '../../../api/mall/materials';
import { useOptimisticToggles } from '../../../hooks/useOptimisticToggles';
import { useScreenData } from '../../../hooks/useScreenData';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { MaterialGrid, type GridProps } from './MaterialGrid';
import { loadPublic, type MaterialItem } from './materialItem';

/** The platform's pictures, open to everybody; a merchant marks those to find again. */
export function PublicMaterials({ merchantId, ...grid }: GridProps & { merchantId?: Id }) {
  const { category } = grid;
  const shared = useScreenData({ merchantId, category }, (wanted) => loadPublic(wanted.merchantId, wanted.category), {
    loadWhenSignedOut: true,
    whenEmpty: 'failed',
  });
  const { toggle: wish, pendingValueOf } = useOptimisticToggles();
  const isMarked = (id: string) => pendingValueOf(id) ?? shared.data?.favorites?.includes(id);

  const toggle = async ({ id, url, title }: MaterialItem) => {
    if (!merchantId) return;
    const origin = { ...createDialogOrigin(), actionName: title ? `素材「${title}」` : '收藏素材' };
    void wish(id, !isMarked(id), async (wanted, isLast) => {
      const { success, message, outcomeUnknown } = await (wanted
        ? addMyMaterial({
            user_id: merchantId,
            type: 'favorited',
            image_url: url,
            title,
            public_material_id: readId(id),
          })
        : deleteMyMaterialByPublic(merchantId, id));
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
      of={shared}
      items={shared.data?.items ?? []}
      empty={{ title: '暂无官方素材' }}
      favoriteOf={({ id }) => ({ on: isMarked(id) })}
      onAct={toggle}
      {...grid}
    />
  );
}
