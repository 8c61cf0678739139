import { useEffect, useEffectEvent } from 'react';

import type { Id } from '../../../api/core/fields';
import { deleteMyMaterial } from '../../../api/mall/materials';
import { useScreenData } from '../../../hooks/useScreenData';
import { createDialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert, showConfirm } from '../../../platform/alerts/dialogs';
import { MaterialGrid, type GridProps } from './MaterialGrid';
import { loadOwn, type MaterialItem, type OwnCategory } from './materialItem';

interface Props extends GridProps {
  merchantId: Id;
  category: OwnCategory;
  /** How often something was uploaded. */
  uploads: number;
}

/** What a merchant has uploaded, and marked among the platform's. */
export function OwnMaterials({ merchantId, uploads, ...grid }: Props) {
  const { category, selected, onSelect } = grid;
  const own = useScreenData({ merchantId, category }, (wanted) => loadOwn(wanted.merchantId, wanted.category));

  const showNew = useEffectEvent(own.reload);
  useEffect(() => {
    if (uploads > 0) void showNew();
  }, [uploads]);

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
      own.setData((items) => items.filter((each) => each.id !== id));
      if (selected?.includes(url)) onSelect(url);
    } else showAlert(origin, '提示', message ?? '');
    if (success || outcomeUnknown) void own.reload();
  };

  return (
    <MaterialGrid
      of={own}
      items={own.data ?? []}
      empty={{ title: '暂无我的素材', hint: '点击上方「上传素材」添加图片，或从公共素材库收藏' }}
      onAct={remove}
      {...grid}
    />
  );
}
