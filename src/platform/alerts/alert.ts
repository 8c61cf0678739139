import { Alert, Platform } from 'react-native';

import { isInFront, onForeground } from '../device/foreground';
import { createPendingAlert, type PendingAlert } from './pendingAlert';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

export interface AlertButton {
  text: string;
  style?: 'default' | 'cancel' | 'destructive';
  onPress?: () => void;
  /** The answer that can do no harm: it stands out, where the last one would otherwise. */
  isPreferred?: boolean;
}

export interface AlertOptions {
  /** Off when one of the buttons must be chosen, as it is when there is only one and it does something. */
  cancelable?: boolean;
  /**
   * It is about no page, and for whoever is there. Any other question that can be cancelled goes with the page on which it
   * was asked, and whatever is told goes when another person signs in.
   */
  isGlobal?: boolean;
  /** The matter that it speaks of: once `tell` tells more of that, this is past. */
  originId?: string;
  /** Of a question: whether people still see what they were asked from. Without it, that is the page of this moment. */
  isStillAsked?: () => boolean;
  /** It was closed without any of its buttons. */
  onDismiss?: () => void;
}

/**
 * The phone's own alert, with a single "好的" where no buttons are given, for a hint right at a press. What comes later is
 * asked and told by way of its `Matter`. Android draws three buttons and drops the rest: take a `ChoiceSheet` for more.
 */
export function presentAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  if (message === SESSION_ENDED_MESSAGE) return options?.onDismiss?.();
  pendingAlerts.push(createPendingAlert(title, message, buttons, options));
  presentNewest();
}

let shownAlert: PendingAlert | undefined;
/** Android lets one alert stand, and closes it for the next. Nobody has answered these, so they come back. */
const pendingAlerts: PendingAlert[] = [];
let stopWaiting = () => {};

function presentNewest(): void {
  stopWaiting();
  // Android never draws what is told while people are in another app, and says so to nobody.
  if (Platform.OS === 'android' && !isInFront()) {
    stopWaiting = onForeground(presentNewest);
    return;
  }
  const former = shownAlert;
  while (shownAlert === former) {
    const next = pendingAlerts.pop();
    if (!next) return;
    if (next.isObsolete()) next.cancel();
    else present(next);
  }
}

function present(alert: PendingAlert): void {
  shownAlert = alert;
  const close = (answer?: () => void) => {
    // The phone's own can't be taken away: once it is past, every answer means no.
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
