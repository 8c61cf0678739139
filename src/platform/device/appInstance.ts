/** Identifies this run of the app. Empty on phones, where the app can't run twice at the same time. */
export const INSTANCE_ID = '';

/** Whether the browser tab with this id is still open. Always `false` on phones, which have no tabs. */
export const isInstanceRunning = async (_instanceId: string): Promise<boolean> => false;

/** Runs `work` at once: a phone has no second tab that could do the same work at the same time. */
export const withCrossTabLock = <T>(_name: string, work: () => Promise<T>): Promise<T> => work();
