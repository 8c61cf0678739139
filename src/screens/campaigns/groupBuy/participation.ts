import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import { isExistenceUnknown, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { hasPlaceInGroup } from '../../../services/campaigns/groupBuyOrder';

/**
 * Loads the user's participation in a group buy. If the user hasn't joined, `data` is undefined.
 *
 * If the server doesn't say whether the user has joined, for example after a timeout, returns a failure: the user may
 * have paid already.
 */
export async function loadParticipation(orderId: Id): Promise<ApiResult<GroupBuyParticipantRecord | undefined>> {
  const response = await apiService.getTalentGroupBuyMyParticipant(orderId);
  if (isExistenceUnknown(response)) return { ...response, success: false, data: undefined };
  return { success: true, data: (response.success && response.data) || undefined };
}

export const isParticipating = (participation?: GroupBuyParticipantRecord): boolean =>
  participation !== undefined && hasPlaceInGroup(participation.paymentStatus);
