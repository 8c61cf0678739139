import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';

const AGREEMENT_KEY = '@app:agreement_accepted';

/** Until the user has accepted the agreement, the app must not send any data. */
export async function hasAcceptedAgreement(): Promise<boolean> {
  try {
    return (await storage.getItem(AGREEMENT_KEY)) === 'true';
  } catch (error) {
    log.warn('[App] ❌ 检查协议状态失败:', error);
    return false;
  }
}

export const saveAgreementAccepted = () => storage.setItem(AGREEMENT_KEY, 'true');
