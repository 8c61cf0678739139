import { randomText } from '../crypto/randomText';
import { isSiteDataRefused } from '../storage/siteData.web';

/** Each window of a browser is a run of its own, and several may be open at once. */
export const INSTANCE_ID = randomText();

/** Only pages that came over HTTPS, or from this computer, can tell of each other. */
const locks = isSiteDataRefused ? undefined : (navigator.locks as LockManager | undefined);
const lockOf = (run: string) => `run ${run}`;

// The browser takes it back when the page ends, however that comes.
void locks?.request(lockOf(INSTANCE_ID), () => new Promise(() => {}));

export async function isInstanceRunning(run: string): Promise<boolean> {
  const { held = [] } = (await locks?.query()) ?? {};
  return held.some(({ name }) => name === lockOf(run));
}

export const withCrossWindowLock = async <T>(name: string, work: () => Promise<T>): Promise<T> =>
  locks ? locks.request(name, work) : work();
