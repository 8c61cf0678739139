import { readId, type Id } from '../../../api/core/fields';
import { addMyMaterial, deleteMyMaterialByPublic } from '../../../api/mall/materials';
import { useScreenData } from '../../../hooks/useScreenData';
import { useWishes } from '../../../hooks/useWishes';
import { tell } from '../../../platform/alerts/ask';
import { press } from '../../../platform/alerts/matter';
import { MaterialGrid, type GridProps } from './MaterialGrid';
import { loadPublic, type MaterialItem } from './materialItem';

/** The platform's pictures, open to everybody; a merchant marks those to find again. */
export function PublicMaterials({ merchantId, ...grid }: GridProps & { merchantId?: Id }) {
  const { category } = grid;
  const shared = useScreenData({ merchantId, category }, (wanted) => loadPublic(wanted.merchantId, wanted.category), {
    guests: true,
    none: 'failed',
  });
  const { wish, wishedFor } = useWishes();
  const isMarked = (id: string) => wishedFor(id) ?? shared.data?.favorites?.includes(id);

  const toggle = async ({ id, url, title }: MaterialItem) => {
    if (!merchantId) return;
    const pressed = { ...press(), called: title ? `素材「${title}」` : '收藏素材' };
    void wish(id, !isMarked(id), async (wanted, isLast) => {
      const { success, message, unanswered } = await (wanted
        ? addMyMaterial({
            user_id: merchantId,
            type: 'favorited',
            image_url: url,
            title,
            public_material_id: readId(id),
          })
        : deleteMyMaterialByPublic(merchantId, id));
      if (success)
        shared.change(({ favorites = [], ...rest }) => ({
          ...rest,
          favorites: [...favorites.filter((each) => each !== id), ...(wanted ? [id] : [])],
        }));
      else if (isLast()) tell(pressed, '提示', message ?? '');
      if (success || unanswered) void shared.reload();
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
