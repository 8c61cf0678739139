import { randomText } from '../crypto/randomText';

/** Each window of a browser is a run of its own, and several may be open at once. */
export const THIS_RUN = randomText();

/** Only pages that came over HTTPS, or from this computer, can tell of each other. */
const locks = navigator.locks as LockManager | undefined;
const lockOf = (run: string) => `run ${run}`;

// The browser takes it back when the page ends, however that comes.
void locks?.request(lockOf(THIS_RUN), () => new Promise(() => {}));

async function locksHeld(): Promise<(string | undefined)[]> {
  const { held = [] } = (await locks?.query()) ?? {};
  return held.map(({ name }) => name);
}

export const isStillRunning = async (run: string): Promise<boolean> => (await locksHeld()).includes(lockOf(run));

export const isOnlyRun = async (): Promise<boolean> =>
  !(await locksHeld()).some((name) => name?.startsWith(lockOf('')) && name !== lockOf(THIS_RUN));

export const alone = async <T>(name: string, work: () => Promise<T>): Promise<T> =>
  locks ? locks.request(name, work) : work();
