let isInForeground = document.visibilityState === 'visible';

export const isAppInForeground = () => isInForeground;

const returns = new Set<() => void>();
const departures = new Set<() => void>();

document.addEventListener('visibilitychange', () =>
  document.visibilityState === 'visible' ? enterForeground() : enterBackground(),
);

/**
 * Called when the page becomes visible again: the user has returned to its tab, or has closed a page that covered the
 * app.
 */
export function enterForeground(): void {
  isInForeground = true;
  for (const listener of returns) listener();
}

/** Called when the page is hidden: the user has opened another tab, or a page of another app covers this one. */
export function enterBackground(): void {
  isInForeground = false;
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
