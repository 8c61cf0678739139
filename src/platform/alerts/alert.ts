import { Alert } from 'react-native';

import { SESSION_ENDED } from './sessionEnded';
import { readAlert, type WaitingAlert } from './waitingAlert';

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
  stays?: boolean;
  /** It was closed without any of its buttons. */
  onDismiss?: () => void;
}

/**
 * The phone's own alert, with a single "好的" where no buttons are given. Android draws three buttons and drops the rest:
 * take a `ChoiceSheet` for more.
 */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  if (message === SESSION_ENDED) return options?.onDismiss?.();
  open(readAlert(title, message, buttons, options));
}

let latest: WaitingAlert | undefined;
/** Android lets one alert stand, and closes it for the next. Nobody has answered these, so they come back. */
const covered: WaitingAlert[] = [];

function open(alert: WaitingAlert): void {
  latest = alert;
  const close = (answer?: () => void) => {
    // The phone's own can't be taken away: once it is past, every answer means no.
    if (alert.isPast()) alert.cancel();
    else answer?.();
    if (latest !== alert) return;
    latest = undefined;
    while (!latest) {
      const next = covered.pop();
      if (!next) return;
      if (next.isPast()) next.cancel();
      else open(next);
    }
  };
  const buttons = alert.buttons.map(({ onPress, ...button }) => ({ ...button, onPress: () => close(onPress) }));
  Alert.alert(alert.title, alert.message, buttons, {
    cancelable: alert.cancelable,
    onDismiss: () => (latest === alert || alert.isPast() ? close(alert.cancel) : void covered.push(alert)),
  });
}
