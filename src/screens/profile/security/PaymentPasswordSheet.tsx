/*
 * Sets or replaces the payment password, proved by a code to the account's phone. `useNewPassword`
 * runs the form and `CodeSheet` shows it, while this component adds two digit fields and the
 * wording, which `isSet` switches between setting and changing. Success ends in `onDone`, leaving
 * by hand in `onClose`, so the parent can tell the two apart.
 */
import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { PasswordField } from '../../../components/controls/TextField';
import { paymentPasswordProblem } from '../../../services/newPassword';
import { CodeSheet } from './CodeSheet';
import type { AccountCode } from './useAccountCode';
import { useNewPassword } from './useNewPassword';

interface Props {
  visible: boolean;
  /** There is one already, which this replaces. */
  isSet: boolean;
  accountCode: AccountCode;
  onChanged: () => void;
  /** After the user has read that it worked. */
  onDone: () => void;
  onClose: () => void;
}

export function PaymentPasswordSheet({ visible, isSet, accountCode, onChanged, onDone, onClose }: Props) {
  const {
    form,
    fill,
    busy,
    forget,
    submit: handleSetPaymentPassword,
  } = useNewPassword({
    accountCode,
    findProblem: paymentPasswordProblem,
    // The request calls the field `paymentPassword`; phone and code pass through in `proof`.
    send: ({ newPassword, ...proof }) => apiService.setPaymentPassword({ ...proof, paymentPassword: newPassword }),
    done: isSet ? '支付密码修改成功' : '支付密码设置成功',
    failed: '设置失败，请稍后重试',
    onChanged,
    // Success doesn't pass through the `close` of `CodeSheet`, so the code state has to be dropped
    // here.
    onDone: () => {
      accountCode.forget();
      onDone();
    },
  });

  const digits = (field: 'newPassword' | 'confirmPassword') => ({
    value: form[field],
    // Letters and signs go first, then comes the cut to six: '12a3-4567' becomes '123456'. Cut
    // first, it would shrink to '1234'.
    onChangeText: (text: string) => fill(field)(text.replace(/\D/g, '').slice(0, 6)),
    inputMode: 'numeric' as const,
    keyboardType: 'number-pad' as const,
    autoComplete: 'off' as const,
    textContentType: 'none' as const,
  });

  return (
    <CodeSheet
      visible={visible}
      title={isSet ? '修改支付密码' : '设置支付密码'}
      accountCode={accountCode}
      code={form.code}
      onCodeChange={fill('code')}
      submitLabel={isSet ? '确认修改' : '确认设置'}
      busy={busy}
      onSubmit={handleSetPaymentPassword}
      onClose={() => {
        forget();
        onClose();
      }}
    >
      <PasswordField label="支付密码 *" placeholder="请输入6位数字支付密码" {...digits('newPassword')} />
      <PasswordField label="确认支付密码 *" placeholder="请再次输入支付密码" {...digits('confirmPassword')} />
      <AppText kind="small" color="textSoft">
        • 支付密码为 6 位纯数字，用于支付、提现等安全验证{'\n'}• 请妥善保管，勿告知他人
      </AppText>
    </CodeSheet>
  );
}
