/*
 * Walks the user through resetting a forgotten password: request an SMS code, check it, then
 * submit a new password. The component keeps the inputs of all steps, so they survive going back.
 * `codeRecipient` links the steps: it is set when a code has been sent, and both the check and the
 * reset use it instead of the text field. The code is submitted twice, first to be checked and
 * then along with the new password. If a reset gets no response, it is remembered, because a later
 * refusal of the same code may mean that the first attempt worked.
 */
import { useRef, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../api/ApiService';
import { prependServerText } from '../../api/core/ApiResult';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { hasPhoneNumberLength, PhoneField } from '../../components/controls/PhoneField';
import { SlideVerifyDialog } from '../../components/controls/SlideVerifyDialog';
import { PasswordField } from '../../components/controls/TextField';
import { TextLink } from '../../components/controls/TextLink';
import { CODE_LENGTH, VerificationCodeField } from '../../components/controls/VerificationCodeField';
import { space } from '../../components/tokens';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useSmsCode } from '../../hooks/useSmsCode';
import { presentAlert } from '../../platform/alerts/alert';
import { showAlert, showConfirm } from '../../platform/alerts/dialogs';
import { maskPhone } from '../../services/formats/maskPhone';
import { SignInLayout } from './SignInLayout';

type Step = 'phone' | 'code' | 'password';

const STEP_TITLES: Record<Step, string> = { phone: '请输入手机号', code: '请输入验证码', password: '请设置新密码' };
/**
 * The first step has no predecessor. `stepBack` is then undefined, and the back button of
 * `SignInLayout` leaves the page instead.
 */
const PREVIOUS_STEP: Record<Step, Step | undefined> = { phone: undefined, code: 'phone', password: 'code' };

interface Props {
  /** The number that the user has already typed on the sign-in page. */
  initialPhone?: string;
  /**
   * Called after the user confirms the success message, or chooses 去登录 when the outcome of a reset
   * is uncertain.
   */
  onDone: () => void;
}

/** Lets the user set a new password in three steps, confirmed by an SMS code. The user must sign in afterwards. */
export function PasswordReset({ initialPhone = '', onDone }: Props) {
  const [step, setStep] = useState<Step>('phone');
  // `initialPhone` only sets the starting value. If the prop changes later, the text field keeps
  // what it has.
  const [phone, setPhone] = useState(initialPhone);
  /** The number to which the code was sent. The user may have changed the text field in the meantime. */
  const [codeRecipient, setCodeRecipient] = useState('');
  // Still needed after the code step, because `handleResetPassword` sends it again.
  const [code, setCode] = useState('');
  const [newPassword, setNewPassword] = useState('');
  // Compared with `newPassword` on the device and never sent to the server.
  const [confirmPassword, setConfirmPassword] = useState('');
  /** The last reset without a response. The server may have set this password, and the code may be used up. */
  const unconfirmedReset = useRef<{ code: string; newPassword: string }>(undefined);
  const { busy, run } = useOneAtATime();
  const smsCode = useSmsCode();

  const previousStep = PREVIOUS_STEP[step];
  const stepBack = previousStep && (() => setStep(previousStep));
  /** Goes to the next step when the response arrives, unless the user has gone back in the meantime. */
  const advanceStep = (from: Step, to: Step) => setStep((present) => (present === from ? to : present));

  // Serves both the first request and the resend link of the code step.
  const handleSendCode = () => {
    // A resend must reach the number shown on the code step. Example: the user requests a code for
    // number A and edits the field to B before the response arrives. The page then names A, and a
    // resend also goes to A.
    const recipient = step === 'phone' ? phone : codeRecipient;
    smsCode.requestCode(async () => {
      const result = await apiService.sendVerificationCode({ phone: recipient, type: 'reset_password' });
      if (result.success) {
        setCodeRecipient(recipient);
        // After a resend, the present step is normally 'code' already, and `advanceStep` leaves it
        // unchanged.
        advanceStep('phone', 'code');
      }
      // `useSmsCode` gets the result whether or not sending succeeded, since this callback shows
      // no message itself.
      return result;
    });
  };

  const handleVerifyCode = () =>
    run(async (origin) => {
      const { success, message } = await apiService.verifyResetCode({ phone: codeRecipient, code });
      // If the user has gone back to the phone step while the check was running, the page stays
      // there.
      if (success) advanceStep('code', 'password');
      else showAlert({ ...origin, actionName: '找回密码' }, '验证失败', message || '验证码错误或已过期');
    });

  const handleResetPassword = () =>
    run(async (origin) => {
      // The button only requires both fields to be filled, so length and equality are checked
      // here, before any request. A password of 5 characters stops at this line, one of 6 passes.
      if (newPassword.length < 6) return presentAlert('提示', '密码长度至少6位');
      if (newPassword !== confirmPassword) return presentAlert('提示', '两次输入的密码不一致');
      const resetOrigin = { ...origin, actionName: '找回密码' };
      const response = await apiService.resetPassword({ phone: codeRecipient, code, newPassword });
      const { success, message, outcomeUnknown } = response;
      // Must come before the next condition, so that an attempt without a response is already
      // matched by it.
      if (outcomeUnknown) unconfirmedReset.current = { code, newPassword };
      // Example: a reset to password P gets no response and is stored. The user tries again with
      // the same code, and the server refuses it, perhaps because the first attempt used it up.
      // The codes match, so the user is told that P may already work. With a newly typed code, the
      // ordinary error message appears instead. Before any unconfirmed reset, the right side is
      // undefined and never equals `code`.
      if (!success && code === unconfirmedReset.current?.code) {
        // Decides which password the advice names: the one submitted earlier, or the one just
        // typed.
        const isOtherPassword = newPassword !== unconfirmedReset.current.newPassword;
        const advice = isOtherPassword
          ? '上次提交的新密码可能已经生效，请用它登录'
          : '新密码可能已经生效，请用新密码登录';
        // The earlier request may never have reached the server. So also show the user why the server refused the new
        // one.
        const dialogText = prependServerText({ serverText: outcomeUnknown ? response.serverText : message }, advice);
        const isLeaving = await showConfirm(resetOrigin, '提示', dialogText, { yes: '去登录', no: '取消' });
        // On 取消, the user stays on the password step with the inputs intact and can try again.
        return isLeaving ? onDone() : undefined;
      }
      if (!success) return showAlert(resetOrigin, '重置失败', message || '请稍后重试');
      // The dialog can't be dismissed by other means, because only its button calls `onDone`.
      showAlert(resetOrigin, '成功', '密码重置成功，请使用新密码登录', [{ text: '确定', onPress: onDone }], {
        cancelable: false,
      });
    });

  const { secondsLeft, sending } = smsCode;
  // The steps exclude each other, so their fields unmount on each change while the values stay in
  // state. `SlideVerifyDialog` stands outside of the steps because a code can be requested from
  // two of them.
  return (
    <SignInLayout stepBack={stepBack}>
      <View style={styles.head}>
        <AppText kind="display" accessibilityRole="header">
          找回密码
        </AppText>
        <AppText color="textSoft">{STEP_TITLES[step]}</AppText>
      </View>

      {step === 'phone' && (
        <>
          <PhoneField value={phone} onChangeText={setPhone} />
          <Button
            label={sending ? '发送中...' : '发送验证码'}
            busy={sending}
            disabled={!hasPhoneNumberLength(phone)}
            onPress={handleSendCode}
          />
        </>
      )}

      {step === 'code' && (
        <>
          <AppText kind="small" color="textSoft">
            验证码已发送至 {maskPhone(codeRecipient)}
          </AppText>
          <View>
            <VerificationCodeField autoFocus placeholder="请输入验证码" value={code} onChangeText={setCode} />
            <View style={styles.resend}>
              <AppText kind="small" color="textSoft">
                未收到验证码？
              </AppText>
              <TextLink
                label={secondsLeft > 0 ? `${secondsLeft}秒后重发` : '重新发送'}
                color={secondsLeft > 0 ? 'textFaint' : 'accentText'}
                disabled={secondsLeft > 0 || sending || busy}
                onPress={handleSendCode}
              />
            </View>
          </View>
          <Button
            label={busy ? '验证中...' : '下一步'}
            busy={busy}
            disabled={code.length !== CODE_LENGTH}
            onPress={handleVerifyCode}
          />
        </>
      )}

      {step === 'password' && (
        <>
          <PasswordField
            {...NEW_PASSWORD_PROPS}
            placeholder="请输入新密码（至少6位）"
            value={newPassword}
            onChangeText={setNewPassword}
          />
          <PasswordField
            {...NEW_PASSWORD_PROPS}
            placeholder="请再次输入新密码"
            value={confirmPassword}
            onChangeText={setConfirmPassword}
          />
          <Button
            label={busy ? '重置中...' : '完成'}
            busy={busy}
            disabled={!newPassword || !confirmPassword}
            incomplete={newPassword !== confirmPassword}
            onPress={handleResetPassword}
          />
        </>
      )}

      <SlideVerifyDialog {...smsCode.slider} />
    </SignInLayout>
  );
}

/** With these props, the phone suggests a strong password and saves it. */
const NEW_PASSWORD_PROPS = { autoComplete: 'new-password', textContentType: 'newPassword' } as const;

const styles = StyleSheet.create({
  head: { gap: space.xs, paddingTop: space.xl, paddingBottom: space.l },
  resend: { flexDirection: 'row', alignItems: 'center', paddingTop: space.s },
});
