/** Tells this run of the app from others. On a phone a new one begins only when the last has ended. */
export const INSTANCE_ID = '';

export const isInstanceRunning = async (_run: string): Promise<boolean> => false;

/** Nobody else does work of this name meanwhile. */
export const withCrossWindowLock = <T>(_name: string, work: () => Promise<T>): Promise<T> => work();
