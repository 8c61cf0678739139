let isScreenVisible = document.visibilityState === 'visible';

export const isInFront = () => isScreenVisible;

const returns = new Set<() => void>();
const departures = new Set<() => void>();

document.addEventListener('visibilitychange', () =>
  document.visibilityState === 'visible' ? comeToFront() : leaveFront(),
);

/** The page is seen again: its tab was opened, or what lay over it has gone. */
export function comeToFront(): void {
  isScreenVisible = true;
  for (const listener of returns) listener();
}

/** The page is out of sight: another tab was opened, or another app's page lies over it. */
export function leaveFront(): void {
  isScreenVisible = false;
  for (const listener of departures) listener();
}

export function onForeground(listener: () => void): () => void {
  returns.add(listener);
  return () => void returns.delete(listener);
}

export function onBackground(listener: () => void): () => void {
  departures.add(listener);
  return () => void departures.delete(listener);
}
