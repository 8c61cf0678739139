import { trimmed } from '../api/core/fields';
import { presentAlert } from '../platform/alerts/alert';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { writeToClipboard } from '../platform/device/clipboard';

/**
 * Copies a value and says so in the words of `done`; where there is nothing to copy, in those of `empty`. Without
 * words it is silent, for places that show by themselves what has happened. Tells whether it was copied.
 */
export async function copyText(
  value: unknown,
  done?: string,
  { title = '提示', empty }: { title?: string; empty?: string } = {},
): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: '复制' };
  const text = trimmed(value);
  if (!text) {
    if (empty) presentAlert('提示', empty);
    return false;
  }
  const copied = await writeToClipboard(text);
  if (!copied) showAlert(origin, '提示', '复制失败，请长按文字复制');
  else if (done) showAlert(origin, title, done);
  return copied;
}
