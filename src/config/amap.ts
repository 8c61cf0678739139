import { pageOrigin } from '../platform/page/pageOrigin';

/**
 * Without `EXPO_PUBLIC_MAP_SERVICE_HOST`, browsers send map requests to the server that delivered the page, which needs
 * no key. This placeholder only shows that maps are available.
 */
const ownServerKey = () => (process.env.EXPO_PUBLIC_MAP_SERVICE_HOST ? '' : pageOrigin() && 'own-server');

export const AMAP_CONFIG = {
  ANDROID_SDK_KEY: process.env.EXPO_PUBLIC_AMAP_ANDROID_SDK_KEY,
  IOS_SDK_KEY: process.env.EXPO_PUBLIC_AMAP_IOS_SDK_KEY,
  WEB_API_KEY: process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY || ownServerKey(),
  SECURITY_CODE: '',
};

/** Returns an empty string if there is no key: the app then doesn't use the map provider's web service. */
export const getAmapWebApiKey = () => AMAP_CONFIG.WEB_API_KEY || '';
export const getAmapKey = getAmapWebApiKey;
export const getAmapAndroidSdkKey = () => AMAP_CONFIG.ANDROID_SDK_KEY || '';
export const getAmapIosSdkKey = () => AMAP_CONFIG.IOS_SDK_KEY || '';
/** Not used yet. Meant for screens that also work without a map. */
export const isAmapConfigured = () => getAmapKey() !== '';
