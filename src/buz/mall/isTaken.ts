import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { tell } from '../../platform/alerts/ask';
import type { Matter } from '../../platform/alerts/matter';

/** Whether the mall has taken a change of the cart; says why it hasn't. */
export function isTaken({ success, message, requiresLogin }: ApiResult, matter: Matter): boolean {
  if (!success && !requiresLogin) tell(matter, '提示', message || REQUEST_FAILED_MESSAGE);
  return success;
}
