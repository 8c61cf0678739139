import type { Id } from '../../../api/core/fields';
import { addMyMaterial, deleteMyMaterialByPublic } from '../../../api/mall/materials';
import { useScreenData } from '../../../hooks/useScreenData';
import { showAlert } from '../../../platform/alerts/alert';
import { MaterialGrid, type GridProps } from './MaterialGrid';
import { loadPublic, type MaterialItem } from './materialItem';

/** The platform's pictures, open to everybody; a merchant marks those to find again. */
export function PublicMaterials({ merchantId, ...grid }: GridProps & { merchantId?: Id }) {
  const { category } = grid;
  const shared = useScreenData({ merchantId, category }, (wanted) => loadPublic(wanted.merchantId, wanted.category), {
    guests: true,
    none: 'failed',
  });
  const favorites = shared.data?.favorites;

  const toggle = async ({ id, url, title }: MaterialItem) => {
    if (!merchantId) return;
    const isMarked = favorites?.includes(id);
    const { success, message, unanswered } = await (isMarked
      ? deleteMyMaterialByPublic(merchantId, id)
      : addMyMaterial({
          user_id: merchantId,
          type: 'favorited',
          image_url: url,
          title,
          public_material_id: Number(id),
        }));
    if (success)
      shared.change(({ favorites: held = [], ...rest }) => ({
        ...rest,
        favorites: isMarked ? held.filter((each) => each !== id) : [...held, id],
      }));
    else showAlert('提示', message);
    if (success || unanswered) void shared.reload();
  };

  return (
    <MaterialGrid
      of={shared}
      items={shared.data?.items ?? []}
      empty={{ title: '暂无官方素材' }}
      favoriteOf={({ id }) => ({ on: favorites?.includes(id) })}
      onAct={toggle}
      {...grid}
    />
  );
}
