import type {
  letOtherTabsWaitFor as letOtherTabsWaitForOnPhones,
  onChangedInOtherTab as onChangedInOtherTabOnPhones,
  waitForOtherTabs as waitForOtherTabsOnPhones,
} from './otherTabs';

export const onChangedInOtherTab: typeof onChangedInOtherTabOnPhones = (keys, listener) => {
  const handleStorageEvent = ({ key }: StorageEvent) => {
    // The key is `null` if the whole storage was cleared.
    if (key === null || keys.includes(key)) listener();
  };
  addEventListener('storage', handleStorageEvent);
  return () => removeEventListener('storage', handleStorageEvent);
};

/**
 * Tabs hold this lock in shared mode during work that may change the shared storage. `waitForOtherTabs` requests the
 * lock exclusively, so it gets the lock only when all tabs have finished their work.
 */
const LOCK_NAME = 'lumora work';

/** Browsers have locks only on HTTPS pages and on localhost. The locks of a closed tab are released automatically. */
const locks = navigator.locks as LockManager | undefined;

export const letOtherTabsWaitFor: typeof letOtherTabsWaitForOnPhones = (work) =>
  void locks?.request(LOCK_NAME, { mode: 'shared' }, () => work).catch(() => {});

/** How long to wait for a storage event, which arrives a little after the change in the other tab. */
const STORAGE_EVENT_DELAY_MS = 1_000;

export const waitForOtherTabs: typeof waitForOtherTabsOnPhones = (keys, timeoutMs) =>
  new Promise((resolve) => {
    let timer: ReturnType<typeof setTimeout> | undefined;
    const finish = () => {
      stop();
      clearTimeout(timer);
      resolve();
    };
    const stop = onChangedInOtherTab(keys, finish);
    const waitForStorageEvent = () => void (timer = setTimeout(finish, STORAGE_EVENT_DELAY_MS));
    // After the timeout, the request for the lock rejects, which also ends the wait.
    void Promise.resolve(locks?.request(LOCK_NAME, { signal: AbortSignal.timeout(timeoutMs) }, () => {})).then(
      waitForStorageEvent,
      finish,
    );
  });
