/*
 * Binds an account's first e-mail address or replaces the present one, in a sheet whose two steps
 * share one form. With an address bound, the first step takes a code sent to the old address or
 * the phone and checks just its format; the code then waits in the form. The second step takes the
 * new address and its own code, and one bind request carries it all. Without a bound address the
 * sheet opens on the second step. `isVerifying`, worked out from the status and the form's `step`,
 * picks the title, the fields and what the submit button does.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields, SmsOrEmailCodeField } from '../../../components/controls/ContactVerificationFields';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { TextField } from '../../../components/controls/TextField';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { BulletList } from '../../../components/lists/BulletList';
import { useForm } from '../../../hooks/useForm';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showReasonIfNotDone } from '../../../services/exactlyOnce/showReasonIfNotDone';
import { isEmailAddress, maskEmail } from '../../../services/formats/contactFormats';
import { sendAccountChange } from './sendAccountChange';
import { CODE_SEND_FAILURE, useOwnPhoneCode } from './useOwnPhoneCode';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  visible: boolean;
  status: SecurityStatus;
  onClose: () => void;
}

const METHODS = [
  { key: 'email', label: '老邮箱验证' },
  { key: 'phone', label: '手机验证' },
] as const;

/**
 * What `close` writes back into the form. The cast is needed because TypeScript would otherwise
 * infer `step` as a plain string instead of the two step names.
 */
const UNVERIFIED = { step: 'verifyOld' as 'verifyOld' | 'bindNew', oldEmailCode: '', phoneCode: '' };
const EMPTY = { email: '', code: '', ...UNVERIFIED };
const TRANSIENT_FIELDS = ['step', 'code', 'oldEmailCode', 'phoneCode'] as const;

/**
 * Sets or replaces the user's e-mail address. Before replacing it, the user enters a code that was sent to the old
 * address or to their phone.
 */
export function ChangeEmailSheet({ visible, status, onClose }: Props) {
  const accountCode = useOwnPhoneCode();
  // Codes for the old and the new address share this countdown, which limits how often the user can request one.
  const emailCode = useSmsCode(CODE_SEND_FAILURE);
  // Kept outside the form, so `close` doesn't reset it: while the component stays mounted, the
  // next opening starts with the method that was chosen last.
  const [method, setMethod] = useState<(typeof METHODS)[number]['key']>('email');
  const usesPhone = method === 'phone';
  // A status that isn't exactly true counts as unbound, and the sheet then skips the verification
  // step.
  const isBound = status.hasEmail === true;
  // Can be empty although an address is bound, when the status has no text for it. Then no code
  // can be sent to the old address, but the phone method still works.
  const currentEmail = isBound ? (status.email ?? '').trim() : '';
  // Takes the form as an argument instead of reading `values`, because `check` below is passed to
  // the very call that creates `values`.
  const isVerificationStep = ({ step }: typeof EMPTY) => isBound && step === 'verifyOld';

  const { values, change, field, errorProps, busy, runIfValid, submit } = useForm(
    { kind: 'email', recordId: 'own' },
    EMPTY,
    {
      transientFields: TRANSIENT_FIELDS,
      // Checks the fields of the step on screen and leaves the others alone. On the first step
      // with the phone method, `phoneCode` is the one field checked, so the still empty `email`
      // doesn't block the way to the second step.
      check: (form) => {
        if (isVerificationStep(form)) {
          return usesPhone
            ? [[findPhoneCodeProblem(form.phoneCode), 'phoneCode']]
            : [[findOldEmailCodeProblem(form.oldEmailCode), 'oldEmailCode']];
        }
        return [
          [findEmailProblem(form.email), 'email'],
          [findNewEmailCodeProblem(form.code), 'code'],
        ];
      },
    },
  );
  const isVerifying = isVerificationStep(values);

  /**
   * Closes the sheet and removes the codes for the old address and the phone. The new address stays for the next time.
   */
  const close = () => {
    emailCode.reset();
    accountCode.reset();
    change(UNVERIFIED);
    onClose();
  };

  // `handleBindEmail` calls this when the submission starts and runs the function it gets back
  // after the success message.
  const prepareClose = useRunUnlessClosed(visible, close);
  /**
   * Goes to the second step. Otherwise, the sheet behind the success message would ask the user to verify the address
   * that they have just set.
   */
  const prepareStepChange = useRunUnlessClosed(visible, () => change({ step: 'bindNew' }));

  const handleSendOldCode = () => {
    if (!currentEmail) return presentAlert('提示', '当前未绑定邮箱，无法使用邮箱验证');
    emailCode.requestCode(() => apiService.sendEmailCode({ email: currentEmail, type: 'change_email_verify_old' }));
  };

  // Sends nothing to the service. A code of the right format moves the user on, and the service
  // first sees it in the bind request.
  const handleVerifyOldForEmailChange = () => runIfValid(() => change({ step: 'bindNew' }));

  const handleSendNewCode = () => {
    // Checks the address alone, not the whole form: the code field is still empty when the user
    // asks for a code.
    const problem = findEmailProblem(values.email);
    if (problem) return presentAlert('提示', problem);
    emailCode.requestCode(() => apiService.sendEmailCode({ email: values.email.trim(), type: 'bind_email' }));
  };

  const handleBindEmail = () =>
    submit(async (form, origin) => {
      // Both are taken before the request starts, so they belong to the opening of the sheet in
      // which the user pressed the button.
      const [closeIfStillOpen, skipVerificationIfStillOpen] = [prepareClose(), prepareStepChange()];
      const email = form.email.trim();
      // Picks the code of the selected method. The other field may still hold text from before the
      // user switched methods, and that must not go out.
      const verification = usesPhone ? { phoneCode: form.phoneCode } : { oldEmailCode: form.oldEmailCode };
      return sendAccountChange(
        {
          kind: 'email',
          profileField: 'email',
          content: email,
          actionName: `邮箱 ${email}`,
          unsavedData: { code: form.code, ...(isBound && verification) },
          // A replacement verified by phone sends `email`, `code` and `phoneCode`. For a first
          // address `isBound && verification` is false, spreading it adds nothing, and just
          // `email` and `code` go out.
          send: ({ content, unsavedData }) => apiService.bindEmail({ email: content, ...unsavedData }),
          failureMessage: '绑定失败，请稍后重试',
        },
        async (result, origin) => {
          if (showReasonIfNotDone(result, origin)) return false;
          // Has to run before the status update. On a first binding `step` is still 'verifyOld',
          // so `hasEmail` turning true would make `isVerifying` true and switch the sheet to the
          // first step.
          skipVerificationIfStillOpen();
          status.update({ hasEmail: true, email });
          // `isBound` is the value from the render in which the user submitted, so the update
          // above doesn't change it and a first binding still gets the message for binding.
          await showAlertAndWait(origin, '提示', isBound ? '邮箱更换成功' : '邮箱绑定成功', [{ text: '确定' }]);
          // After a success the address must not stay for the next opening, and `close` alone
          // would leave it in the form.
          change({ email: '', code: '' });
          closeIfStillOpen();
          return true;
        },
        origin,
      );
    });

  return (
    <VerifiedFormSheet
      keepsInput
      visible={visible}
      title={isVerifying ? '验证身份' : isBound ? '更换邮箱' : '绑定邮箱'}
      step={isBound ? (isVerifying ? 1 : 2) : undefined}
      slider={isVerifying && usesPhone ? accountCode.slider : emailCode.slider}
      submitLabel={isVerifying ? '下一步' : isBound ? '确认更换' : '确认绑定'}
      busy={busy}
      onSubmit={() => void (isVerifying ? handleVerifyOldForEmailChange() : handleBindEmail())}
      onClose={close}
    >
      {isVerifying ? (
        <>
          <RadioGroup label="验证方式" options={METHODS} selectedKey={method} onSelect={setMethod} />
          {usesPhone ? (
            <ContactVerificationFields
              key="phone"
              label="当前手机号"
              recipient={accountCode.recipient}
              smsCode={accountCode}
              placeholder="请输入手机验证码"
              code={values.phoneCode}
              onCodeChange={field('phoneCode').onChangeText}
              onSend={() => accountCode.send()}
              {...errorProps('phoneCode')}
            />
          ) : (
            <ContactVerificationFields
              allowsLetters
              key="email"
              label="当前邮箱"
              recipient={maskEmail(currentEmail)}
              smsCode={emailCode}
              placeholder="请输入老邮箱收到的验证码"
              code={values.oldEmailCode}
              onCodeChange={field('oldEmailCode').onChangeText}
              onSend={handleSendOldCode}
              {...errorProps('oldEmailCode')}
            />
          )}
        </>
      ) : (
        <>
          <TextField
            required
            label="邮箱地址"
            placeholder="请输入邮箱地址"
            keyboardType="email-address"
            inputMode="email"
            autoComplete="email"
            autoCapitalize="none"
            autoCorrect={false}
            {...field('email')}
          />
          <SmsOrEmailCodeField
            allowsLetters
            smsCode={emailCode}
            placeholder="请输入邮箱验证码"
            code={values.code}
            onCodeChange={field('code').onChangeText}
            onSend={handleSendNewCode}
            {...errorProps('code')}
          />
          <BulletList lines={NOTES} />
        </>
      )}
    </VerifiedFormSheet>
  );
}

/**
 * Gives the message to show, or undefined when the address is fine. Text of nothing but spaces
 * counts as empty.
 */
const findEmailProblem = (email: string) => {
  if (!email.trim()) return '请输入邮箱地址';
  return isEmailAddress(email) ? undefined : '请输入正确的邮箱地址';
};

/**
 * The pattern is tested against the code as typed: '123456' passes, while '12345' and ' 123456'
 * get the format message.
 */
const findPhoneCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入手机验证码';
  return /^\d{6}$/.test(code) ? undefined : '请输入6位数字验证码';
};

/**
 * Codes from the old address may contain letters, so 'a1B2c3' passes, but the length has to be
 * exactly six.
 */
const findOldEmailCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入老邮箱收到的验证码';
  return /^[A-Za-z0-9]{6}$/.test(code) ? undefined : '请输入6位验证码';
};

/**
 * Accepts four to six letters or digits: '12ab' passes, '12a' and a code of seven characters
 * don't.
 */
const findNewEmailCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入验证码';
  return /^[A-Za-z0-9]{4,6}$/.test(code) ? undefined : '请输入正确的验证码';
};

const NOTES = ['验证码将发送到您填写的邮箱地址', '请检查邮箱收件箱和垃圾邮件文件夹', '验证码有效期为30分钟'];
