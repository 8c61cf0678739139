import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { PasswordField } from '../../../components/controls/TextField';
import { VerificationCodeSheet } from '../../../components/layers/VerificationCodeSheet';
import { findPasswordProblem, PASSWORD_RULES } from '../../../services/account/newPassword';
import { useNewPassword } from './useNewPassword';

interface Props {
  visible: boolean;
  onChanged: () => void;
  onClose: () => void;
}

export function ChangePasswordSheet({ visible, onChanged, onClose }: Props) {
  const { field, proof, sheet } = useNewPassword({
    of: 'login',
    visible,
    findProblem: findPasswordProblem,
    send: (filled) => apiService.changePassword(filled),
    done: '密码修改成功',
    failed: '密码修改失败，请稍后重试',
    onChanged,
    onDone: onClose,
    onClose,
  });

  return (
    <VerificationCodeSheet visible={visible} title="修改密码" submitLabel="确认修改" {...sheet}>
      <ContactVerificationFields required {...proof} />
      <PasswordField {...NEW} label="新密码" placeholder="8-20位，数字与字母组合" {...field('newPassword')} />
      <PasswordField {...NEW} label="确认密码" placeholder="请再次输入新密码" {...field('confirmPassword')} />
    </VerificationCodeSheet>
  );
}

/** Without a `maxLength`: the phone would cut a longer one that is pasted, unseen. */
const NEW = {
  required: true,
  autoComplete: 'new-password',
  textContentType: 'newPassword',
  passwordRules: PASSWORD_RULES,
} as const;
