import AsyncStorage from '@react-native-async-storage/async-storage';

import { addSetItemWithFallback } from './addSetItemWithFallback';

/** The phone's key-value storage for preferences, drafts and small caches. Use `secureStorage` for secrets. */
export const storage = addSetItemWithFallback(AsyncStorage);
