import type { AlertButton, AlertOptions } from './alert';
import { createSamePageCheck, createSameUserCheck, createStillValidCheck } from './dialogValidity';

export interface PendingAlert extends AlertOptions {
  title: string;
  message: string;
  buttons: AlertButton[];
  cancelable: boolean;
  /** Closed without a choice. */
  cancel: () => void;
  /**
   * Nobody can mean its answer any more: it was told to somebody in whose place another one has signed in, is a question
   * whose page has gone, or was answered by what happened.
   */
  isObsolete: () => boolean;
}

/** What a server sends as a message may be no text, and nothing else can be shown. */
const toText = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';

/** An alert in the form that phones and browsers show. One whose only button does something closes only by it. */
export function createPendingAlert(
  title: string,
  message?: string,
  buttons: AlertButton[] = [{ text: '好的' }],
  options: AlertOptions = {},
): PendingAlert {
  const mustBePressed = buttons.length === 1 && buttons[0]?.onPress !== undefined;
  const no = buttons.find(({ style }) => style === 'cancel');
  const { cancelable = !mustBePressed, isGlobal = false, isStillAsked = createSamePageCheck(), onDismiss } = options;
  const holds = createStillValidCheck(options.originId);
  const isForThem = createSameUserCheck();
  return {
    ...options,
    cancelable,
    title: toText(title) || '提示',
    message: toText(message),
    buttons,
    cancel: () => (onDismiss ?? no?.onPress)?.(),
    isObsolete: () => !isGlobal && (!isForThem() || !holds() || (no !== undefined && cancelable && !isStillAsked())),
  };
}
