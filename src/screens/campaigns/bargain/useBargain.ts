import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../../api/ApiService';
import type { CutOneHelpRecord, CutOneOrderDetail } from '../../../api/base/talentBargain';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows, trimmed, type Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { cutOneOrderFromApi, type CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { readPositiveId } from '../../../services/campaigns/readOrderFields';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';

interface Bargain {
  order: CutOneOrder;
  /** Undefined until the records have loaded. */
  helpRecords?: CutOneHelpRecord[];
  /** Whether the user has started this bargain. Only then does the server send all its fields. */
  isOwn: boolean;
}

/**
 * Loads the bargain for which the screen was opened: by order id for the user who has started it, or by share code for
 * friends.
 */
export function useBargain() {
  const params = useParams('DrCutOneDetail');
  const { isLoggedIn } = useAuth();
  // Read the id again: `cutOneOrderFromApi` only reads `orderId`, but orders from other screens have their id in `id`.
  const item = params.item && { ...cutOneOrderFromApi(params.item), id: readPositiveId(params.item.id) ?? 0 };
  const orderId = readPositiveId(params.orderId) ?? readPositiveId(item?.id);
  const shareUuid = trimmed(params.shareUuid) || trimmed(item?.shareUuid);
  const paramError = orderId || shareUuid ? undefined : '缺少订单或分享信息';
  const bargain = useScreenData(
    { paramError, orderId, shareUuid, isLoggedIn },
    async (opened) => {
      if (opened.paramError) return { success: false, message: opened.paramError };
      return opened.orderId ? loadOwnBargain(opened.orderId) : loadSharedBargain(opened);
    },
    { loadWhenSignedOut: !orderId, whenEmpty: 'failed' },
  );

  const shownBargain: Bargain | undefined = bargain.data ?? (item && { order: item, isOwn: orderId !== undefined });
  useReloadAtEnd(shownBargain?.order, () => void bargain.reload());
  return { paramError, bargain, shownBargain };
}

async function loadOwnBargain(orderId: Id): Promise<ApiResult<Bargain>> {
  const { data, ...response } = await apiService.getTalentCutOneOrderDetail(orderId);
  return { ...response, data: data ? toBargain(data, true) : undefined };
}

/**
 * Loads a bargain by its share code. If the signed-in user has started it, loads it by order id, with all its fields.
 */
async function loadSharedBargain(by: { shareUuid: string; isLoggedIn: boolean }): Promise<ApiResult<Bargain>> {
  const { data, ...response } = await apiService.getTalentCutOneOrderByShareUuid(by.shareUuid);
  if (!response.success || !data) return { ...response, data: undefined };
  const id = readPositiveId(data.orderId);
  const own = by.isLoggedIn && id ? await loadOwnBargain(id) : undefined;
  return own?.data ? own : { ...response, data: toBargain(pickPublicFields(data), false) };
}

const toBargain = ({ helpList, ...row }: CutOneOrderDetail, isOwn: boolean): Bargain => ({
  order: cutOneOrderFromApi(row),
  helpRecords: readRows(helpList),
  isOwn,
});

/** Friends may only see these fields, even if the server sends more. */
const pickPublicFields = (row: CutOneOrderDetail): CutOneOrderDetail => ({
  orderId: row.orderId,
  shareUuid: row.shareUuid,
  title: row.title,
  image: row.image,
  targetPrice: row.targetPrice,
  currentPrice: row.currentPrice,
  originalPrice: row.originalPrice,
  helpCount: row.helpCount,
  status: row.status,
  paymentStatus: row.paymentStatus,
  paymentChannel: row.paymentChannel,
  payAmount: row.payAmount,
  paymentDeadline: row.paymentDeadline,
  endTime: row.endTime,
  helpList: row.helpList,
});

/** `setTimeout` fires at once if the delay is longer than this. */
const MAX_TIMEOUT_MS = 2 ** 31 - 1;

/** Reloads the bargain when its time is over, because the server then gives it a new status. */
function useReloadAtEnd(order: CutOneOrder | undefined, reload: () => void): void {
  const end = order?.status === 'ongoing' ? order.endTime : undefined;
  const reloadNow = useEffectEvent(reload);
  useEffect(() => {
    const left = (end ?? 0) - Date.now();
    if (left <= 0 || left > MAX_TIMEOUT_MS) return undefined;
    const timer = setTimeout(() => reloadNow(), left);
    return () => clearTimeout(timer);
  }, [end]);
}
