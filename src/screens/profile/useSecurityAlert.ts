import { useEffect, useState } from 'react';

import { log } from '../../platform/log';
import { isSecurityAlertSilenced, silenceSecurityAlert } from '../../services/account/securityAlert';
import { calculateSecurityLevel, type SecurityLevel } from '../../services/account/securityLevel';
import { useAuth } from '../../services/session/AuthContext';
import { useAppSelector } from '../../store/useAppSelector';

/** The level to warn about, if there is one and the user wants to know. */
export function useSecurityAlert() {
  const { isLoggedIn, userInfo } = useAuth();
  const profile = useAppSelector(({ user }) => user.profile);
  const [silenced, setSilenced] = useState(true);
  /** Closed for now: the alert comes back when something about the account has changed. */
  const [closedFor, setClosedFor] = useState<string>();

  useEffect(() => void isSecurityAlertSilenced().then(setSilenced), []);

  const level = profile && calculateSecurityLevel({ ...profile, phone: profile.phone || userInfo?.phone });
  const account = JSON.stringify(profile);
  const shown = isLoggedIn && !silenced && level !== 'high' && account !== closedFor;

  return {
    level: shown ? (level as Exclude<SecurityLevel, 'high'> | null) : null,
    close: () => setClosedFor(account),
    silence: async () => {
      try {
        await silenceSecurityAlert();
        setSilenced(true);
      } catch (error) {
        log.warn('保存不再提示设置失败:', error);
      }
    },
  };
}
