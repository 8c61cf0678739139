import AsyncStorage from '@react-native-async-storage/async-storage';

import { holding } from './holding';
import { isSiteDataRefused } from './siteData.web';
import type { storage as onPhones } from './storage';

/** What takes the place of the page's storage, and holds for this run. */
function inMemory(): Storage {
  const kept = new Map<string, string>();
  return {
    getItem: (name) => kept.get(name) ?? null,
    setItem: (name, text) => void kept.set(name, text),
    removeItem: (name) => void kept.delete(name),
    clear: () => kept.clear(),
    key: (index) => [...kept.keys()][index] ?? null,
    get length() {
      return kept.size;
    },
  };
}

// `AsyncStorage` looks for it there each time.
if (isSiteDataRefused) Object.defineProperty(window, 'localStorage', { value: inMemory() });

export const storage: typeof onPhones = holding(AsyncStorage);
