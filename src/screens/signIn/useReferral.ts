import { useFocusEffect } from '@react-navigation/native';
import { useCallback, useEffect, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { isPhoneNumber } from '../../components/PhoneField';
import { showAlert } from '../../platform/alert';
import { log } from '../../platform/log';
import { appEvents } from '../../services/appEvents';
import { getPendingReferralCode } from '../../services/signIn/pendingReferralCode';

/** Which field a scanned invite code is for. */
export type ReferralTarget = 'login' | 'wx_bind';

/** Newcomers join through a talent's invite code: whether this number needs one, and which one it has. */
export function useReferral(phone: string, target: ReferralTarget) {
  const isNewUser = useIsNewUser(phone);
  const [code, setCode] = useState('');

  useFocusEffect(
    useCallback(() => {
      getPendingReferralCode().then(
        (pending) => pending && setCode((typed) => (typed.trim() ? typed : pending)),
        (error: unknown) => log.warn('读取推荐码失败:', error),
      );
    }, []),
  );

  useEffect(
    () =>
      appEvents.listen('referralCodeScanned', (scanned) => {
        const scannedCode = scanned.code.trim();
        if (scannedCode && (scanned.target?.trim() || 'login') === target) setCode(scannedCode);
      }),
    [target],
  );

  /** Who invited the newcomer; nothing when the code is not good, which the user has then been told. */
  const findRecommender = async (): Promise<string | undefined> => {
    if (!code.trim()) return void showAlert('提示', '新用户请输入达人推荐码');
    const { success, message, data } = await apiService.validateReferralCode(code);
    if (!success) return void showAlert('验证失败', message || '请稍后重试');
    if (data?.valid && data.recommender_uuid) return data.recommender_uuid;
    return void showAlert('提示', data?.message || '达人推荐码无效');
  };

  return { isNewUser, code, setCode, findRecommender };
}

export type Referral = ReturnType<typeof useReferral>;

/** Undefined as long as nobody knows. */
function useIsNewUser(phone: string): boolean | undefined {
  const number = phone.trim();
  const [answer, setAnswer] = useState<{ number: string; isNewUser: boolean }>();

  useEffect(() => {
    if (!isPhoneNumber(number)) return undefined;
    let dropped = false;
    void apiService.checkNewUser(number).then(({ success, data }) => {
      if (!dropped) setAnswer(success && data ? { number, isNewUser: data.isNewUser } : undefined);
    });
    return () => {
      dropped = true;
    };
  }, [number]);

  return answer?.number === number ? answer.isNewUser : undefined;
}
