/*
 * Takes a phone number for the account, with a proof of the old number if there is one. The proof
 * step only looks at the form of the code and stores it; the bind step sends it along with the new
 * number and that number's code. `changeAccount` reports the outcome to a callback, which has to
 * allow for a session that ended with the change. On success it updates the status, then the
 * session, and closes the sheet after the user has read the message.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields, SmsCodeField } from '../../../components/controls/ContactVerificationFields';
import { PhoneField } from '../../../components/controls/PhoneField';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerificationCodeSheet } from '../../../components/layers/VerificationCodeSheet';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { isMobileNumber } from '../../../services/formats/contactFormats';
import { login, sessionState, updateSessionUser } from '../../../services/session/session';
import { changeAccount } from './changeAccount';
import { SEND_FAILURE, useAccountCode } from './useAccountCode';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  visible: boolean;
  status: SecurityStatus;
  onClose: () => void;
}

/**
 * Also what `close` goes back to: unlike a draft, neither the number nor a code outlasts the
 * sheet.
 */
const EMPTY = { phone: '', code: '', oldPhoneCode: '' };

/** Binds a phone. One that is bound already has to be proved first: both codes go out with the new number. */
export function PhoneSheet({ visible, status, onClose }: Props) {
  const oldCode = useAccountCode('无法获取当前手机号，请重新登录');
  const newCode = useSmsCode(SEND_FAILURE);
  const [form, setForm] = useState(EMPTY);
  // Starts at 'verifyOld' even without a number. It has no effect then, because `provesOld` also
  // requires `isBound`.
  const [step, setStep] = useState<'verifyOld' | 'bindNew'>('verifyOld');
  const { busy, run } = useOneAtATime();

  // Compares with the empty string alone, so any other status value leads to the proof step.
  const isBound = status.phone !== '';
  const provesOld = isBound && step === 'verifyOld';
  // Returns a handler bound to one field. Copying the latest `filled` keeps the other two fields
  // when several change in quick succession.
  const fill = (field: keyof typeof EMPTY) => (text: string) => setForm((filled) => ({ ...filled, [field]: text }));

  const close = () => {
    oldCode.reset();
    newCode.reset();
    setForm(EMPTY);
    setStep('verifyOld');
    onClose();
  };

  const beginClose = useRunUnlessClosed(visible, close);
  /** While people read that it is done, a number is bound, and nobody is asked to prove it. */
  const beginStay = useRunUnlessClosed(visible, () => setStep('bindNew'));

  const handleVerifyOldPhone = () => {
    // Without the account's own number there is nothing to prove, so the code isn't examined.
    if (!oldCode.requirePhone()) return;
    const code = form.oldPhoneCode.trim();
    if (!code) return presentAlert('提示', '请输入旧手机号验证码');
    // Asks for exactly six digits after trimming, so ' 123456 ' passes and '12345' doesn't.
    if (!/^\d{6}$/.test(code)) return presentAlert('提示', '请输入6位数字验证码');
    setStep('bindNew');
  };

  const phoneProblem = () => {
    // Blank input gets its own message, so the format message is kept for a number that was
    // entered but doesn't fit.
    if (!form.phone.trim()) return '请输入手机号';
    return isMobileNumber(form.phone) ? undefined : '请输入正确的手机号';
  };

  const handleSendNewCode = () => {
    // A code can be requested before the code field is filled, so the number is the one thing
    // checked here.
    const problem = phoneProblem();
    if (problem) return presentAlert('提示', problem);
    newCode.requestCode(() => apiService.sendVerificationCode({ phone: form.phone, type: 'bind_phone' }));
  };

  const handleBindPhone = () =>
    run(async (origin) => {
      // `??` looks at the code only if the number is fine, so a submission shows at most one
      // alert.
      const problem = phoneProblem() ?? (form.code.trim() ? undefined : '请输入验证码');
      if (problem) return presentAlert('提示', problem);
      const phone = form.phone.trim();
      // Begun before the request is awaited, so that the end of the submission acts on the same
      // opening of the sheet.
      const [closeOwn, stay] = [beginClose(), beginStay()];
      await changeAccount(
        {
          kind: 'phone',
          shownBy: 'phone',
          content: phone,
          called: `手机号 ${phone}`,
          unsavedData: { code: form.code, oldPhoneCode: isBound ? form.oldPhoneCode : undefined },
          // Spreading `unsavedData` adds both codes to the number. `oldPhoneCode` is undefined if
          // no number was bound.
          send: ({ content, unsavedData }) => apiService.updatePhone({ phone: content, ...unsavedData }),
          failureMessage: '绑定失败，请稍后重试',
        },
        async (changed, origin) => {
          // The former token may have ended with the former number, and with it the way to look.
          if (changed.outcome !== 'done' && !sessionState().isLoggedIn) {
            return showAlert(origin, '提示', '手机号可能已经更新，请使用新手机号重新登录', [{ text: '确定' }]);
          }
          // The lost session has been dealt with above, so an outcome other than done stops here
          // with the status and the session untouched.
          if (showUnlessDone(changed, origin)) return undefined;
          // Must precede the status update. For a first number, `isBound` becomes true with that
          // update, and with `step` still at 'verifyOld' the sheet would ask for a proof of the
          // new number.
          stay();
          status.update({ phone });
          // Logs in with the new token, if the reply has one, before the session user gets the
          // number. The other way round, the number would be written before the login replaces the
          // token.
          if (changed.data?.token) await login(changed.data.token);
          await updateSessionUser({ phone });
          // `isBound` still has its value from the submission, so a first number and a replacement
          // get their own messages.
          await showAlertAndWait(origin, '提示', isBound ? '手机号更新成功' : '手机号绑定成功', [{ text: '确定' }]);
          return closeOwn();
        },
        origin,
      );
    });

  return (
    <VerificationCodeSheet
      visible={visible}
      title={provesOld ? '验证旧手机号' : isBound ? '更新手机号' : '绑定手机号'}
      step={isBound ? (provesOld ? 1 : 2) : undefined}
      slider={provesOld ? oldCode.slider : newCode.slider}
      submitLabel={provesOld ? '验证旧手机号' : isBound ? '确认更新' : '确认绑定'}
      busy={busy}
      onSubmit={provesOld ? handleVerifyOldPhone : () => void handleBindPhone()}
      onClose={close}
    >
      {provesOld ? (
        <ContactVerificationFields
          key="old"
          label="当前手机号"
          recipient={oldCode.recipient}
          smsCode={oldCode}
          placeholder="请输入旧手机号验证码"
          code={form.oldPhoneCode}
          onCodeChange={fill('oldPhoneCode')}
          onSend={() => oldCode.send()}
        />
      ) : (
        <>
          <PhoneField
            required
            label="手机号"
            placeholder={isBound ? '请输入新手机号' : '请输入手机号'}
            value={form.phone}
            onChangeText={fill('phone')}
          />
          <SmsCodeField
            smsCode={newCode}
            placeholder="请输入新手机号收到的验证码"
            code={form.code}
            onCodeChange={fill('code')}
            onSend={handleSendNewCode}
          />
        </>
      )}
    </VerificationCodeSheet>
  );
}
