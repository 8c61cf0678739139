import { createStore } from 'zustand/vanilla';

import { SESSION_ENDED_MESSAGE } from '../platform/alerts/sessionEndedMessage';

export interface Toast {
  text: string;
  kind: 'done' | 'failed' | 'busy';
  /** Shows the toast at the bottom, so that it doesn't cover the title of a page that has just opened. */
  isAtBottom?: boolean;
}

const TOAST_DURATION_MS = { done: 2000, failed: 3000 };

/** The toast on the screen, rendered by `ToastHost`. */
export const currentToast = createStore<Toast | undefined>(() => undefined);

/**
 * Shows a short message, which replaces the previous one. A `busy` message stays until the returned function is called
 * or another message replaces it.
 *
 * Ignores the message that the session has ended, because the sign-in page opens by itself.
 */
export function showToast(text: string, kind: Toast['kind'] = 'done', options?: Pick<Toast, 'isAtBottom'>): () => void {
  if (text === SESSION_ENDED_MESSAGE) return () => {};
  const toast = { text, kind, ...options };
  const hide = () => {
    if (currentToast.getState() === toast) currentToast.setState(undefined, true);
  };
  currentToast.setState(toast, true);
  if (kind !== 'busy') setTimeout(hide, TOAST_DURATION_MS[kind]);
  return hide;
}
