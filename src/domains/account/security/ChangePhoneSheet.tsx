/*
 * Binds a phone number or replaces it, in up to two steps. If a number is bound, the first step
 * checks the format of a code sent to it and keeps that code in `form`; the second step adds the
 * new number and its code, and one request sends all three. After a success the security status,
 * the session and the sheet are updated in that order. Form and step are local state, which
 * `close` clears completely.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields, SmsOrEmailCodeField } from '../../../components/controls/ContactVerificationFields';
import { PhoneField } from '../../../components/controls/PhoneField';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { isMobileNumber } from '../../../services/formats/contactFormats';
import { login, sessionState, updateSessionUser } from '../../../services/session/session';
import { sendAccountChange } from './sendAccountChange';
import { CODE_SEND_FAILURE, useOwnPhoneCode } from './useOwnPhoneCode';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  visible: boolean;
  status: SecurityStatus;
  onClose: () => void;
}

const EMPTY = { phone: '', code: '', oldPhoneCode: '' };

/**
 * Sets or replaces the user's phone number. To replace it, the user also enters a code that was sent to the old number.
 */
export function ChangePhoneSheet({ visible, status, onClose }: Props) {
  const oldCode = useOwnPhoneCode('无法获取当前手机号，请重新登录');
  // The old and the new number have separate code states. `isVerifying` decides whose slider the
  // sheet shows, and `close` has to reset both.
  const newCode = useSmsCode(CODE_SEND_FAILURE);
  const [form, setForm] = useState(EMPTY);
  const [step, setStep] = useState<'verifyOld' | 'bindNew'>('verifyOld');
  const { busy, run } = useOneAtATime();

  // Just the empty string means that there is no number. Any other value makes the sheet ask for
  // the old number's code first.
  const isBound = status.phone !== '';
  const isVerifying = isBound && step === 'verifyOld';
  // Builds the change handler for one field. It updates from the latest state, so
  // `setField('code')` keeps a number that was entered just before.
  const setField = (field: keyof typeof EMPTY) => (text: string) => setForm((filled) => ({ ...filled, [field]: text }));

  const close = () => {
    oldCode.reset();
    newCode.reset();
    setForm(EMPTY);
    setStep('verifyOld');
    onClose();
  };

  const prepareClose = useRunUnlessClosed(visible, close);
  /**
   * Goes to the second step. Otherwise, the sheet behind the success message would ask the user to verify the number
   * that they have just set.
   */
  const prepareStepChange = useRunUnlessClosed(visible, () => setStep('bindNew'));

  const handleVerifyOldPhone = () => {
    // Stops before the code is looked at if the account's own number isn't available.
    if (!oldCode.getPhoneOrShowAlert()) return;
    const code = form.oldPhoneCode.trim();
    if (!code) return presentAlert('提示', '请输入旧手机号验证码');
    if (!/^\d{6}$/.test(code)) return presentAlert('提示', '请输入6位数字验证码');
    // Nothing has been sent yet. The code stays in `form`, and the service gets it together with
    // the new number.
    setStep('bindNew');
  };

  // Reads the `form` of the current render and is shared by sending a code and by submitting, so
  // both apply the same rule to the number.
  const findPhoneProblem = () => {
    if (!form.phone.trim()) return '请输入手机号';
    return isMobileNumber(form.phone) ? undefined : '请输入正确的手机号';
  };

  const handleSendNewCode = () => {
    const problem = findPhoneProblem();
    if (problem) return presentAlert('提示', problem);
    newCode.requestCode(() => apiService.sendVerificationCode({ phone: form.phone, type: 'bind_phone' }));
  };

  const handleBindPhone = () =>
    run(async (origin) => {
      // Shows one problem at a time, the number's first: with both fields empty, the user is asked
      // for the number, and for the code at the next try.
      const problem = findPhoneProblem() ?? (form.code.trim() ? undefined : '请输入验证码');
      if (problem) return presentAlert('提示', problem);
      const phone = form.phone.trim();
      // Taken before the request, while it is still certain which opening of the sheet the
      // submission belongs to.
      const [closeIfStillOpen, skipVerificationIfStillOpen] = [prepareClose(), prepareStepChange()];
      await sendAccountChange(
        {
          kind: 'phone',
          profileField: 'phone',
          content: phone,
          actionName: `手机号 ${phone}`,
          unsavedData: { code: form.code, oldPhoneCode: isBound ? form.oldPhoneCode : undefined },
          // For a first number `oldPhoneCode` is undefined, since there was no first step that
          // could have filled it.
          send: ({ content, unsavedData }) => apiService.updatePhone({ phone: content, ...unsavedData }),
          failureMessage: '绑定失败，请稍后重试',
        },
        async (result, origin) => {
          // The session may have ended together with the old number. Then the app can't check whether the change was
          // done.
          if (result.outcome !== 'done' && !sessionState().isLoggedIn) {
            return showAlert(origin, '提示', '手机号可能已经更新，请使用新手机号重新登录', [{ text: '确定' }]);
          }
          // Reached after a success, or after another outcome while the user is still logged in.
          // In the latter case nothing below may run, because the old number may still be the
          // valid one.
          if (showReasonIfNotDone(result, origin)) return undefined;
          // Comes before `status.update`: a first binding still has `step` at 'verifyOld', and a
          // number in the status would bring up the verification step.
          skipVerificationIfStillOpen();
          status.update({ phone });
          // The reply may carry a new token. Its login is awaited before the number is written to
          // the session user, so the number goes to the session that is current afterwards.
          if (result.data?.token) await login(result.data.token);
          await updateSessionUser({ phone });
          // Uses `isBound` from the render of the submission, so a first number is still reported
          // as bound, not as updated.
          await showAlertAndWait(origin, '提示', isBound ? '手机号更新成功' : '手机号绑定成功', [{ text: '确定' }]);
          return closeIfStillOpen();
        },
        origin,
      );
    });

  return (
    <VerifiedFormSheet
      visible={visible}
      title={isVerifying ? '验证旧手机号' : isBound ? '更新手机号' : '绑定手机号'}
      step={isBound ? (isVerifying ? 1 : 2) : undefined}
      slider={isVerifying ? oldCode.slider : newCode.slider}
      submitLabel={isVerifying ? '验证旧手机号' : isBound ? '确认更新' : '确认绑定'}
      busy={busy}
      onSubmit={isVerifying ? handleVerifyOldPhone : () => void handleBindPhone()}
      onClose={close}
    >
      {isVerifying ? (
        <ContactVerificationFields
          key="old"
          label="当前手机号"
          recipient={oldCode.recipient}
          smsCode={oldCode}
          placeholder="请输入旧手机号验证码"
          code={form.oldPhoneCode}
          onCodeChange={setField('oldPhoneCode')}
          onSend={() => oldCode.send()}
        />
      ) : (
        <>
          <PhoneField
            required
            label="手机号"
            placeholder={isBound ? '请输入新手机号' : '请输入手机号'}
            value={form.phone}
            onChangeText={setField('phone')}
          />
          <SmsOrEmailCodeField
            smsCode={newCode}
            placeholder="请输入新手机号收到的验证码"
            code={form.code}
            onCodeChange={setField('code')}
            onSend={handleSendNewCode}
          />
        </>
      )}
    </VerifiedFormSheet>
  );
}
