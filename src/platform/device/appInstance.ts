/** Identifies this run of the app. Empty on phones, where the app can't run twice at the same time. */
export const INSTANCE_ID = '';

export const isInstanceRunning = async (_instanceId: string): Promise<boolean> => false;

/** Runs `work` at once: a phone has no second window that could do the same work at the same time. */
export const withCrossTabLock = <T>(_name: string, work: () => Promise<T>): Promise<T> => work();
