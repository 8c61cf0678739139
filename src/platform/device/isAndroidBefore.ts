import { Platform } from 'react-native';

/** Compares Android's API level, which is 29 for Android 10 and 33 for Android 13. */
export const isAndroidBefore = (apiLevel: number) => Platform.OS === 'android' && Number(Platform.Version) < apiLevel;
