import type { onStoredElsewhere as onChange, otherWindowsStore as untilStored } from './otherWindows';

export const onStoredElsewhere: typeof onChange = (keys, listener) => {
  const hear = ({ key }: StorageEvent) => {
    // Without a key, all of it was cleared.
    if (key === null || keys.includes(key)) listener();
  };
  addEventListener('storage', hear);
  return () => removeEventListener('storage', hear);
};

export const otherWindowsStore: typeof untilStored = (keys, limitMs) =>
  new Promise((resolve) => {
    const end = () => {
      stop();
      clearTimeout(limit);
      resolve();
    };
    const stop = onStoredElsewhere(keys, end);
    const limit = setTimeout(end, limitMs);
  });
