/*
 * Draws the form that changes the login password and sends it to the server. The user first has a
 * code sent to the phone number, then enters it with the new password twice. useForm holds the
 * values and runs the submission, while useSmsCode supplies the sending state, the countdown and
 * the slider dialog drawn at the end of the page. A successful change leads back to the previous
 * page; a failed one leaves the user here with the reason.
 */
import { apiService } from '../../api/ApiService';
import { prependServerText } from '../../api/core/ApiResult';
import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { PhoneField } from '../../components/controls/PhoneField';
import { SlideVerifyDialog } from '../../components/controls/SlideVerifyDialog';
import { PasswordField } from '../../components/controls/TextField';
import { VerificationCodeField } from '../../components/controls/VerificationCodeField';
import { BulletList } from '../../components/lists/BulletList';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import type { Check } from '../../hooks/useFieldErrors';
import { useForm } from '../../hooks/useForm';
import { useSmsCode } from '../../hooks/useSmsCode';
import { presentAlert } from '../../platform/alerts/alert';
import { showAlert, showAlertAndWait } from '../../platform/alerts/dialogs';
import { isMobileNumber } from '../../services/formats/contactFormats';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

const EMPTY_FORM = { phone: '', code: '', newPassword: '', confirmPassword: '' };
/**
 * The phone number is left out, so useForm is told to treat just the code and the two passwords as
 * transient.
 */
const TRANSIENT_FIELDS = ['code', 'newPassword', 'confirmPassword'] as const;

type Form = typeof EMPTY_FORM;

/**
 * Used both before sending a code and in getPasswordChecks, so the two steps can't disagree about
 * which numbers are acceptable.
 */
function getPhoneError({ phone }: Form): string | undefined {
  if (!phone.trim()) return '请输入手机号';
  return isMobileNumber(phone) ? undefined : '请输入正确的手机号';
}

/**
 * Each entry pairs a message, or a falsy value if the check passes, with the field it belongs to.
 * The blank check and the length check are both needed: six spaces have length 6 and pass the
 * second, but not the first. Passwords are compared untrimmed, so "abc123 " and "abc123" count as
 * different.
 */
const getPasswordChecks = (form: Form): Check<Form>[] => [
  [getPhoneError(form), 'phone'],
  [!form.code.trim() && '请输入验证码', 'code'],
  [!form.newPassword.trim() && '请输入新密码', 'newPassword'],
  [form.newPassword.length < 6 && '密码长度至少6位', 'newPassword'],
  [form.newPassword !== form.confirmPassword && '两次输入的密码不一致', 'confirmPassword'],
];

/** Lets the user set a new login password, after verifying the phone number with a code. */
export function ChangePassword() {
  const navigation = useAppNavigation();
  const { values, field, busy, submit } = useForm({ kind: 'password', recordId: 'own' }, EMPTY_FORM, {
    check: getPasswordChecks,
    transientFields: TRANSIENT_FIELDS,
  });
  const smsCode = useSmsCode({ title: '提示', message: '发送验证码失败，请稍后重试' });

  const handleSendCode = () => {
    // Checks the phone number alone, since the code and the passwords are usually still empty at
    // this point.
    const problem = getPhoneError(values);
    if (problem) return presentAlert('提示', problem);
    smsCode.requestCode(async (origin) => {
      const result = await apiService.sendVerificationCode({ phone: values.phone, type: 'reset_password' });
      if (result.success) showAlert(origin, '提示', '验证码已发送');
      return result;
    });
  };

  // Leaves confirmPassword out of the request, because it only serves the comparison in
  // getPasswordChecks.
  const handleSubmit = () =>
    submit(async ({ phone, code, newPassword }, origin) => {
      const { success, message, outcomeUnknown, serverText } = await apiService.changePassword({
        phone,
        code,
        newPassword,
      });
      if (!success) {
        // Without a reply the password may already be the new one, so this case must not be
        // reported as a plain failure.
        const reason = outcomeUnknown
          ? prependServerText({ serverText }, OUTCOME_UNKNOWN_TEXT)
          : message || '密码修改失败，请稍后重试';
        showAlert({ ...origin, actionName: '登录密码' }, '提示', reason);
        return false;
      }
      // Waits until the dialog is closed, so that the page doesn't disappear beneath the
      // confirmation.
      await showAlertAndWait({ ...origin, actionName: '登录密码' }, '提示', '密码修改成功', [{ text: '确定' }]);
      navigation.goBack();
      return true;
    });

  return (
    <Screen form background="card" header={<ScreenHeader transparent title="修改密码" />}>
      <AppText color="textSoft">为了您的账户安全，修改密码需要通过手机号验证</AppText>
      <PhoneField label="手机号" {...field('phone')} />
      <VerificationCodeField
        label="验证码"
        placeholder="请输入验证码"
        secondsUnit="秒后重试"
        secondsLeft={smsCode.secondsLeft}
        sendDisabled={smsCode.sending}
        onSend={handleSendCode}
        {...field('code')}
      />
      <PasswordField
        {...NEW_PASSWORD_PROPS}
        label="新密码"
        placeholder="请输入新密码（至少6位）"
        {...field('newPassword')}
      />
      <PasswordField
        {...NEW_PASSWORD_PROPS}
        label="确认密码"
        placeholder="请再次输入新密码"
        {...field('confirmPassword')}
      />
      <BulletList lines={TIPS} />
      <Button label="确认修改" busy={busy} onPress={() => void handleSubmit()} />
      <SlideVerifyDialog {...smsCode.slider} />
    </Screen>
  );
}

const OUTCOME_UNKNOWN_TEXT = '没有收到回复，密码可能已经修改。请检查网络，再用新密码登录试试';

/**
 * Spread into both password fields, so that they have the same length limit. With different
 * limits, a long password could be cut in one field only and never match.
 */
const NEW_PASSWORD_PROPS = { maxLength: 20, autoComplete: 'new-password', textContentType: 'newPassword' } as const;

const TIPS = [
  '密码长度至少6位，建议使用字母+数字组合',
  '请勿使用生日、连续数字等简单密码',
  '建议定期修改密码以确保账户安全',
];
