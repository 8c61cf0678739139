import { trimmed } from '../api/core/fields';
import { presentAlert } from '../platform/alerts/alert';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { writeToClipboard } from '../platform/device/clipboard';

/**
 * Copies a text to the clipboard, and shows `successMessage`, or `emptyMessage` if the text is empty. Leave the
 * messages out if the button itself shows the result. An alert always appears if copying fails. Returns whether the
 * text was copied.
 */
export async function copyText(
  value: unknown,
  successMessage?: string,
  { title = '提示', emptyMessage }: { title?: string; emptyMessage?: string } = {},
): Promise<boolean> {
  const origin = { ...createDialogOrigin(), actionName: '复制' };
  const text = trimmed(value);
  if (!text) {
    if (emptyMessage) presentAlert('提示', emptyMessage);
    return false;
  }
  const copied = await writeToClipboard(text);
  if (!copied) showAlert(origin, '提示', '复制失败，请长按文字复制');
  else if (successMessage) showAlert(origin, title, successMessage);
  return copied;
}
