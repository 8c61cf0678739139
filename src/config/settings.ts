import { pageOrigin } from '../platform/page/pageOrigin';

/**
 * All server addresses, ids and keys. They come from environment variables at build time (see `.env.example`). No code
 * outside this folder names a host or a key.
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

/** If no host is set, a browser build uses the server that delivered the page. */
const hostOrPageOrigin = (value: string | undefined) => (value || pageOrigin()).replace(/\/$/, '');

export const ACCOUNT_API_HOST = hostOrPageOrigin(env.accountHost);
export const BASE_API_HOST = hostOrPageOrigin(env.baseHost);
export const HELP_API_HOST = hostOrPageOrigin(env.helpHost);
export const MALL_API_HOST = hostOrPageOrigin(env.mallHost);
/** The web page where merchants register with the mall. */
export const MERCHANT_REGISTRATION_URL = env.merchantRegistration || `${pageOrigin()}/register`;

/** The public web site, with the agreements, the pages behind shared links, and the version file. */
export const SITE_URL = hostOrPageOrigin(env.site);
export const APP_VERSION_FILE_URL = `${SITE_URL}/version.json`;

/**
 * The app's registration number (App备案号), and the ministry's page where users can look it up. By law, the app must show
 * both.
 */
export const APP_FILING_NUMBER = env.filingNumber ?? '';
export const FILING_SYSTEM_URL = 'https://beian.miit.gov.cn/';

/**
 * The address of the chat server. Browsers always use it. Phones use it only if `CHAT_SDK_APP_ID` isn't set. Otherwise
 * they use the cloud chat service, where the app has this id.
 */
export const CHAT_SOCKET_URL = `${hostOrPageOrigin(env.chatHost).replace(/^http/, 'ws')}/chat`;
export const CHAT_SDK_APP_ID = Number(env.chatAppId || 0);
/** Domains where the cloud chat service stores the images that users send. Each app has its own subdomain. */
export const CHAT_MEDIA_DOMAINS = CHAT_SDK_APP_ID ? ['rich.my-imcloud.com', 'imrich.qcloud.com'] : [];

/**
 * Object storage: the parent domain of its buckets. If the domain is empty, the server at `COS_HOST` stores the files
 * itself.
 */
export const COS_PUBLIC_DOMAIN = env.storageDomain || '';
export const COS_HOST = hostOrPageOrigin(env.storageHost);
/**
 * Only needed if the server issues no temporary keys for uploads. Anybody can read these two values in the published
 * app.
 */
export const COS_SECRET_ID = env.storageKeyId || '';
export const COS_SECRET_KEY = env.storageKey || '';

/** Hosts of the server's images and videos. If empty, every bucket of the object storage counts as the server's own. */
export const MEDIA_HOSTS = (env.mediaHosts ?? '').split(/[\s,]+/).filter(Boolean);

/** The map provider's web service. Its keys are in `amap.ts`. */
export const MAP_SERVICE_HOST = hostOrPageOrigin(env.mapHost);
/** Tiles of the map that browsers show. Phones use the map provider's SDK. */
export const MAP_TILES_URL = `${pageOrigin()}/map-tiles/{z}/{x}/{y}.svg`;

/** Folder of the numbered images for shops without an image of their own. */
export const SHOP_PLACEHOLDER_IMAGE_BASE = hostOrPageOrigin(env.shopPictures);
/** Phone number of the sample shop, which is shown if a shop's data is missing. */
export const SAMPLE_SHOP_PHONE = env.samplePhone || '400-000-0000';

/**
 * Image for products and tutorials of 达人 (users who recommend shops) that have no image. If this isn't set, the app
 * draws a placeholder.
 */
export const TALENT_PLACEHOLDER_COVER_URL = env.talentCover || undefined;

/** Thumbnail of links shared to WeChat, at most 32768 bytes. */
export const SHARE_THUMBNAIL_URL = env.shareThumbnail || `${SITE_URL}/120.png`;

/** Web pages for navigation, for phones and browsers without a map app. */
export const APPLE_MAPS_URL = 'https://maps.apple.com/';
export const AMAP_NAVIGATION_URL = 'https://uri.amap.com/navigation';

/** The app's id on WeChat's open platform. If empty, the app doesn't register with WeChat. */
export const WECHAT_APPID = env.wechatAppId ?? '';

/**
 * The WeChat mini-program for payments. WeChat opens it by its original id, or by its app id if the original id is
 * missing.
 */
export const UNIFIED_APP_WECHAT_MINI_APPID = env.payMiniProgramAppId ?? '';
export const UNIFIED_APP_WECHAT_MINI_GH_ORIGINAL_ID = env.payMiniProgramId ?? '';
/** Version of the mini-program: 0 released, 1 in development, 2 trial. */
export const UNIFIED_APP_WECHAT_MINI_PROGRAM_TYPE = Number(env.payMiniProgramType) || 0;

/** Referral code for new users whom no 达人 has invited: 12 letters. */
export const OFFICIAL_REFERRAL_CODE = env.officialReferralCode || 'LUMORAFRIEND';

/**
 * Encrypts the QR codes with which users add friends. The server decrypts them with the same passphrase.
 *
 * The built-in passphrase only works with the local server. Builds for other servers must set their own.
 */
export const FRIEND_CODE_PASSPHRASE =
  env.friendCodePassphrase || (env.accountHost ? '' : 'lumora_friend_code_local_2026');

/** Contacts of the customer service, used if the server's configuration names none. */
export const DEFAULT_CONTACTS = {
  phone: env.servicePhone || '400-000-0000',
  email: env.serviceEmail || 'service@lumora.example',
  website: env.serviceWebsite || SITE_URL,
};

export const DEVICE_USER_AGENT_PREFIX = 'Lumora';

/** The merchant number at the payment provider LianLian. */
export const LIANLIAN_MCH_ID = env.providerMerchantId ?? '';

/** Sent to the payment provider if the phone doesn't give these details to apps. The provider requires them. */
export const LIANLIAN_DEVICE_DEFAULTS = {
  imei: '000000000000000',
  imsi: '460000000000000',
  iccid: '89860000000000000000',
  wifimac: '02:00:00:00:00:00',
  mac: '02:00:00:00:00:00',
  gps: '0.00',
  ipFallback: '192.168.1.1',
} as const;
