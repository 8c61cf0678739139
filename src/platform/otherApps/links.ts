import { Linking } from 'react-native';

import { showAlert } from '../alerts/alert';
import { log } from '../log';
import { pageOrigin } from '../page/pageOrigin';
import { whileStaying } from '../view/askBeforeUnload';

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

/** What stands behind a whole number, such as "（9:00-21:00）", "李经理" or another number behind a blank. */
const BEHIND = /((?:\d[\s-]*){7})(?:[（(\u4e00-\u9fff]|\s(?:\d{1,2}[:：]|1[3-9]\d{9}|0\d{2,3}-?\d{7}))[\s\S]*/;

/** "24小时", "7×24小时" and "9:00-21:00" are no numbers to dial. */
const HOURS = /(?:\d\s*[×xX*]\s*)?\d+\s*小时|\d{1,2}[:：]\d\d(?!\d)/g;

/**
 * People write numbers with blanks and dashes, which an iPhone may refuse. What follows a comma is dialled only once somebody
 * has answered, or is another number, as what follows a slash; in "电话/微信：138…" the first number follows one.
 */
const dialled = (phone: string) => {
  const written = phone
    .normalize('NFKC')
    .replace(/%([\da-f]{2})/gi, (_, code: string) => String.fromCharCode(Number.parseInt(code, 16)));
  const numbers = written
    .replace(HOURS, '')
    .replace(BEHIND, '$1')
    .split(/[,:;，：；、/|或转]/)
    .map((part) => part.replace(/[^\d+]/g, ''));
  // The shortest are "95588" and its like; what is shorter counts them, as in "电话1：".
  return numbers.find(({ length }) => length > 4) ?? numbers.find(Boolean) ?? '';
};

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
  else showAlert('请在浏览器中允许', '点击地址栏左侧的图标，在网站设置中允许所需的权限，然后刷新页面。');
}
