import { useEffect, useState } from 'react';

import { log } from '../../platform/log';
import { isSecurityAlertSilenced, silenceSecurityAlert } from '../../services/account/securityAlert';
import { calculateSecurityLevel, type SecurityLevel } from '../../services/account/securityLevel';
import { useAuth } from '../../services/session/AuthContext';
import { useAppSelector } from '../../store/useAppSelector';

/** Returns the security level to warn about, or null if the account is safe or the user has closed the warning. */
export function useSecurityAlert() {
  const { isLoggedIn, userInfo } = useAuth();
  const profile = useAppSelector(({ user }) => user.profile);
  const [silenced, setSilenced] = useState(true);
  /**
   * The profile for which the user has closed the warning, as JSON. When the profile changes, the warning comes back.
   */
  const [closedFor, setClosedFor] = useState<string>();

  useEffect(() => void isSecurityAlertSilenced().then(setSilenced), []);

  const level = profile && calculateSecurityLevel({ ...profile, phone: profile.phone || userInfo?.phone });
  const account = JSON.stringify(profile);
  const isShown = isLoggedIn && !silenced && level !== 'high' && account !== closedFor;

  return {
    level: isShown ? (level as Exclude<SecurityLevel, 'high'> | null) : null,
    hideForNow: () => setClosedFor(account),
    neverShowAgain: async () => {
      try {
        await silenceSecurityAlert();
        setSilenced(true);
      } catch (error) {
        log.warn('保存不再提示设置失败:', error);
      }
    },
  };
}
