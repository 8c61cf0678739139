/** A platform of several servers may show a change only a moment after it has taken it. */
const VISIBLE_AFTER_MS = 1500;
/** Timers may ring a moment too soon for the clock. */
const TIMER_TOLERANCE_MS = 10;

let changedAt = Number.NEGATIVE_INFINITY;
let doubtedAt = Number.NEGATIVE_INFINITY;
let timer: ReturnType<typeof setTimeout> | undefined;
const listeners = new Set<() => void>();

/** People have just changed something, or may have: nobody knows what became of a call without an answer (`isInDoubt`). */
export function recordChange(isInDoubt = false): void {
  changedAt = Date.now();
  if (isInDoubt) doubtedAt = changedAt;
  clearTimeout(timer);
  timer = setTimeout(() => {
    for (const listener of listeners) listener();
  }, VISIBLE_AFTER_MS + TIMER_TOLERANCE_MS);
}

/** Called once their last change surely shows. What was asked since may have been answered as it was before. */
export function onChangeVisible(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Over as soon as it does. */
export const waitUntilChangeVisible = (): Promise<void> =>
  new Promise((resolve) => setTimeout(resolve, Math.max(0, changedAt + VISIBLE_AFTER_MS - Date.now())));

export const isAfterLastChange = (time: number): boolean => time >= changedAt;

export const lastChangeAt = (): number => changedAt;

/**
 * Whether what was asked at this time may have been answered as it was before that change. Once another one is in doubt,
 * which may have undone it, the answer holds. The clock may have been set.
 */
export const mayPredateChange = (change: number, askedAt: number): boolean =>
  change > doubtedAt && Math.abs(askedAt - change) < VISIBLE_AFTER_MS;
