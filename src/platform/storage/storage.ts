import AsyncStorage from '@react-native-async-storage/async-storage';

import { holding } from './holding';

/** The phone's key-value storage: preferences, drafts and small caches. Secrets go to `secureStorage`. */
export const storage = holding(AsyncStorage);
