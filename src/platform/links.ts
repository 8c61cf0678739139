import { Linking } from 'react-native';

import { log } from './log';

/** Opens an address outside the app: a web page, a phone number, another app. False when nothing can open it. */
export async function openLink(address: string): Promise<boolean> {
  try {
    if (!(await Linking.canOpenURL(address))) {
      log.info('无法打开链接:', address);
      return false;
    }
    await Linking.openURL(address);
    return true;
  } catch (error) {
    log.warn('打开链接失败:', error);
    return false;
  }
}
