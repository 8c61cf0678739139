import type { AlertButton, AlertOptions } from './alert';

export interface WaitingAlert extends AlertOptions {
  title: string;
  message: string;
  buttons: AlertButton[];
  cancelable: boolean;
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
  return { cancelable: !mustBePressed, ...options, title: words(title) || '提示', message: words(message), buttons };
}
