import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import { isRefusal, saysNone, type ApiResult } from '../../../api/core/ApiResult';
import { trimmed, type Id } from '../../../api/core/fields';

/** What the user has in a group. Whoever takes no part is refused; who is only put off may have paid all the same. */
export async function readOwnPart(orderId: Id): Promise<ApiResult<GroupBuyParticipantRecord | undefined>> {
  const answer = await apiService.getTalentGroupBuyMyParticipant(orderId);
  const isPutOff = isRefusal(answer) && !saysNone(answer);
  if (isPutOff || answer.unanswered || answer.turnedAway || answer.requiresLogin)
    return { ...answer, success: false, data: undefined };
  return { success: true, data: (answer.success && answer.data) || undefined };
}

/** Whoever has left, or never paid, may join again. */
export const takesPart = (own?: GroupBuyParticipantRecord): boolean =>
  own !== undefined && !['expired', 'cancelled', 'refunding', 'refunded'].includes(trimmed(own.paymentStatus));
