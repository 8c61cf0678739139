import { Alert, Platform } from 'react-native';

import { isInFront, onForeground } from '../device/foreground';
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
  /** The matter that it speaks of: once `tell` tells more of that, this is past. */
  about?: string;
  /** Of a question: whether people still see what they were asked from. Without it, that is the page of this moment. */
  isAsked?: () => boolean;
  /** It was closed without any of its buttons. */
  onDismiss?: () => void;
}

/**
 * The phone's own alert, with a single "好的" where no buttons are given, for a hint right at a press. What comes later is
 * asked and told by way of its `Matter`. Android draws three buttons and drops the rest: take a `ChoiceSheet` for more.
 */
export function showAlert(title: string, message?: string, buttons?: AlertButton[], options?: AlertOptions): void {
  if (message === SESSION_ENDED) return options?.onDismiss?.();
  unanswered.push(readAlert(title, message, buttons, options));
  openNewest();
}

let latest: WaitingAlert | undefined;
/** Android lets one alert stand, and closes it for the next. Nobody has answered these, so they come back. */
const unanswered: WaitingAlert[] = [];
let stopWaiting = () => {};

function openNewest(): void {
  stopWaiting();
  // Android never draws what is told while people are in another app, and says so to nobody.
  if (Platform.OS === 'android' && !isInFront()) {
    stopWaiting = onForeground(openNewest);
    return;
  }
  const former = latest;
  while (latest === former) {
    const next = unanswered.pop();
    if (!next) return;
    if (next.isPast()) next.cancel();
    else open(next);
  }
}

function open(alert: WaitingAlert): void {
  latest = alert;
  const close = (answer?: () => void) => {
    // The phone's own can't be taken away: once it is past, every answer means no.
    if (alert.isPast()) alert.cancel();
    else answer?.();
    if (latest !== alert) return;
    latest = undefined;
    openNewest();
  };
  const buttons = alert.buttons.map(({ onPress, ...button }) => ({ ...button, onPress: () => close(onPress) }));
  Alert.alert(alert.title, alert.message, buttons, {
    cancelable: alert.cancelable,
    onDismiss: () => (latest === alert || alert.isPast() ? close(alert.cancel) : void unanswered.push(alert)),
  });
}
