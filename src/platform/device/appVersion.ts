import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';

/** Such as "2.3.1 (57)". */
export const getAppVersionText = () => `${nativeApplicationVersion} (${nativeBuildVersion})`;
