import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import { showAlert } from '../../platform/alerts/alert';

/** Whether the mall has taken a change of the cart; says why it hasn't. */
export function isTaken({ success, message, requiresLogin }: ApiResult): boolean {
  if (!success && !requiresLogin) showAlert('提示', message || REQUEST_FAILED_MESSAGE);
  return success;
}
