import type { AlertButton, AlertOptions } from './alert';
import { rememberMatter, rememberPage, rememberPerson } from './page';

export interface WaitingAlert extends AlertOptions {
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
  isPast: () => boolean;
}

/** What a server sends as a message may be no text, and nothing else can be shown. */
const words = (value: unknown): string =>
  typeof value === 'string' ? value : typeof value === 'number' ? String(value) : '';

/** An alert in the form that phones and browsers show. One whose only button does something closes only by it. */
export function readAlert(
  title: string,
  message?: string,
  buttons: AlertButton[] = [{ text: '好的' }],
  options: AlertOptions = {},
): WaitingAlert {
  const mustBePressed = buttons.length === 1 && buttons[0]?.onPress !== undefined;
  const no = buttons.find(({ style }) => style === 'cancel');
  const { cancelable = !mustBePressed, stays = false, isAsked = rememberPage(), onDismiss } = options;
  const holds = rememberMatter(options.about);
  const isForThem = rememberPerson();
  return {
    ...options,
    cancelable,
    title: words(title) || '提示',
    message: words(message),
    buttons,
    cancel: () => (onDismiss ?? no?.onPress)?.(),
    isPast: () => !stays && (!isForThem() || !holds() || (no !== undefined && cancelable && !isAsked())),
  };
}
