type Idle = (work: () => void, options?: { timeout: number }) => unknown;

/** Safari and Node.js have no `requestIdleCallback`. */
const whenIdle: Idle = globalThis.requestIdleCallback ?? ((work) => setTimeout(work, 1));

/** Runs `work` when the app is idle, so that no animation stutters, but after `limitMs` at the latest. */
export const runWhenIdle = (work: () => void, limitMs?: number): void =>
  void whenIdle(work, limitMs === undefined ? undefined : { timeout: limitMs });
