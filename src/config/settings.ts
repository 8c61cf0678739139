import { pageOrigin } from '../platform/page/pageOrigin';

/**
 * Every address, id and key that a deployment chooses. Values come from the environment at build time
 * (see .env.example); nothing else in the client names a host or a key.
 */

const env = {
  site: process.env.EXPO_PUBLIC_SITE_URL,
  filingNumber: process.env.EXPO_PUBLIC_APP_FILING_NUMBER,
  accountHost: process.env.EXPO_PUBLIC_ACCOUNT_API_HOST,
  baseHost: process.env.EXPO_PUBLIC_BASE_API_HOST,
  helpHost: process.env.EXPO_PUBLIC_HELP_API_HOST,
  mallHost: process.env.EXPO_PUBLIC_MALL_API_HOST,
  merchantRegistration: process.env.EXPO_PUBLIC_MERCHANT_REGISTRATION_URL,
  chatHost: process.env.EXPO_PUBLIC_CHAT_HOST,
  chatAppId: process.env.EXPO_PUBLIC_CHAT_SDK_APP_ID,
  storageHost: process.env.EXPO_PUBLIC_COS_HOST,
  storageDomain: process.env.EXPO_PUBLIC_COS_PUBLIC_DOMAIN,
  storageKeyId: process.env.EXPO_PUBLIC_COS_SECRET_ID,
  storageKey: process.env.EXPO_PUBLIC_COS_SECRET_KEY,
  mediaHosts: process.env.EXPO_PUBLIC_MEDIA_HOSTS,
  mapHost: process.env.EXPO_PUBLIC_MAP_SERVICE_HOST,
  shopPictures: process.env.EXPO_PUBLIC_SHOP_PLACEHOLDER_IMAGE_BASE,
  shareThumbnail: process.env.EXPO_PUBLIC_SHARE_THUMBNAIL_URL,
  talentCover: process.env.EXPO_PUBLIC_TALENT_PLACEHOLDER_COVER_URL,
  samplePhone: process.env.EXPO_PUBLIC_SAMPLE_SHOP_PHONE,
  wechatAppId: process.env.EXPO_PUBLIC_WECHAT_APPID,
  officialReferralCode: process.env.EXPO_PUBLIC_OFFICIAL_REFERRAL_CODE,
  friendCodePassphrase: process.env.EXPO_PUBLIC_FRIEND_CODE_PASSPHRASE,
  servicePhone: process.env.EXPO_PUBLIC_SERVICE_PHONE,
  serviceEmail: process.env.EXPO_PUBLIC_SERVICE_EMAIL,
  serviceWebsite: process.env.EXPO_PUBLIC_SERVICE_WEBSITE,
  payMiniProgramAppId: process.env.EXPO_PUBLIC_PAY_MINI_PROGRAM_APPID,
  payMiniProgramId: process.env.EXPO_PUBLIC_PAY_MINI_PROGRAM_ORIGINAL_ID,
  payMiniProgramType: process.env.EXPO_PUBLIC_PAY_MINI_PROGRAM_TYPE,
  providerMerchantId: process.env.EXPO_PUBLIC_LIANLIAN_MCH_ID,
};

/** A browser build without hosts of its own talks to the server it was loaded from. */
const hostOr = (value: string | undefined) => (value || pageOrigin()).replace(/\/$/, '');

export const ACCOUNT_API_HOST = hostOr(env.accountHost);
export const BASE_API_HOST = hostOr(env.baseHost);
export const HELP_API_HOST = hostOr(env.helpHost);
export const MALL_API_HOST = hostOr(env.mallHost);
/** Where the mall takes new merchants. */
export const MERCHANT_REGISTRATION_URL = env.merchantRegistration || `${pageOrigin()}/register`;

/** The product's public web site: agreements, share pages and the version file. */
export const SITE_URL = hostOr(env.site);
export const APP_VERSION_FILE_URL = `${SITE_URL}/version.json`;

/** Under which the app is registered with the ministry, and where people look it up: the law wants both in the app. */
export const APP_FILING_NUMBER = env.filingNumber ?? '';
export const FILING_SYSTEM_URL = 'https://beian.miit.gov.cn/';

/** The chat service, and the number under which it knows this app. */
export const CHAT_SOCKET_URL = `${hostOr(env.chatHost).replace(/^http/, 'ws')}/chat`;
export const CHAT_SDK_APP_ID = Number(env.chatAppId || 0);
/** Below which it keeps the pictures that people send, each app's under a name of its own. */
export const CHAT_MEDIA_DOMAINS = CHAT_SDK_APP_ID ? ['rich.my-imcloud.com', 'imrich.qcloud.com'] : [];

/** Object storage: the domain under which its buckets lie, or the host of a platform that keeps files itself. */
export const COS_PUBLIC_DOMAIN = env.storageDomain || '';
export const COS_HOST = hostOr(env.storageHost);
/** Only for platforms whose credentials carry no temporary keys: whoever takes this pair out of the app has it. */
export const COS_SECRET_ID = env.storageKeyId || '';
export const COS_SECRET_KEY = env.storageKey || '';

/** Where the platform's pictures and films lie; anywhere in object storage while none is named. */
export const MEDIA_HOSTS = (env.mediaHosts ?? '').split(/[\s,]+/).filter(Boolean);

/** The map provider's web service; its keys are in `amap.ts`. */
export const MAP_SERVICE_HOST = hostOr(env.mapHost);
/** The pictures that the browser's map is put together from. */
export const MAP_TILES_URL = `${pageOrigin()}/map-tiles/{z}/{x}/{y}.svg`;

/** The folder of the numbered pictures that stand in for a shop without one. */
export const SHOP_PLACEHOLDER_IMAGE_BASE = hostOr(env.shopPictures);
/** The phone of the sample that stands in for a shop of which nothing is known. */
export const SAMPLE_SHOP_PHONE = env.samplePhone || '400-000-0000';

/** Stands in for talents' products and tutorials without a picture; without one, the app's own drawing does. */
export const TALENT_PLACEHOLDER_COVER_URL = env.talentCover || undefined;

/** The small picture on what is shared to WeChat: 32768 bytes at most. */
export const SHARE_THUMBNAIL_URL = env.shareThumbnail || `${SITE_URL}/120.png`;

/** Where a browser or phone is led that has no map application of its own. */
export const APPLE_MAPS_URL = 'https://maps.apple.com/';
export const AMAP_NAVIGATION_URL = 'https://uri.amap.com/navigation';

/** The app's id on WeChat's open platform; without one, nothing is registered there. */
export const WECHAT_APPID = env.wechatAppId ?? '';

/** The platform's mini-program for paying in WeChat, which opens it by the original id, else by the app id. */
export const UNIFIED_APP_WECHAT_MINI_APPID = env.payMiniProgramAppId ?? '';
export const UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID = env.payMiniProgramId ?? '';
/** 0 the released version, 1 the one in development, 2 the one on trial */
export const UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE = Number(env.payMiniProgramType) || 0;

/** Invites newcomers whom no talent has invited: 12 letters. */
export const OFFICIAL_REFERRAL_CODE = env.officialReferralCode || 'LUMORAFRIEND';

/**
 * Enciphers the codes by which people add each other; the platform reads them with the same words. Only the local
 * platform has some of its own: a build for another one has to bring them.
 */
export const FRIEND_CODE_PASSPHRASE =
  env.friendCodePassphrase || (env.accountHost ? '' : 'lumora_friend_code_local_2026');

/** How to reach the customer service, for as long as the platform doesn't say otherwise. */
export const DEFAULT_CONTACTS = {
  phone: env.servicePhone || '400-000-0000',
  email: env.serviceEmail || 'service@lumora.example',
  website: env.serviceWebsite || SITE_URL,
};

/** Names the client in front of the phone's own facts. */
export const DEVICE_USER_AGENT_PREFIX = 'Lumora';

/** Under which the payment provider knows the platform. */
export const LIANLIAN_MCH_ID = env.providerMerchantId ?? '';

/** What the payment provider gets for device facts that a phone doesn't tell. */
export const LIANLIAN_DEVICE_DEFAULTS = {
  imei: '000000000000000',
  imsi: '460000000000000',
  iccid: '89860000000000000000',
  wifimac: '02:00:00:00:00:00',
  mac: '02:00:00:00:00:00',
  gps: '0.00',
  ipFallback: '192.168.1.1',
} as const;
