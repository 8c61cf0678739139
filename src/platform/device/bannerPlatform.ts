import { Platform } from 'react-native';

/** What the platform's banners call this kind of phone. */
export const bannerPlatform = Platform.OS === 'ios' ? '苹果' : '安卓';
