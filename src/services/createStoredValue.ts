import { readRows } from '../api/core/fields';
import { log } from '../platform/log';
import { storage } from '../platform/storage/storage';
import { createSerialQueue } from './exactlyOnce/createSerialQueue';

/**
 * A list or record that the phone stores as JSON. Changes run one after another, so that none gets lost.
 *
 * If the phone can't read the value, `read` and `change` reject with a message for the user: a change of an empty value
 * would delete what is stored.
 */
export function createStoredValue<Value extends object>(
  key: string,
  emptyValue: Value,
  place: Pick<typeof storage, 'getItem' | 'setItem' | 'setItemWithFallback'> = storage,
) {
  const runInOrder = createSerialQueue();
  /** The value that was last read or stored. It is used if the phone can't read the value again. */
  let latest: Value | undefined;

  async function load(): Promise<Value> {
    try {
      latest = parse(await place.getItem(key), emptyValue);
    } catch (error) {
      log.warn(`读取 ${key} 失败:`, error);
      if (!latest) throw new Error('无法读取手机存储，请清理空间或重启手机后再试', { cause: error });
    }
    return latest;
  }

  return {
    read: (): Promise<Value> => runInOrder(load),
    /**
     * Stores what `edit` returns, unless it returns the same object. If the phone is full, the new value is only
     * available until the app is closed, or with `mustBeStored`, the change rejects.
     */
    change: (edit: (value: Value) => Value, { mustBeStored = false } = {}): Promise<void> =>
      runInOrder(async () => {
        const before = await load();
        const after = edit(before);
        if (after === before) return;
        const text = JSON.stringify(after);
        if (mustBeStored) await place.setItem(key, text);
        else await place.setItemWithFallback(key, text, { keepOldOnFailure: true });
        latest = after;
      }),
  };
}

/** Returns `emptyValue` if nothing is stored, or if the text is damaged. */
function parse<Value extends object>(text: string | null, emptyValue: Value): Value {
  try {
    const value = JSON.parse(text ?? '') as Value | null;
    return Array.isArray(emptyValue) ? (readRows(value as object[] | null) as Value) : (value ?? emptyValue);
  } catch {
    return emptyValue;
  }
}
