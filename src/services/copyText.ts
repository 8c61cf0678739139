import { trimmed } from '../api/core/fields';
import { showAlert } from '../platform/alerts/alert';
import { tell } from '../platform/alerts/ask';
import { press } from '../platform/alerts/matter';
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
  const pressed = { ...press(), called: '复制' };
  const text = trimmed(value);
  if (!text) {
    if (empty) showAlert('提示', empty);
    return false;
  }
  const copied = await writeToClipboard(text);
  if (!copied) tell(pressed, '提示', '复制失败，请长按文字复制');
  else if (done) tell(pressed, title, done);
  return copied;
}
