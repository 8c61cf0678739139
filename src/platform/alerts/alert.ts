import { Alert } from 'react-native';

import { SESSION_ENDED } from './sessionEnded';
import { readAlert } from './waitingAlert';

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
  /** It is about no page. Any other question that can be cancelled goes with the page on which it was asked. */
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
  const alert = readAlert(title, message, buttons, options);
  // The phone's own can't be taken away: once its page has gone, every answer means no.
  const answers = alert.buttons.map(({ onPress, ...button }) => ({
    ...button,
    onPress: () => (alert.isPast() ? alert.cancel() : onPress?.()),
  }));
  Alert.alert(alert.title, alert.message, answers, alert);
}
