import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';

const AGREEMENT_KEY = '@app:agreement_accepted';

/** Nothing may leave the phone before the user has agreed to it. */
export async function hasAgreed(): Promise<boolean> {
  try {
    return (await storage.getItem(AGREEMENT_KEY)) === 'true';
  } catch (error) {
    log.warn('[App] ❌ 检查协议状态失败:', error);
    return false;
  }
}

export const keepAgreement = () => storage.setItem(AGREEMENT_KEY, 'true');
