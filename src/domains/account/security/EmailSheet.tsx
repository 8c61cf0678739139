/*
 * Lets people bind an e-mail address, or swap the one they have after a proof. `useForm` holds the
 * address, the codes and the step, and `provesOld` turns the step and the account status into what
 * the sheet shows. The proof step makes no request to check its code: it tests the format, moves
 * on, and leaves the code in the form for the bind request at the end. The outcome comes back in
 * the callback given to `changeAccount`, which updates the status, tells the user and closes the
 * sheet.
 */
import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields, SmsCodeField } from '../../../components/controls/ContactVerificationFields';
import { RadioGroup } from '../../../components/controls/RadioGroup';
import { TextField } from '../../../components/controls/TextField';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { VerificationCodeSheet } from '../../../components/layers/VerificationCodeSheet';
import { BulletList } from '../../../components/lists/BulletList';
import { useForm } from '../../../hooks/useForm';
import { useSmsCode } from '../../../hooks/useSmsCode';
import { presentAlert } from '../../../platform/alerts/alert';
import { showAlertAndWait } from '../../../platform/alerts/dialogs';
import { showUnlessDone } from '../../../services/exactlyOnce/showUnlessDone';
import { isEmailAddress, maskEmail } from '../../../services/formats/contactFormats';
import { changeAccount } from './changeAccount';
import { SEND_FAILURE, useAccountCode } from './useAccountCode';
import type { SecurityStatus } from './useSecurityStatus';

interface Props {
  visible: boolean;
  status: SecurityStatus;
  onClose: () => void;
}

/**
 * The keys are what `method` may hold: its type is derived from this list, so an entry added here
 * widens it. `byPhone` treats any key other than 'phone' as the e-mail way.
 */
const METHODS = [
  { key: 'email', label: '老邮箱验证' },
  { key: 'phone', label: '手机验证' },
] as const;

/**
 * Going back to these values asks for the proof again. They are a separate constant so that
 * `close` can restore them without touching the address.
 */
const UNPROVED = { step: 'verifyOld' as 'verifyOld' | 'bindNew', oldEmailCode: '', phoneCode: '' };
/**
 * Includes the step, so a change of step goes through `change` like text that is typed in.
 */
const EMPTY = { email: '', code: '', ...UNPROVED };
const PASSING = ['step', 'code', 'oldEmailCode', 'phoneCode'] as const;

/** Binds an e-mail address. To replace one, people first prove that it is theirs, or their phone. */
export function EmailSheet({ visible, status, onClose }: Props) {
  const accountCode = useAccountCode();
  // The old and the new address share one countdown.
  const emailCode = useSmsCode(SEND_FAILURE);
  // Not part of the form: `change(UNPROVED)` leaves the selection as it is, and it lasts as long
  // as the component is mounted.
  const [method, setMethod] = useState<(typeof METHODS)[number]['key']>('email');
  const byPhone = method === 'phone';
  // While the status doesn't say that there is an address, the sheet behaves as for a first one
  // and asks for no proof.
  const isBound = status.hasEmail === true;
  // Empty if nothing is bound, or if the status reports an address without its text.
  // `handleSendOldCode` refuses to send in that case.
  const bound = isBound ? (status.email ?? '').trim() : '';
  // Needs the form passed in: `check` runs on the form it is given, and `values` doesn't exist yet
  // where `check` is written.
  const isProof = ({ step }: typeof EMPTY) => isBound && step === 'verifyOld';

  const { values, change, field, errorProps, busy, runIfValid, submit } = useForm(
    { kind: 'email', recordId: 'own' },
    EMPTY,
    {
      transientFields: PASSING,
      // Returns pairs of a problem and the field it belongs to, for the current step alone. In the
      // second step these are `email` and `code`; the proof was checked on the way there and isn't
      // checked again.
      check: (form) => {
        if (isProof(form)) {
          return byPhone
            ? [[phoneCodeProblem(form.phoneCode), 'phoneCode']]
            : [[oldEmailCodeProblem(form.oldEmailCode), 'oldEmailCode']];
        }
        return [
          [emailProblem(form.email), 'email'],
          [newEmailCodeProblem(form.code), 'code'],
        ];
      },
    },
  );
  const provesOld = isProof(values);

  /** The new address stays for the next opening. */
  const close = () => {
    emailCode.reset();
    accountCode.reset();
    change(UNPROVED);
    onClose();
  };

  // Split into two calls: `handleBindEmail` begins it at the start of a submission and runs the
  // result at the end.
  const beginClose = useRunUnlessClosed(visible, close);
  /** While people read that it is done, an address is bound, and nobody is asked to prove it. */
  const beginStay = useRunUnlessClosed(visible, () => change({ step: 'bindNew' }));

  const handleSendOldCode = () => {
    if (!bound) return presentAlert('提示', '当前未绑定邮箱，无法使用邮箱验证');
    emailCode.requestCode(() => apiService.sendEmailCode({ email: bound, type: 'change_email_verify_old' }));
  };

  // Moves on if `check` finds nothing wrong with the code. Whether it is the right code isn't
  // known until the bind request.
  const handleVerifyOldForEmailChange = () => runIfValid(() => change({ step: 'bindNew' }));

  const handleSendNewCode = () => {
    // Uses the address rule directly, since `runIfValid` would also demand the code that the user
    // is just about to request.
    const problem = emailProblem(values.email);
    if (problem) return presentAlert('提示', problem);
    emailCode.requestCode(() => apiService.sendEmailCode({ email: values.email.trim(), type: 'bind_email' }));
  };

  const handleBindEmail = () =>
    submit(async (form, origin) => {
      // Begun before anything is awaited, so both refer to the sheet as it was when the user
      // submitted.
      const [closeOwn, stay] = [beginClose(), beginStay()];
      const email = form.email.trim();
      // People may fill in one code and then switch to the other way. The selected way decides
      // which of the two is sent.
      const proof = byPhone ? { phoneCode: form.phoneCode } : { oldEmailCode: form.oldEmailCode };
      return changeAccount(
        {
          kind: 'email',
          shownBy: 'email',
          content: email,
          called: `邮箱 ${email}`,
          unsavedData: { code: form.code, ...(isBound && proof) },
          // With an address bound and the e-mail way selected, the request holds `email`, `code`
          // and `oldEmailCode`. For a first address the proof is left out altogether.
          send: ({ content, unsavedData }) => apiService.bindEmail({ email: content, ...unsavedData }),
          failureMessage: '绑定失败，请稍后重试',
        },
        async (changed, origin) => {
          // Leaves before the status or the form is touched, so what people typed is still there
          // for another try.
          if (showUnlessDone(changed, origin)) return false;
          // The order matters for a first address: `step` still says 'verifyOld' then, and once
          // the status reports an address, `provesOld` would turn true.
          stay();
          status.update({ hasEmail: true, email });
          // The status has changed by now, but this `isBound` was captured when the user
          // submitted, so it still tells a first address from a replacement.
          await showAlertAndWait(origin, '提示', isBound ? '邮箱更换成功' : '邮箱绑定成功', [{ text: '确定' }]);
          // Clears what `close` leaves in place, so that the next opening doesn't offer the
          // address that has just been bound.
          change({ email: '', code: '' });
          closeOwn();
          return true;
        },
        origin,
      );
    });

  return (
    <VerificationCodeSheet
      keepsInput
      visible={visible}
      title={provesOld ? '验证身份' : isBound ? '更换邮箱' : '绑定邮箱'}
      step={isBound ? (provesOld ? 1 : 2) : undefined}
      slider={provesOld && byPhone ? accountCode.slider : emailCode.slider}
      submitLabel={provesOld ? '下一步' : isBound ? '确认更换' : '确认绑定'}
      busy={busy}
      onSubmit={() => void (provesOld ? handleVerifyOldForEmailChange() : handleBindEmail())}
      onClose={close}
    >
      {provesOld ? (
        <>
          <RadioGroup label="验证方式" options={METHODS} selectedKey={method} onSelect={setMethod} />
          {byPhone ? (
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
              recipient={maskEmail(bound)}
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
          <SmsCodeField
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
    </VerificationCodeSheet>
  );
}

/**
 * A blank field and a malformed address get different messages; undefined means that there is no
 * problem.
 */
const emailProblem = (email: string) => {
  if (!email.trim()) return '请输入邮箱地址';
  return isEmailAddress(email) ? undefined : '请输入正确的邮箱地址';
};

/**
 * Exactly six digits and nothing around them: '012345' passes, '12345a' and '123456 ' don't.
 */
const phoneCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入手机验证码';
  return /^\d{6}$/.test(code) ? undefined : '请输入6位数字验证码';
};

/**
 * Six letters or digits in either case, unlike the phone's code, which has to be all digits.
 */
const oldEmailCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入老邮箱收到的验证码';
  return /^[A-Za-z0-9]{6}$/.test(code) ? undefined : '请输入6位验证码';
};

/**
 * Looser than the check for the old address: any length from four to six is accepted, so '1234'
 * passes here but not there.
 */
const newEmailCodeProblem = (code: string) => {
  if (!code.trim()) return '请输入验证码';
  return /^[A-Za-z0-9]{4,6}$/.test(code) ? undefined : '请输入正确的验证码';
};

const NOTES = ['验证码将发送到您填写的邮箱地址', '请检查邮箱收件箱和垃圾邮件文件夹', '验证码有效期为30分钟'];
