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

/**
 * Checks whether the phone number belongs to a new user, who can only sign up with the referral code of a talent (达人).
 * Holds this code, and signs the user in with it.
 */
export function useReferralSignIn(phone: string) {
  const { isNewUser, checkAgain } = useIsNewUser(phone);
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

  /**
   * Returns the user id of the talent who owns the code. If the code is missing or invalid, shows an alert and returns
   * undefined.
   */
  const loadRecommender = async (dialogOrigin: DialogOrigin): Promise<string | undefined> => {
    if (!code.trim()) return void presentAlert('提示', '新用户请输入达人推荐码');
    const origin = { ...dialogOrigin, actionName: `达人推荐码 ${code}` };
    const { success, message, data } = await apiService.validateReferralCode(code);
    if (!success) return void showAlert(origin, '验证失败', message || '请稍后重试');
    if (readFlag(data?.valid) && data?.recommender_uuid) return data.recommender_uuid;
    return void showAlert(origin, '提示', data?.message || '达人推荐码无效');
  };

  /** Signs in by calling `send`. For a new user without a valid referral code, nothing is sent. */
  const signInWithReferral = async <Answer extends ApiResult>(
    origin: DialogOrigin,
    send: (recommender_uuid?: string) => Promise<Answer>,
  ) => {
    if (isNewUser) {
      const recommender = await loadRecommender(origin);
      return recommender ? send(recommender) : undefined;
    }
    const answer = await send();
    // The server may have refused a new user without a referral code. Check again whether the phone number is new: if
    // so, the field for the referral code appears.
    if (!answer.success && isNewUser === undefined) checkAgain();
    return answer;
  };

  return { isNewUser, code, setCode, scan, signInWithReferral };
}

export type ReferralSignIn = ReturnType<typeof useReferralSignIn>;

/**
 * `isNewUser` is undefined until the server has responded. Results are stored by phone number, so that a late response
 * isn't used for another number.
 */
function useIsNewUser(phone: string): { isNewUser?: boolean; checkAgain: () => void } {
  const number = phone.trim();
  const [newUserFlags, setNewUserFlags] = useState<Record<string, Flag | undefined>>({});

  const checkNumber = () =>
    void apiService
      .checkNewUser(number)
      .then(({ success, data }) =>
        setNewUserFlags((others) => ({ ...others, [number]: success ? data?.isNewUser : undefined })),
      );
  const checkOnChange = useEffectEvent(checkNumber);
  useEffect(() => {
    if (hasPhoneNumberLength(number)) checkOnChange();
  }, [number]);

  const answer = newUserFlags[number];
  return { isNewUser: answer === undefined ? undefined : readFlag(answer), checkAgain: checkNumber };
}
