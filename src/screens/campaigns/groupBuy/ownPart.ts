import { apiService } from '../../../api/ApiService';
import type { GroupBuyParticipantRecord } from '../../../api/base/talentGroupBuy';
import { isInconclusive, type ApiResult } from '../../../api/core/ApiResult';
import type { Id } from '../../../api/core/fields';
import { holdsPart } from '../../../services/campaigns/groupBuyOrder';

/** What the user has in a group. Whoever takes no part is refused; who is only put off may have paid all the same. */
export async function readOwnPart(orderId: Id): Promise<ApiResult<GroupBuyParticipantRecord | undefined>> {
  const answer = await apiService.getTalentGroupBuyMyParticipant(orderId);
  if (isInconclusive(answer)) return { ...answer, success: false, data: undefined };
  return { success: true, data: (answer.success && answer.data) || undefined };
}

export const takesPart = (own?: GroupBuyParticipantRecord): boolean =>
  own !== undefined && holdsPart(own.paymentStatus);
