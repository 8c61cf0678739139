import { nativeApplicationVersion, nativeBuildVersion } from 'expo-application';

/** Returns the version and the build number, such as "2.3.1 (57)". */
export const getAppVersionText = () => `${nativeApplicationVersion} (${nativeBuildVersion})`;
