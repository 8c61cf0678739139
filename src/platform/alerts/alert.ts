import { Alert, Platform } from 'react-native';

import { isAppInForeground, onForeground } from '../device/foreground';
import { createPendingAlert, type PendingAlert } from './pendingAlert';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
  /** Highlights this button instead of the last one. Use it for the answer that does no harm. */
  isPreferred?: boolean;
}

export interface AlertOptions {
  /**
   * Whether the alert can be closed without pressing a button. By default, it can't if its only button does something.
   */
  cancelable?: boolean;
  /**
   * Set this if the alert doesn't belong to a page or a user. Other alerts become obsolete when another user signs in.
   * Questions that can be cancelled also become obsolete when the user leaves the page.
   */
  isGlobal?: boolean;
  /**
   * Id of the `DialogOrigin` that the alert belongs to. After `invalidateDialogs` with this id, the alert is obsolete.
   */
  originId?: string;
  /**
   * For questions: whether the user still sees what the question is about. By default, whether they are still on the
   * same page.
   */
  isStillRelevant?: () => boolean;
  /**
   * Called when the alert is closed without an answer, or is obsolete. By default, the "cancel" button's `onPress` is
   * called.
   */
  onDismiss?: () => void;
}

/**
 * Shows the phone's own alert, with the button 好的 (OK) if `buttons` is missing. Use it only directly after a press, or
 * with `isGlobal`. After an `await`, use the functions in `dialogs.ts`, which know what the user pressed.
 *
 * Android shows at most three buttons: use `ActionSheet` for more.
 */
export function presentAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  if (message === SESSION_ENDED_MESSAGE) return options?.onDismiss?.();
  pendingAlerts.push(createPendingAlert(title, message, buttons, options));
  presentNewest();
}

let shownAlert: PendingAlert | undefined;
/**
 * Alerts that wait to be shown. Android closes an alert when another one appears. If the user hasn't answered the
 * closed alert, it returns to this list.
 */
const pendingAlerts: PendingAlert[] = [];
let stopWaiting = () => {};

function presentNewest(): void {
  stopWaiting();
  // Android doesn't show alerts while the user is in another app, and reports no error.
  if (Platform.OS === 'android' && !isAppInForeground()) {
    stopWaiting = onForeground(presentNewest);
    return;
  }
  const previous = shownAlert;
  while (shownAlert === previous) {
    const next = pendingAlerts.pop();
    if (!next) return;
    if (next.isObsolete()) next.cancel();
    else present(next);
  }
}

function present(alert: PendingAlert): void {
  shownAlert = alert;
  const close = (answer?: () => void) => {
    // The app can't close the phone's own alert. If the alert is obsolete, every button means "cancel".
    if (alert.isObsolete()) alert.cancel();
    else answer?.();
    if (shownAlert !== alert) return;
    shownAlert = undefined;
    presentNewest();
  };
  const buttons = alert.buttons.map(({ onPress, ...button }) => ({ ...button, onPress: () => close(onPress) }));
  Alert.alert(alert.title, alert.message, buttons, {
    cancelable: alert.cancelable,
    onDismiss: () =>
      shownAlert === alert || alert.isObsolete() ? close(alert.cancel) : void pendingAlerts.push(alert),
  });
}
