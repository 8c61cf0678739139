import type { onStoredElsewhere as onChange } from './otherWindows';

export const onStoredElsewhere: typeof onChange = (keys, listener) => {
  const hear = ({ key }: StorageEvent) => {
    // Without a key, all of it was cleared.
    if (key === null || keys.includes(key)) listener();
  };
  addEventListener('storage', hear);
  return () => removeEventListener('storage', hear);
};
