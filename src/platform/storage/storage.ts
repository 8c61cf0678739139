import AsyncStorage from '@react-native-async-storage/async-storage';

/** The phone's key-value storage: preferences, drafts and small caches. Secrets go to `secureStorage`. */
export const storage = AsyncStorage;
