import { useEffect, useEffectEvent } from 'react';

import { apiService } from '../../../api/ApiService';
import type { CutOneHelpRecord, CutOneOrderDetail } from '../../../api/base/talentBargain';
import type { ApiResult } from '../../../api/core/ApiResult';
import { readRows, trimmed, type Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import { cutOneOrderFromApi, type CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { idIn } from '../../../services/campaigns/orderRow';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';

interface Bargain {
  order: CutOneOrder;
  /** Missing until they have come. */
  helps?: CutOneHelpRecord[];
  /** The platform shows its whole record only to whoever started it. */
  isOwn: boolean;
}

/** The bargain that the screen was opened for: by its number for whoever started it, by its share code for friends. */
export function useBargain() {
  const params = useParams('DrCutOneDetail');
  const { isLoggedIn } = useAuth();
  // A record that was handed on carries its number under the app's own name.
  const item = params.item && { ...cutOneOrderFromApi(params.item), id: idIn(params.item.id) ?? 0 };
  const orderId = idIn(params.orderId) ?? idIn(item?.id);
  const shareUuid = trimmed(params.shareUuid) || trimmed(item?.shareUuid);
  const missing = orderId || shareUuid ? undefined : '缺少订单或分享信息';
  const bargain = useScreenData(
    { missing, orderId, shareUuid, isLoggedIn },
    async (opened) => {
      if (opened.missing) return { success: false, message: opened.missing };
      return opened.orderId ? loadOwn(opened.orderId) : loadShared(opened);
    },
    { loadWhenSignedOut: !orderId, whenEmpty: 'failed' },
  );

  const held: Bargain | undefined = bargain.data ?? (item && { order: item, isOwn: orderId !== undefined });
  useReloadAtEnd(held?.order, () => void bargain.reload());
  return { missing, bargain, held };
}

async function loadOwn(orderId: Id): Promise<ApiResult<Bargain>> {
  const { data, ...answer } = await apiService.getTalentCutOneOrderDetail(orderId);
  return { ...answer, data: data ? bargainOf(data, true) : undefined };
}

/** Whoever started it finds it as their own by the same link. */
async function loadShared(by: { shareUuid: string; isLoggedIn: boolean }): Promise<ApiResult<Bargain>> {
  const { data, ...answer } = await apiService.getTalentCutOneOrderByShareUuid(by.shareUuid);
  if (!answer.success || !data) return { ...answer, data: undefined };
  const id = idIn(data.orderId);
  const own = by.isLoggedIn && id ? await loadOwn(id) : undefined;
  return own?.data ? own : { ...answer, data: bargainOf(shownToFriends(data), false) };
}

const bargainOf = ({ helpList, ...row }: CutOneOrderDetail, isOwn: boolean): Bargain => ({
  order: cutOneOrderFromApi(row),
  helps: readRows(helpList),
  isOwn,
});

/** Friends see the price and how it stands, whatever else comes along. */
const shownToFriends = (row: CutOneOrderDetail): CutOneOrderDetail => ({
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

/** Timers can't wait longer. */
const LONGEST_WAIT_MS = 2 ** 31 - 1;

/** When its time has run out, the platform has a new word for it. */
function useReloadAtEnd(order: CutOneOrder | undefined, reload: () => void): void {
  const end = order?.status === 'ongoing' ? order.endTime : undefined;
  const reloadNow = useEffectEvent(reload);
  useEffect(() => {
    const left = (end ?? 0) - Date.now();
    if (left <= 0 || left > LONGEST_WAIT_MS) return undefined;
    const timer = setTimeout(() => reloadNow(), left);
    return () => clearTimeout(timer);
  }, [end]);
}
