/*
 * Loads the merchant's own images for one category and shows them in a grid whose action deletes
 * an image. A deletion asks first, then calls the server, then updates the local list and the
 * selection, and finally loads the list again. Selection and category belong to the parent and are
 * passed on to the grid.
 */
import { useEffect, useEffectEvent } from 'react';

import type { Id } from '../../../api/core/fields';
import { deleteMyMaterial } from '../../../api/mall/materials';
import { useScreenData } from '../../../hooks/useScreenData';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { MaterialGrid, type MaterialGridProps } from './MaterialGrid';
import { loadOwnMaterials, type MaterialItem, type OwnCategory } from './materialItem';

interface Props extends MaterialGridProps {
  merchantId: Id;
  category: OwnCategory;
  /** Number of uploads so far. The images are loaded again when it changes. */
  uploadCount: number;
}

/** The images that the merchant has uploaded or added to the favorites. */
export function OwnMaterials({ merchantId, uploadCount, ...grid }: Props) {
  const { category, selected, onSelect } = grid;
  const own = useScreenData({ merchantId, category }, (wanted) => loadOwnMaterials(wanted.merchantId, wanted.category));

  // The effect event sees the current `own.reload` without being a dependency, so only a new
  // `uploadCount` runs the effect again. A count of 0 is skipped, as nothing has been uploaded
  // yet.
  const reloadMaterials = useEffectEvent(own.reload);
  useEffect(() => {
    if (uploadCount > 0) void reloadMaterials();
  }, [uploadCount]);

  const remove = async ({ id, url }: MaterialItem) => {
    const origin = { ...createDialogOrigin(), actionName: '删除素材' };
    if (
      !(await showConfirm(origin, '删除素材', '确定从我的素材中删除？', {
        yes: '删除',
        no: '取消',
        isDestructive: true,
      }))
    )
      return;
    const { success, message, outcomeUnknown } = await deleteMyMaterial(id, merchantId);
    if (success) {
      // The image disappears before the reload has finished. The list is matched by id, but the
      // selection holds urls.
      own.setData((items) => items.filter((each) => each.id !== id));
      if (selected?.includes(url)) onSelect(url);
    } else showAlert(origin, '提示', message ?? '');
    // With an unknown outcome the server may have deleted the image after all, so only loading
    // again shows what is left.
    if (success || outcomeUnknown) void own.reload();
  };

  return (
    <MaterialGrid
      listData={own}
      items={own.data ?? []}
      empty={{ title: '暂无我的素材', hint: '点击上方「上传素材」添加图片，或从公共素材库收藏' }}
      onAction={remove}
      {...grid}
    />
  );
}
