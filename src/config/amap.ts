import { pageOrigin } from '../platform/page/pageOrigin';

/** The server that a browser build was loaded from takes map requests without asking for a key. */
const keyOfOwnServer = () => (process.env.EXPO_PUBLIC_MAP_SERVICE_HOST ? '' : pageOrigin() && 'own-server');

/** The keys that the map provider issued for the product. */
export const AMAP_CONFIG = {
  ANDROID_SDK_KEY: process.env.EXPO_PUBLIC_AMAP_ANDROID_SDK_KEY,
  IOS_SDK_KEY: process.env.EXPO_PUBLIC_AMAP_IOS_SDK_KEY,
  WEB_API_KEY: process.env.EXPO_PUBLIC_AMAP_WEB_API_KEY || keyOfOwnServer(),
  SECURITY_CODE: '',
};

/** Empty when the product has no key: the map's web service is then not asked. */
export const getAmapWebApiKey = () => AMAP_CONFIG.WEB_API_KEY || '';
export const getAmapKey = getAmapWebApiKey;
export const getAmapAndroidSdkKey = () => AMAP_CONFIG.ANDROID_SDK_KEY || '';
export const getAmapIosSdkKey = () => AMAP_CONFIG.IOS_SDK_KEY || '';
/** Has no caller so far: it is there for screens that could do without a map. */
export const isAmapConfigured = () => getAmapKey() !== '';
