import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { TextField } from '../../../components/controls/TextField';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { BulletList } from '../../../components/lists/BulletList';
import { findPaymentPasswordProblem } from '../../../services/account/newPassword';
import { useSmsVerifiedPasswordForm } from './useSmsVerifiedPasswordForm';

interface Props {
  visible: boolean;
  /** Whether the user already has a payment password, which the new one replaces. */
  isAlreadySet: boolean;
  onChanged: () => void;
  /** Called if no response arrived. The password may have been set, so load the account again. */
  onOutcomeUnknown: () => void;
  /** Called after the user has read the success message, unless the bottom sheet was closed before. */
  onDone: () => void;
  onClose: () => void;
}

export function SetPaymentPasswordSheet({
  visible,
  isAlreadySet,
  onChanged,
  onOutcomeUnknown,
  onDone,
  onClose,
}: Props) {
  const { change, field, codeFieldProps, sheetProps } = useSmsVerifiedPasswordForm({
    passwordKind: 'payment',
    visible,
    findProblem: findPaymentPasswordProblem,
    send: ({ newPassword, ...proved }) => apiService.setPaymentPassword({ ...proved, paymentPassword: newPassword }),
    successMessage: isAlreadySet ? '支付密码修改成功' : '支付密码设置成功',
    failureMessage: '设置失败，请稍后重试',
    onChanged,
    onOutcomeUnknown,
    onDone,
    onClose,
  });

  const getDigitFieldProps = (name: 'newPassword' | 'confirmPassword') => ({
    ...DIGIT_FIELD_PROPS,
    ...field(name),
    // A full field ignores further digits. So select the old ones, which the user then replaces by typing.
    selectTextOnFocus: field(name).value.length === PASSWORD_LENGTH,
    onChangeText: (text: string) => change({ [name]: text.replace(/\D/g, '').slice(0, PASSWORD_LENGTH) }),
  });

  return (
    <VerifiedFormSheet
      visible={visible}
      title={isAlreadySet ? '修改支付密码' : '设置支付密码'}
      submitLabel={isAlreadySet ? '确认修改' : '确认设置'}
      {...sheetProps}
    >
      <ContactVerificationFields required {...codeFieldProps} />
      <TextField label="支付密码" placeholder="请输入6位数字支付密码" {...getDigitFieldProps('newPassword')} />
      <TextField label="确认支付密码" placeholder="请再次输入支付密码" {...getDigitFieldProps('confirmPassword')} />
      <BulletList lines={NOTES} />
    </VerifiedFormSheet>
  );
}

const PASSWORD_LENGTH = 6;

/** The digits are always hidden, and the phone doesn't offer to save them. */
const DIGIT_FIELD_PROPS = {
  required: true,
  secureTextEntry: true,
  inputMode: 'numeric',
  keyboardType: 'number-pad',
  autoComplete: 'off',
  textContentType: 'none',
} as const;

const NOTES = ['支付密码为 6 位纯数字，用于支付、提现等安全验证', '请妥善保管，勿告知他人'];
