/** Tells this run of the app from others. On a phone a new one begins only when the last has ended. */
export const THIS_RUN = '';

export const isStillRunning = async (_run: string): Promise<boolean> => false;

/** Nobody else does work of this name meanwhile. */
export const alone = <T>(_name: string, work: () => Promise<T>): Promise<T> => work();
