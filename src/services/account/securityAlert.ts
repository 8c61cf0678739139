import { storage } from '../../platform/storage/storage';

const DO_NOT_SHOW_KEY = '@security_alert_dont_show';

/** Whether the user wants to hear no more of how safe the account is. */
export const isSecurityAlertSilenced = async () =>
  (await storage.getItem(DO_NOT_SHOW_KEY).catch(() => null)) === 'true';

export const silenceSecurityAlert = () => storage.setItem(DO_NOT_SHOW_KEY, 'true');
