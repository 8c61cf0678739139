type Idle = (work: () => void, options?: { timeout: number }) => unknown;

/** Safari and Node.js know no idle time. */
const whenIdle: Idle = globalThis.requestIdleCallback ?? ((work) => setTimeout(work, 1));

/** Runs work once the screen has come to rest, so that no animation stutters for it, or after `limitMs` all the same. */
export const afterInteractions = (work: () => void, limitMs?: number): void =>
  void whenIdle(work, limitMs === undefined ? undefined : { timeout: limitMs });
