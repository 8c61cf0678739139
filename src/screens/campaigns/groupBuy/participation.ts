import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import { isInconclusive, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { isPaymentActive } from '../../../services/campaigns/groupBuyOrder';

/**
 * Loads the user's participation in a group buy. If the server refuses, the user doesn't participate, and `data` is
 * undefined.
 *
 * If the server only asks to try again later, returns a failure, because the user may have paid.
 */
export async function loadParticipation(orderId: Id): Promise<ApiResult<GroupBuyParticipantRecord | undefined>> {
  const answer = await apiService.getTalentGroupBuyMyParticipant(orderId);
  if (isInconclusive(answer)) return { ...answer, success: false, data: undefined };
  return { success: true, data: (answer.success && answer.data) || undefined };
}

export const isParticipating = (participation?: GroupBuyParticipantRecord): boolean =>
  participation !== undefined && isPaymentActive(participation.paymentStatus);
