import { createStore } from 'zustand/vanilla';

import { SESSION_ENDED_MESSAGE } from '../platform/alerts/sessionEndedMessage';

export interface Toast {
  text: string;
  kind: 'done' | 'failed' | 'busy';
  /** For what people need not read before the page that has just opened: it leaves the page's title free. */
  atFoot?: boolean;
}

const SHOWN_MS = { done: 2000, failed: 3000 };

/** What is being said, for the kit's `ToastHost`. */
export const shownToast = createStore<Toast | undefined>(() => undefined);

/**
 * Says in a few words how something went, in the way of nobody. A newer one takes its place; `busy` stays until the
 * function that it yields is called, or the outcome is shown.
 */
export function showToast(text: string, kind: Toast['kind'] = 'done', more?: Pick<Toast, 'atFoot'>): () => void {
  if (text === SESSION_ENDED_MESSAGE) return () => {};
  const toast = { text, kind, ...more };
  const hide = () => {
    if (shownToast.getState() === toast) shownToast.setState(undefined, true);
  };
  shownToast.setState(toast, true);
  if (kind !== 'busy') setTimeout(hide, SHOWN_MS[kind]);
  return hide;
}
