import newMessageSound from '../../assets/new_message.mp3';
import { isAppInForeground } from '../../platform/device/foreground';
import { vibrate } from '../../platform/device/vibrate';

/**
 * Vibrates and plays a sound for a new message, but only while the app is in the foreground. While a voice message is
 * played or recorded, the phone only vibrates.
 */
export function triggerNewMessageNotification(): void {
  if (!isAppInForeground()) return;
  vibrate({ ios: 400, android: 300 });
  import('../../platform/media/sound').then(({ playShortSound }) => playShortSound(newMessageSound)).catch(() => {});
}
