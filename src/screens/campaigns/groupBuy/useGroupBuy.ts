import { useEffect, useEffectEvent, useSyncExternalStore } from 'react';

import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord, GroupBuyRoster } from '../../../api/base/talentGroupBuy';
import type { ApiResult } from '../../../api/core/ApiResult';
import { trimmed, type Id } from '../../../api/core/fields';
import { useScreenData } from '../../../hooks/useScreenData';
import {
  groupBuyOrderFromApi,
  isGroupBuyClosed,
  joinedGroupBuyFromApi,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { groupBuyPayments } from '../../../services/campaigns/groupBuyPayments';
import { idIn } from '../../../services/campaigns/orderRow';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { readOwnPart, takesPart } from './ownPart';

interface Group {
  /** The user is one of those who joined, not its starter. */
  isJoined: boolean;
  order: GroupBuyOrder;
}

interface People {
  /** The signed-in user's own part. */
  own?: GroupBuyParticipantRecord;
  roster?: GroupBuyRoster;
}

/** Shorter codes belong to no group. */
const SHORTEST_SHARE_UUID = 8;

interface Opened {
  isInvited: boolean;
  orderId?: Id;
  shareUuid: string;
  /** A notice has brought the code beside the number. */
  hasBoth: boolean;
}

async function loadGroup({ orderId, shareUuid }: Opened, isJoined: boolean): Promise<ApiResult<Group>> {
  const { data, ...answer } = isJoined
    ? await apiService.getTalentGroupBuyOrderByShareUuid(shareUuid)
    : await apiService.getTalentGroupBuyOrderDetail(orderId!);
  const read = isJoined ? joinedGroupBuyFromApi : groupBuyOrderFromApi;
  return { ...answer, data: data ? { order: read(data), isJoined } : undefined };
}

async function findGroup(opened: Opened): Promise<ApiResult<Group>> {
  if (opened.isInvited) return loadGroup(opened, true);
  const own = await loadGroup(opened, false);
  const mayBeJoined = !own.data && !own.outcomeUnknown && !own.requiresLogin && opened.hasBoth;
  return mayBeJoined ? loadGroup(opened, true) : own;
}

interface Asked {
  id?: Id;
  shareUuid?: string;
  /** The user may take part, and nobody is told of it who isn't signed in. */
  mayTakePart: boolean;
}

async function loadPeople({ id, shareUuid = '', mayTakePart }: Asked): Promise<ApiResult<People>> {
  if (!id) return { success: true, data: {} };
  const [own, roster] = await Promise.all([
    mayTakePart ? readOwnPart(id) : undefined,
    shareUuid.length >= SHORTEST_SHARE_UUID ? apiService.getTalentGroupBuyRoster(id, shareUuid) : undefined,
  ]);
  if (own?.success === false) return { ...own, data: undefined };
  return {
    success: true,
    data: {
      own: own?.data,
      roster: Array.isArray(roster?.data?.members) ? roster.data : undefined,
    },
  };
}

/**
 * The group that the screen was opened for, as its starter sees it or as somebody who joined it, and everybody in it.
 * Only the first are told it by its number; the others know it by the code that they were invited with. A notice goes to
 * both, and carries both.
 */
export function useGroupBuy() {
  const params = useParams('DrGroupBuyDetail');
  const { isLoggedIn } = useAuth();
  const isInvited = params.fromParticipation === true;
  const item = params.item && groupBuyOrderFromApi(params.item);
  const orderId = idIn(params.orderId) ?? idIn(item?.id);
  const shareUuid = item?.shareUuid || trimmed(params.shareUuid);

  const missing = isInvited ? !shareUuid && '缺少参与码' : !orderId && '缺少订单信息';
  const group = useScreenData(
    { isInvited, orderId, shareUuid, hasBoth: trimmed(params.shareUuid) !== '', missing },
    async (opened) => (opened.missing ? { success: false, message: opened.missing } : findGroup(opened)),
    { loadWhenSignedOut: isInvited, whenEmpty: 'failed' },
  );
  const asParticipant = group.data?.isJoined ?? isInvited;
  const order = missing ? undefined : (group.data?.order ?? item);
  const people = useScreenData(
    { id: order?.id, shareUuid: order?.shareUuid, mayTakePart: asParticipant && isLoggedIn },
    loadPeople,
    { loadWhenSignedOut: asParticipant, whenEmpty: 'failed' },
  );

  const own = people.data?.own;
  const awaited = useSyncExternalStore(groupBuyPayments.subscribe, groupBuyPayments.getBlockingPayments);
  const noteEnd = useEffectEvent((paidFor: Id, paymentStatus: string) => {
    if (paidFor !== orderId) return;
    // It holds until newer has come.
    group.setData((known) => ({ ...known, order: { ...known.order, paymentStatus } }));
    void group.reload();
    void people.reload();
  });
  useEffect(
    () => groupBuyPayments.onEnd(({ thing }, end) => noteEnd(thing.orderId, end === 'paid' ? end : 'cancelled')),
    [],
  );

  return {
    asParticipant,
    /** Why there is nothing to show, and never will be. */
    missing: missing || undefined,
    group,
    orderId,
    order,
    /** People have just paid, as it seems, and the money isn't there yet. */
    isAwaited: awaited.some(({ thing }) => thing.orderId === orderId),
    own,
    mayJoin: asParticipant && order?.status === 'ongoing' && !isGroupBuyClosed(order) && !takesPart(own),
    /** Nobody knows whether the user takes part: what was so before may have changed since. */
    isOwnUnknown: asParticipant && isLoggedIn && !own && (people.isLoading || people.failure !== undefined),
    isOwnLoading: asParticipant && isLoggedIn && people.isLoading,
    roster: people.data?.roster,
    readPeople: people.loadNow,
    reload: async () => {
      await Promise.all([group.reload(), people.reload()]);
    },
  };
}

export type GroupBuy = ReturnType<typeof useGroupBuy>;

/** The members card counts by the platform's roster, and by the order where there is none. */
export const peopleIn = (order: GroupBuyOrder, roster?: GroupBuyRoster) => ({
  wanted: Math.max(1, Number(roster?.groupCount) || order.groupCount),
  there: Number(trimmed(roster?.participantCount) || order.participants),
});
