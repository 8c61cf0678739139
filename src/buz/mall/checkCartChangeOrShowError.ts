import { REQUEST_FAILED_MESSAGE, type ApiResult } from '../../api/core/ApiResult';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';

/** Returns whether the server has accepted a change of the cart. Otherwise, shows the reason to the user. */
export function checkCartChangeOrShowError(
  { success, message, requiresLogin }: ApiResult,
  origin: DialogOrigin,
): boolean {
  if (!success && !requiresLogin) showAlert(origin, '提示', message || REQUEST_FAILED_MESSAGE);
  return success;
}
