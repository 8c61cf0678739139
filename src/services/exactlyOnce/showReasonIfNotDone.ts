import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import type { ActionResult } from './exactlyOnceAction';

type Undone = Exclude<ActionResult<unknown>, { outcome: 'done' }>;

/**
 * Returns false if the action was done. Otherwise shows the reason, and returns true.
 *
 * `refusalTitle` is the title if the action was refused. An unknown outcome is no failure, and gets a neutral title.
 * Nothing is shown if the user has already been told, or if the session has ended.
 */
export function showReasonIfNotDone(
  result: ActionResult<unknown>,
  origin: DialogOrigin,
  refusalTitle = '提示',
): result is Undone {
  if (result.outcome === 'done') return false;
  if ('message' in result && !result.requiresLogin)
    showAlert(origin, result.outcome === 'refused' ? refusalTitle : '提示', result.message);
  return true;
}
