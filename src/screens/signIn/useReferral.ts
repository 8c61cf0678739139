import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { readFlag, type Flag } from '../../api/core/fields';
import { hasPhoneNumberLength } from '../../components/controls/PhoneField';
import { useChooserScreen } from '../../hooks/useChooserScreen';
import { presentAlert } from '../../platform/alerts/alert';
import type { DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showAlert } from '../../platform/alerts/dialogs';
import { log } from '../../platform/log';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { getPendingReferralCode } from '../../services/signIn/pendingReferralCode';

/** Newcomers join through a talent's invite code: whether this number needs one, and which one it has. */
export function useReferral(phone: string) {
  const { isNewUser, askAgain } = useIsNewUser(phone);
  const [code, setCode] = useState('');

  const isScreenVisible = useIsScreenVisible();
  useEffect(() => {
    if (!isScreenVisible) return;
    getPendingReferralCode().then(
      (pending) => pending && setCode((typed) => (typed.trim() ? typed : pending)),
      (error: unknown) => log.warn('读取推荐码失败:', error),
    );
  }, [isScreenVisible]);

  const scan = useChooserScreen('ScanCode', setCode);

  /** Who invited the newcomer; nothing when the code is not good, which the user has then been told. */
  const findRecommender = async (dialogOrigin: DialogOrigin): Promise<string | undefined> => {
    if (!code.trim()) return void presentAlert('提示', '新用户请输入达人推荐码');
    const origin = { ...dialogOrigin, actionName: `达人推荐码 ${code}` };
    const { success, message, data } = await apiService.validateReferralCode(code);
    if (!success) return void showAlert(origin, '验证失败', message || '请稍后重试');
    if (readFlag(data?.valid) && data?.recommender_uuid) return data.recommender_uuid;
    return void showAlert(origin, '提示', data?.message || '达人推荐码无效');
  };

  /** Signs in with what `send` sends: newcomers together with whoever invited them, or not at all. */
  const signInInvited = async <Answer extends ApiResult>(
    origin: DialogOrigin,
    send: (recommender_uuid?: string) => Promise<Answer>,
  ) => {
    if (isNewUser) {
      const recommender = await findRecommender(origin);
      return recommender ? send(recommender) : undefined;
    }
    const answer = await send();
    // Perhaps for want of an invite, which nobody has asked for as long as the newcomer isn't known as one.
    if (!answer.success && isNewUser === undefined) askAgain();
    return answer;
  };

  return { isNewUser, code, setCode, scan, signInInvited };
}

export type Referral = ReturnType<typeof useReferral>;

/** Undefined as long as nobody knows. Answers are kept by number, so that a late one fits nothing but its own. */
function useIsNewUser(phone: string): { isNewUser?: boolean; askAgain: () => void } {
  const number = phone.trim();
  const [answers, setAnswers] = useState<Record<string, Flag | undefined>>({});

  const ask = () =>
    void apiService
      .checkNewUser(number)
      .then(({ success, data }) =>
        setAnswers((others) => ({ ...others, [number]: success ? data?.isNewUser : undefined })),
      );
  const askAboutNumber = useEffectEvent(ask);
  useEffect(() => {
    if (hasPhoneNumberLength(number)) askAboutNumber();
  }, [number]);

  const answer = answers[number];
  return { isNewUser: answer === undefined ? undefined : readFlag(answer), askAgain: ask };
}
