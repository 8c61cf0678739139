/** How long it may take until the server certainly shows a change: several machines may run the server. */
const VISIBLE_AFTER_MS = 1500;
/** Timers may fire a few milliseconds early. */
const TIMER_TOLERANCE_MS = 10;

let changedAt = Number.NEGATIVE_INFINITY;
let unconfirmedChangeAt = Number.NEGATIVE_INFINITY;
let timer: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<() => void>();

/**
 * Called after each request that may have changed data on the server. Set `isOutcomeUnknown` if the request may also
 * have failed, for example because no response arrived.
 */
export function reportServerDataChange(isOutcomeUnknown = false): void {
  changedAt = Date.now();
  if (isOutcomeUnknown) unconfirmedChangeAt = changedAt;
  clearTimeout(timer);
  timer = setTimeout(() => {
    for (const listener of listeners) listener();
  }, VISIBLE_AFTER_MS + TIMER_TOLERANCE_MS);
}

/**
 * Calls `listener` when the server certainly shows the user's latest change. Data that was loaded earlier may lack this
 * change. The returned function unsubscribes.
 */
export function onLastChangeVisible(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Resolves when the server certainly shows the user's latest change. */
export const waitUntilChangeVisible = (): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, Math.max(0, changedAt + VISIBLE_AFTER_MS - Date.now())));

export const isAfterLastChange = (time: number): boolean => time >= changedAt;

export const lastChangeAt = (): number => changedAt;

/**
 * Whether data that was requested at `askedAt` may still lack the change made at `changeAt`, because the server may
 * show a change only after a moment.
 *
 * Returns false if the outcome of this change or a later one is unknown: only the data shows then what has happened.
 * The order of the two times doesn't matter, because the phone's clock may have been set back.
 */
export const mayLackChange = (changeAt: number, askedAt: number): boolean =>
  changeAt > unconfirmedChangeAt && Math.abs(askedAt - changeAt) < VISIBLE_AFTER_MS;
