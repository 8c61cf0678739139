import { SESSION_ENDED } from '../platform/alerts/sessionEnded';

export interface Toast {
  text: string;
  kind: 'done' | 'failed' | 'busy';
  /** For what people need not read before the page that has just opened: it leaves the page's title free. */
  atFoot?: boolean;
}

const SHOWN_MS = { done: 2000, failed: 3000 };

let current: Toast | undefined;
const listeners = new Set<() => void>();

function change(next?: Toast): void {
  current = next;
  for (const listener of listeners) listener();
}

/**
 * Says in a few words how something went, in the way of nobody. A newer one takes its place; `busy` stays until the
 * function that it yields is called, or the outcome is shown.
 */
export function showToast(text: string, kind: Toast['kind'] = 'done', more?: Pick<Toast, 'atFoot'>): () => void {
  if (text === SESSION_ENDED) return () => {};
  const toast = { text, kind, ...more };
  const hide = () => {
    if (current === toast) change();
  };
  change(toast);
  if (kind !== 'busy') setTimeout(hide, SHOWN_MS[kind]);
  return hide;
}

export const toasts = {
  current: () => current,
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
