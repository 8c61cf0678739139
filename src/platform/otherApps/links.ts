import { Linking } from 'react-native';

import { presentAlert } from '../alerts/alert';
import { log } from '../log';
import { pageOrigin } from '../page/pageOrigin';
import { extractPhoneNumber } from './extractPhoneNumber';

/**
 * `openLink` opens only these kinds of links. A link may come from another user, and other kinds could start any app on
 * the phone.
 */
const ALLOWED_SCHEMES = /^(https?|tel|mailto|sms|geo|lumora|alipays?|weixin):/i;
/** Links that run code or open files. They are never opened, not even if they come from our server. */
const UNSAFE_SCHEMES = /^(javascript|vbscript|data|blob|file|filesystem|content|intent|about|view-source):/i;

/** Adds the origin of the web page to a path such as "/help". */
const toAbsoluteUrl = (link: string) => (link.startsWith('/') ? pageOrigin() + link : link);

/**
 * Opens a link outside the app: a web page, a phone number or another app. Returns `false` if this kind of link isn't
 * allowed, or if nothing can open it.
 */
export const openLink = (link: string): Promise<boolean> =>
  open(toAbsoluteUrl(link), (address) => ALLOWED_SCHEMES.test(address));

/** Opens a link from our own server, such as that of a banner. Unlike `openLink`, it may start any other app. */
export const openLinkFromServer = (link: string): Promise<boolean> =>
  open(toAbsoluteUrl(link).trim(), (address) => /^[a-z][a-z\d+.-]*:/i.test(address) && !UNSAFE_SCHEMES.test(address));

async function open(address: string, isAllowed: (address: string) => boolean): Promise<boolean> {
  try {
    if (!isAllowed(address)) throw new Error(`unknown kind of address: ${address.slice(0, 40)}`);
    // Don't ask `canOpenURL` first: on Android, it returns `false` for phone and mail apps, unless the manifest lists
    // them.
    await Linking.openURL(/^tel:/i.test(address) ? `tel:${extractPhoneNumber(address)}` : address);
    return true;
  } catch (error) {
    log.warn(address.startsWith('tel:') ? '无法拨打电话:' : '无法打开链接:', error);
    return false;
  }
}

/** Whether the text is a complete http: or https: URL. */
export const isWebUrl = (text: string) => URL.canParse(text) && /^https?:$/.test(new URL(text).protocol);

/**
 * Returns the complete URL of something on the web, such as a page or an image, also for a path such as "/help".
 * Returns `undefined` for anything else, such as a local file.
 */
export const toWebUrl = (link: string): string | undefined =>
  isWebUrl(toAbsoluteUrl(link)) ? toAbsoluteUrl(link) : undefined;

/** Opens the phone's page for writing a text message. Returns `false` if there is none. */
export async function openSmsComposer(phone: string): Promise<boolean> {
  const number = extractPhoneNumber(phone);
  return number !== '' && openLink(`sms:${number}`);
}

/** `false` in browsers: a web page can't open the browser's settings. */
export const canOpenAppSettings = 'openSettings' in Linking;

/**
 * Opens this app's page in the phone's settings, where the user can allow a permission that they have refused. In
 * browsers, a dialog explains where to find the settings.
 */
export function openAppSettings(): void {
  if (canOpenAppSettings) void Linking.openSettings().catch(() => {});
  else presentAlert('请在浏览器中允许', '点击地址栏左侧的图标，在网站设置中允许所需的权限，然后刷新页面。');
}
