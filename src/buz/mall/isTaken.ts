import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';

/** Whether the mall has taken a change of the cart; says why it hasn't. */
export function isTaken({ success, message, requiresLogin }: ApiResult, origin: DialogOrigin): boolean {
  if (!success && !requiresLogin) showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
  return success;
}
