type Idle = (work: () => void) => unknown;

/** Safari and Node.js know no idle time. */
const whenIdle: Idle = globalThis.requestIdleCallback ?? ((work) => setTimeout(work, 1));

/** Runs work once the screen has come to rest, so that no animation stutters for it. */
export const afterInteractions = (work: () => void): void => void whenIdle(work);
