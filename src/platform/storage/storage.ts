import AsyncStorage from '@react-native-async-storage/async-storage';

import { withMemoryFallback } from './withMemoryFallback';

/** The phone's key-value storage for preferences, drafts and small caches. Use `secureStorage` for secrets. */
export const storage = withMemoryFallback(AsyncStorage);
