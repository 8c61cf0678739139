import { useSyncExternalStore } from 'react';

type Listener = (count: number) => void;

let count = 0;
const listeners = new Set<Listener>();

/** How many messages from customer service wait unread. */
export const getCsUnreadCount = () => count;

/** Calls back at once with the present count, then whenever it is counted anew. Returns how to stop. */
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
