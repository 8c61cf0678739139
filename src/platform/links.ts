import { Linking } from 'react-native';

import { log } from './log';

/** Opens an address outside the app: a web page, a phone number, another app. False when nothing can open it. */
export async function openLink(address: string): Promise<boolean> {
  try {
    // Not asked first: Android denies knowing a dialler or a mail app to an app that has not listed them.
    await Linking.openURL(address);
    return true;
  } catch (error) {
    log.warn(address.startsWith('tel:') ? '无法拨打电话:' : '无法打开链接:', error);
    return false;
  }
}
