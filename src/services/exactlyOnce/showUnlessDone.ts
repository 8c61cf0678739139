import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import type { ActionResult } from './exactlyOnceAction';

type Undone = Exclude<ActionResult<unknown>, { outcome: 'done' }>;

/**
 * Tells people why a deed isn't done, and yields true unless it is. `refusal` is the title for what the platform has
 * refused; what nobody knows yet is no failure, and never stands under it. What was not sent they have read already.
 */
export function showUnlessDone(
  result: ActionResult<unknown>,
  origin: DialogOrigin,
  refusal = '提示',
): result is Undone {
  if (result.outcome === 'done') return false;
  if ('message' in result && !result.requiresLogin)
    showAlert(origin, result.outcome === 'refused' ? refusal : '提示', result.message);
  return true;
}
