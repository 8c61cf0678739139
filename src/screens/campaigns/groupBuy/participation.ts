import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import { isInconclusive, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { hasPlaceInGroup } from '../../../services/campaigns/groupBuyOrder';

/**
 * Loads the user's participation in a group buy. If the server says that there is none, `data` is undefined.
 *
 * If the answer doesn't tell, for example after a timeout, returns a failure, because the user may have paid.
 */
export async function loadParticipation(orderId: Id): Promise<ApiResult<GroupBuyParticipantRecord | undefined>> {
  const answer = await apiService.getTalentGroupBuyMyParticipant(orderId);
  if (isInconclusive(answer)) return { ...answer, success: false, data: undefined };
  return { success: true, data: (answer.success && answer.data) || undefined };
}

export const isParticipating = (participation?: GroupBuyParticipantRecord): boolean =>
  participation !== undefined && hasPlaceInGroup(participation.paymentStatus);
