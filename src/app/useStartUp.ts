import { useEffect, useState } from 'react';

import { presentAlert } from '../platform/alerts/alert';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { log } from '../platform/log';
import { getEarlyResult } from '../services/home/earlyTasks';
import { hasAcceptedAgreement, saveAgreementAccepted } from '../services/session/agreement';
import { startServices } from './startServices';
import { checkAndPromptAppUpdateOnce } from './update/appUpdate';

/**
 * What the app shows when it starts:
 * - `checking`: the logo, while the app checks whether the user has accepted the agreement. If so, it starts the
 *   services in this phase
 * - `gate`: the agreement, because the user hasn't accepted it yet. Behind it, the app restores the stored session and
 *   place, but sends no requests
 * - `starting`: the logo again, while the services start after the user has accepted the agreement
 * - `running`: the home page. This phase doesn't end
 */
type Phase = 'checking' | 'gate' | 'starting' | 'running';

/** Starts the app. Returns what to show now, and a function for the button that accepts the agreement. */
export function useStartUp() {
  const [phase, setPhase] = useState<Phase>(getEarlyResult('agreement') ? 'running' : 'checking');

  useEffect(() => {
    log.info('[App] 开始检查用户协议状态...');
    void hasAcceptedAgreement().then(async (agreed) => {
      if (agreed) await openApp(() => setPhase('running'));
      else setPhase('gate');
    });
  }, []);

  const agree = async () => {
    const origin = { ...createDialogOrigin(), actionName: '用户协议' };
    log.info('[App] 用户点击同意按钮');
    try {
      await saveAgreementAccepted();
    } catch (error) {
      log.warn('[App] 保存协议状态失败:', error);
      showAlert(origin, '提示', '保存失败，请重试');
      return;
    }
    log.info('[App] ✅ 用户已同意协议，保存状态');
    // If the user pressed twice, the app may already be running now. Don't show the logo again then.
    setPhase((current) => (current === 'gate' ? 'starting' : current));
    await openApp(() => setPhase('running'));
  };

  return { phase, agree };
}

async function openApp(showApp: () => void): Promise<void> {
  await startServices();
  showApp();
  // Check for updates only after the app is visible, so that a slow response doesn't delay it.
  await checkAndPromptAppUpdateOnce();
}

export function showAgreementRequired(): void {
  presentAlert('提示', '您需要同意用户协议和隐私政策才能使用本应用。', [
    { text: '取消', style: 'cancel' },
    { text: '重新查看' },
  ]);
}
