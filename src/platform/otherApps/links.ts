import { Linking } from 'react-native';

import { presentAlert } from '../alerts/alert';
import { log } from '../log';
import { pageOrigin } from '../page/pageOrigin';
import { whileStaying } from '../view/askBeforeUnload';
import { dialled } from './dialled';

/** Others write addresses, too; any other kind could start whatever is on the phone. */
const KNOWN = /^(https?|tel|mailto|sms|geo|lumora|alipays?|weixin):/i;
/** These run code or open files, whoever has written them. */
const UNSAFE = /^(javascript|vbscript|data|blob|file|filesystem|content|intent|about|view-source):/i;

/** A browser knows which site a path belongs to. */
const whole = (link: string) => (link.startsWith('/') ? pageOrigin() + link : link);

/** Opens an address outside the app: a web page, a phone number, another app. False when nothing can open it. */
export const openLink = (link: string): Promise<boolean> => open(whole(link), (address) => KNOWN.test(address));

/** The same for the platform's own entries, which may lead to any other app. */
export const openPlatformLink = (link: string): Promise<boolean> =>
  open(whole(link).trim(), (address) => /^[a-z][a-z\d+.-]*:/i.test(address) && !UNSAFE.test(address));

async function open(address: string, isAllowed: (address: string) => boolean): Promise<boolean> {
  try {
    if (!isAllowed(address)) throw new Error(`unknown kind of address: ${address.slice(0, 40)}`);
    // Not asked first: Android denies knowing a dialler or a mail app to an app that has not listed them.
    await (/^tel:/i.test(address)
      ? whileStaying(() => Linking.openURL(`tel:${dialled(address)}`))
      : Linking.openURL(address));
    return true;
  } catch (error) {
    log.warn(address.startsWith('tel:') ? '无法拨打电话:' : '无法打开链接:', error);
    return false;
  }
}

/** A whole address by http or https. */
export const isWebAddress = (text: string) => URL.canParse(text) && /^https?:$/.test(new URL(text).protocol);

/** The whole address of something on the web; nothing for what lies elsewhere, such as a file of this phone. */
export const webAddress = (link: string): string | undefined => (isWebAddress(whole(link)) ? whole(link) : undefined);

/** The phone's own page for writing a short message. False when there is none. */
export async function writeSms(phone: string): Promise<boolean> {
  const number = dialled(phone);
  return number !== '' && openLink(`sms:${number}`);
}

/** A page can't open the browser's settings. */
export const canOpenSettings = 'openSettings' in Linking;

/** The phone's settings of this app, where what was refused is allowed; a browser's user is told where that is. */
export function openAppSettings(): void {
  if (canOpenSettings) void Linking.openSettings().catch(() => {});
  else presentAlert('请在浏览器中允许', '点击地址栏左侧的图标，在网站设置中允许所需的权限，然后刷新页面。');
}
