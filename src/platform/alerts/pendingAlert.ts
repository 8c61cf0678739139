import type { AlertButton, AlertOptions } from './alert';
import { createSamePageCheck, createSameUserCheck, createStillValidCheck } from './dialogValidity';

export interface PendingAlert extends AlertOptions {
  title: string;
  message: string;
  buttons: AlertButton[];
  cancelable: boolean;
  /** Call this when the alert closes without an answer. Calls `onDismiss`, or else `onPress` of the cancel button. */
  cancel: () => void;
  /**
   * Whether it is too late for an answer: another user has signed in, the user has left the page of the question, or
   * the outcome is already known.
   */
  isObsolete: () => boolean;
}

/** Converts a message from the server to text: alerts can't show other values. */
const toText = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';

/**
 * Fills in the default values of an alert. If its only button does something, the alert can only be closed with this
 * button.
 */
export function createPendingAlert(
  title: string,
  message?: string,
  buttons: AlertButton[] = [{ text: '好的' }],
  options: AlertOptions = {},
): PendingAlert {
  const mustBePressed = buttons.length === 1 && buttons[0]?.onPress !== undefined;
  const cancelButton = buttons.find(({ style }) => style === 'cancel');
  const { cancelable = !mustBePressed, isGlobal = false, isStillRelevant = createSamePageCheck(), onDismiss } = options;
  const isStillValid = createStillValidCheck(options.originId);
  const isSameUser = createSameUserCheck();
  return {
    ...options,
    cancelable,
    title: toText(title) || '提示',
    message: toText(message),
    buttons,
    cancel: () => (onDismiss ?? cancelButton?.onPress)?.(),
    isObsolete: () =>
      !isGlobal &&
      (!isSameUser() || !isStillValid() || (cancelButton !== undefined && cancelable && !isStillRelevant())),
  };
}
