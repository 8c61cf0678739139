import { Platform } from 'react-native';

/** The word for this operating system in the banner data from the server. */
export const bannerPlatform = Platform.OS === 'ios' ? '苹果' : '安卓';
