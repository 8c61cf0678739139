import { apiService } from '../../../api/ApiService';
import { CodeProof } from '../../../components/controls/CodeProof';
import { TextField } from '../../../components/controls/TextField';
import { CodeSheet } from '../../../components/layers/CodeSheet';
import { Bullets } from '../../../components/lists/Bullets';
import { paymentPasswordProblem } from '../../../services/account/newPassword';
import { useNewPassword } from './useNewPassword';

interface Props {
  visible: boolean;
  /** There is one already, which this replaces. */
  isSet: boolean;
  onChanged: () => void;
  /** Nobody has said whether it worked: the account may tell by now that there is one. */
  onUnknown: () => void;
  /** After the user has read that it worked, unless they have closed the sheet. */
  onDone: () => void;
  onClose: () => void;
}

export function PaymentPasswordSheet({ visible, isSet, onChanged, onUnknown, onDone, onClose }: Props) {
  const { field, proof, sheet } = useNewPassword({
    of: 'payment',
    visible,
    findProblem: paymentPasswordProblem,
    send: ({ newPassword, ...proved }) => apiService.setPaymentPassword({ ...proved, paymentPassword: newPassword }),
    done: isSet ? '支付密码修改成功' : '支付密码设置成功',
    failed: '设置失败，请稍后重试',
    onChanged,
    onUnknown,
    onDone,
    onClose,
  });

  const digits = (name: 'newPassword' | 'confirmPassword') => {
    const { onChangeText, ...typed } = field(name);
    return { ...DIGITS, ...typed, onChangeText: (text: string) => onChangeText(text.replace(/\D/g, '').slice(0, 6)) };
  };

  return (
    <CodeSheet
      visible={visible}
      title={isSet ? '修改支付密码' : '设置支付密码'}
      submitLabel={isSet ? '确认修改' : '确认设置'}
      {...sheet}
    >
      <CodeProof required {...proof} />
      <TextField label="支付密码" placeholder="请输入6位数字支付密码" {...digits('newPassword')} />
      <TextField label="确认支付密码" placeholder="请再次输入支付密码" {...digits('confirmPassword')} />
      <Bullets lines={NOTES} />
    </CodeSheet>
  );
}

/** No eye to show them, and no phone that offers to remember them. */
const DIGITS = {
  required: true,
  secureTextEntry: true,
  inputMode: 'numeric',
  keyboardType: 'number-pad',
  autoComplete: 'off',
  textContentType: 'none',
} as const;

const NOTES = ['支付密码为 6 位纯数字，用于支付、提现等安全验证', '请妥善保管，勿告知他人'];
