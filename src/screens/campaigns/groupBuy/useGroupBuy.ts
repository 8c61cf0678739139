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
import { readPositiveId } from '../../../services/campaigns/readOrderFields';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';
import { isParticipating, loadParticipation } from './participation';

interface Group {
  /** Whether somebody else has started the group. Also true if the user is only invited, and hasn't joined yet. */
  isJoined: boolean;
  order: GroupBuyOrder;
}

interface Members {
  participation?: GroupBuyParticipantRecord;
  roster?: GroupBuyRoster;
}

/** Shorter share codes are invalid. */
const MIN_SHARE_UUID_LENGTH = 8;

interface GroupQuery {
  isInvited: boolean;
  orderId?: Id;
  shareUuid: string;
  /** Whether the screen was opened with a share code in addition to the order id. Notifications contain both. */
  hasBothIds: boolean;
}

async function loadGroup({ orderId, shareUuid }: GroupQuery, isJoined: boolean): Promise<ApiResult<Group>> {
  const { data, ...response } = isJoined
    ? await apiService.getTalentGroupBuyOrderByShareUuid(shareUuid)
    : await apiService.getTalentGroupBuyOrderDetail(orderId!);
  const read = isJoined ? joinedGroupBuyFromApi : groupBuyOrderFromApi;
  return { ...response, data: data ? { order: read(data), isJoined } : undefined };
}

async function loadGroupByEitherId(opened: GroupQuery): Promise<ApiResult<Group>> {
  if (opened.isInvited) return loadGroup(opened, true);
  const ownGroup = await loadGroup(opened, false);
  const mayBeJoined = !ownGroup.data && !ownGroup.outcomeUnknown && !ownGroup.requiresLogin && opened.hasBothIds;
  return mayBeJoined ? loadGroup(opened, true) : ownGroup;
}

interface MembersQuery {
  id?: Id;
  shareUuid?: string;
  /** Whether to load the user's participation. Only a signed-in user who hasn't started the group can have one. */
  needsParticipation: boolean;
}

async function loadMembers({ id, shareUuid = '', needsParticipation }: MembersQuery): Promise<ApiResult<Members>> {
  if (!id) return { success: true, data: {} };
  const [participation, roster] = await Promise.all([
    needsParticipation ? loadParticipation(id) : undefined,
    shareUuid.length >= MIN_SHARE_UUID_LENGTH ? apiService.getTalentGroupBuyRoster(id, shareUuid) : undefined,
  ]);
  if (participation?.success === false) return { ...participation, data: undefined };
  return {
    success: true,
    data: {
      participation: participation?.data,
      roster: Array.isArray(roster?.data?.members) ? roster.data : undefined,
    },
  };
}

/**
 * Loads the group buy for which the screen was opened, and its members.
 *
 * The user who has started the group loads it by order id. Other users load it by the share code of their invitation.
 * Notifications contain both ids, because all members get the same notification: the app then tries the order id first.
 */
export function useGroupBuy() {
  const params = useParams('DrGroupBuyDetail');
  const { isLoggedIn } = useAuth();
  const isInvited = params.fromParticipation === true;
  const item = params.item && groupBuyOrderFromApi(params.item);
  const orderId = readPositiveId(params.orderId) ?? readPositiveId(item?.id);
  const shareUuid = item?.shareUuid || trimmed(params.shareUuid);

  const paramError = isInvited ? !shareUuid && '缺少参与码' : !orderId && '缺少订单信息';
  const group = useScreenData(
    { isInvited, orderId, shareUuid, hasBothIds: trimmed(params.shareUuid) !== '', paramError },
    async (opened) =>
      opened.paramError ? { success: false, message: opened.paramError } : loadGroupByEitherId(opened),
    { loadWhenSignedOut: isInvited, whenEmpty: 'failed' },
  );
  const isParticipant = group.data?.isJoined ?? isInvited;
  const order = paramError ? undefined : (group.data?.order ?? item);
  const members = useScreenData(
    { id: order?.id, shareUuid: order?.shareUuid, needsParticipation: isParticipant && isLoggedIn },
    loadMembers,
    { loadWhenSignedOut: isParticipant, whenEmpty: 'failed' },
  );

  const participation = members.data?.participation;
  const blockingPayments = useSyncExternalStore(groupBuyPayments.subscribe, groupBuyPayments.getBlockingPayments);
  const handlePaymentEnd = useEffectEvent((paidFor: Id, paymentStatus: string) => {
    if (paidFor !== orderId) return;
    // Show the new payment status until the reload has finished.
    group.setData((known) => ({ ...known, order: { ...known.order, paymentStatus } }));
    void group.reload();
    void members.reload();
  });
  useEffect(
    () => groupBuyPayments.onEnd(({ info }, end) => handlePaymentEnd(info.orderId, end === 'paid' ? end : 'cancelled')),
    [],
  );

  return {
    isParticipant,
    /** Error message if the route parameters are incomplete, so that nothing can be loaded. */
    paramError: paramError || undefined,
    group,
    orderId,
    order,
    /** Whether the user has probably just paid, but the server hasn't confirmed the payment yet. */
    isPaymentPending: blockingPayments.some(({ info }) => info.orderId === orderId),
    participation,
    canJoin:
      isParticipant && order?.status === 'ongoing' && !isGroupBuyClosed(order) && !isParticipating(participation),
    /**
     * Whether the app doesn't know if the user has joined. True while loading and after an error, unless the user's
     * participation was loaded before. An earlier "not joined" doesn't count, because it may be outdated.
     */
    isParticipationUnknown:
      isParticipant && isLoggedIn && !participation && (members.isLoading || members.failure !== undefined),
    isParticipationLoading: isParticipant && isLoggedIn && members.isLoading,
    roster: members.data?.roster,
    reloadMembers: members.loadNow,
    reload: async () => {
      await Promise.all([group.reload(), members.reload()]);
    },
  };
}

export type GroupBuy = ReturnType<typeof useGroupBuy>;

/** Returns how many members the group needs and has. Uses the list of members, or the order if that list is missing. */
export const getMemberCounts = (order: GroupBuyOrder, roster?: GroupBuyRoster) => ({
  needed: Math.max(1, Number(roster?.groupCount) || order.groupCount),
  joined: Number(trimmed(roster?.participantCount) || order.participants),
});
