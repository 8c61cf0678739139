import { Platform } from 'react-native';

/** Androids are counted by the level of their system, which is 29 for Android 10 and 33 for Android 13. */
export const isAndroidBefore = (level: number) => Platform.OS === 'android' && Number(Platform.Version) < level;
