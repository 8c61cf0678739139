import newMessageSound from '../../assets/new_message.mp3';
import { isInFront } from '../../platform/device/foreground';
import { vibrate } from '../../platform/device/vibrate';

/**
 * A new message is felt and heard while the user looks at the app; otherwise it stays silent. While a voice message is
 * played or recorded, it is only felt.
 */
export function triggerNewMessageNotification(): void {
  if (!isInFront()) return;
  vibrate({ ios: 400, android: 300 });
  import('../../platform/media/sound').then(({ playShortSound }) => playShortSound(newMessageSound)).catch(() => {});
}
