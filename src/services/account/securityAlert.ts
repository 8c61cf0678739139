import { storage } from '../../platform/storage/storage';

const DO_NOT_SHOW_KEY = '@security_alert_dont_show';

/** Whether the user has turned off the warning about the account's security level. */
export const isSecurityAlertSilenced = async () =>
  (await storage.getItem(DO_NOT_SHOW_KEY).catch(() => null)) === 'true';

export const silenceSecurityAlert = () => storage.setItem(DO_NOT_SHOW_KEY, 'true');
