import AsyncStorage from '@react-native-async-storage/async-storage';

import { addSetItemWithFallback } from './addSetItemWithFallback';
import { isSiteDataBlocked } from './siteData.web';
import type { storage as onPhones } from './storage';

/** Replaces the page's storage if the browser blocks it. The data is lost when the page is closed. */
function createMemoryStorage(): Storage {
  const items = new Map<string, string>();
  return {
    getItem: (name) => items.get(name) ?? null,
    setItem: (name, text) => void items.set(name, text),
    removeItem: (name) => void items.delete(name),
    clear: () => items.clear(),
    key: (index) => [...items.keys()][index] ?? null,
    get length() {
      return items.size;
    },
  };
}

// If the browser blocks the page's storage, replace `window.localStorage`: `AsyncStorage` reads it at each call.
if (isSiteDataBlocked) Object.defineProperty(window, 'localStorage', { value: createMemoryStorage() });

export const storage: typeof onPhones = addSetItemWithFallback(AsyncStorage);
