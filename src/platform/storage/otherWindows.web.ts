import type {
  letOthersWait as announce,
  onStoredElsewhere as onChange,
  otherWindowsStore as untilStored,
} from './otherWindows';

export const onStoredElsewhere: typeof onChange = (keys, listener) => {
  const hear = ({ key }: StorageEvent) => {
    // Without a key, all of it was cleared.
    if (key === null || keys.includes(key)) listener();
  };
  addEventListener('storage', hear);
  return () => removeEventListener('storage', hear);
};

/** Windows hold it side by side while they work. Whoever wants it alone gets it after all of them. */
const WORK = 'lumora work';

/** Browsers have locks only for pages that came over HTTPS. A window that closes gives its own back. */
const locks = navigator.locks as LockManager | undefined;

export const letOthersWait: typeof announce = (work) =>
  void locks?.request(WORK, { mode: 'shared' }, () => work).catch(() => {});

/** What another window has stored is heard of a little later. */
const HEARING_MS = 1_000;

export const otherWindowsStore: typeof untilStored = (keys, limitMs) =>
  new Promise((resolve) => {
    let hearing: ReturnType<typeof setTimeout> | undefined;
    const end = () => {
      stop();
      clearTimeout(hearing);
      resolve();
    };
    const stop = onStoredElsewhere(keys, end);
    const wait = () => void (hearing = setTimeout(end, HEARING_MS));
    // The limit ends the wait with an error.
    void Promise.resolve(locks?.request(WORK, { signal: AbortSignal.timeout(limitMs) }, () => {})).then(wait, end);
  });
