import { useEffect, useState } from 'react';

import { presentAlert } from '../platform/alerts/alert';
import { createDialogOrigin } from '../platform/alerts/dialogOrigin';
import { showAlert } from '../platform/alerts/dialogs';
import { log } from '../platform/log';
import { answerSoFar } from '../services/home/headStart';
import { hasAcceptedAgreement, saveAgreement } from '../services/session/agreement';
import { startServices } from './startServices';
import { checkAndPromptAppUpdateOnce } from './update/appUpdate';

/**
 * - `checking`: only the logo, until it is known whether the user has agreed; if so, the services start in it
 * - `gate`: the stored place and session are restored behind the agreement, and nothing is sent
 * - `starting`: agreed just now; the services start
 * - `running`: the app is there, and stays
 */
type Phase = 'checking' | 'gate' | 'starting' | 'running';

export function useStartUp() {
  const [phase, setPhase] = useState<Phase>(answerSoFar('agreement') ? 'running' : 'checking');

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
      await saveAgreement();
    } catch (error) {
      log.warn('[App] 保存协议状态失败:', error);
      showAlert(origin, '提示', '保存失败，请重试');
      return;
    }
    log.info('[App] ✅ 用户已同意协议，保存状态');
    // A second press that was still being stored must not take the running app away.
    setPhase((present) => (present === 'gate' ? 'starting' : present));
    await openApp(() => setPhase('running'));
  };

  return { phase, agree };
}

async function openApp(show: () => void): Promise<void> {
  await startServices();
  show();
  // Nobody waits for the version file: the question comes over the running app.
  await checkAndPromptAppUpdateOnce();
}

export function refuseAgreement(): void {
  presentAlert('提示', '您需要同意用户协议和隐私政策才能使用本应用。', [
    { text: '取消', style: 'cancel' },
    { text: '重新查看' },
  ]);
}
