export const isInFront = () => document.visibilityState === 'visible';

const listeners = new Set<() => void>();

document.addEventListener('visibilitychange', () => {
  if (document.visibilityState === 'visible') comeToFront();
});

/** The page is seen again: its tab was opened, or what lay over it has gone. */
export function comeToFront(): void {
  for (const listener of listeners) listener();
}

export function onForeground(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}
