import { createRandomId } from '../crypto/randomId';
import { isSiteDataBlocked } from '../storage/siteData.web';

/** Identifies this browser tab. The app may be open in several tabs at the same time. */
export const INSTANCE_ID = createRandomId();

/**
 * Each open tab holds a lock, by which other tabs find it. Browsers have locks only on HTTPS pages and on localhost.
 */
const locks = isSiteDataBlocked ? undefined : (navigator.locks as LockManager | undefined);
const getLockName = (instanceId: string) => `run ${instanceId}`;

// Hold this lock until the tab is closed or crashes. It shows other tabs that this one is running.
void locks?.request(getLockName(INSTANCE_ID), () => new Promise(() => {}));

export async function isInstanceRunning(instanceId: string): Promise<boolean> {
  const { held = [] } = (await locks?.query()) ?? {};
  return held.some(({ name }) => name === getLockName(instanceId));
}

export const withCrossTabLock = async <T>(name: string, work: () => Promise<T>): Promise<T> =>
  locks ? locks.request(name, work) : work();
