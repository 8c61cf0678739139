import { useSyncExternalStore } from 'react';

type Listener = (count: number) => void;

let count = 0;
const listeners = new Set<Listener>();

/** Returns the number of unread messages from customer service. */
export const getCsUnreadCount = () => count;

/**
 * Calls the listener at once with the current number, then each time the messages are counted. Returns a function that
 * unsubscribes the listener.
 */
export function subscribeToCsUnreadCount(listener: Listener): () => void {
  listeners.add(listener);
  listener(count);
  return () => void listeners.delete(listener);
}

export const useCsUnreadCount = () => useSyncExternalStore(subscribeToCsUnreadCount, getCsUnreadCount);

export function publishCsUnreadCount(next: number): void {
  count = next;
  for (const listener of listeners) listener(next);
}
