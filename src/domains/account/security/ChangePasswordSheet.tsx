/*
 * Changes the login password after verification by code. `useSmsVerifiedPasswordForm` owns the
 * form, the code and the submission, and returns props that this sheet spreads over its parts.
 * What is supplied here is specific to the login password: the rule check, the request, the
 * messages and the two password fields.
 */
import { apiService } from '../../../api/ApiService';
import { ContactVerificationFields } from '../../../components/controls/ContactVerificationFields';
import { PasswordField } from '../../../components/controls/TextField';
import { VerifiedFormSheet } from '../../../components/layers/VerifiedFormSheet';
import { findPasswordProblem, PASSWORD_RULES } from '../../../services/account/newPassword';
import { useSmsVerifiedPasswordForm } from './useSmsVerifiedPasswordForm';

interface Props {
  visible: boolean;
  onChanged: () => void;
  onClose: () => void;
}

export function ChangePasswordSheet({ visible, onChanged, onClose }: Props) {
  // `onDone` and `onClose` both get the owner's `onClose`, so the owner closes the sheet the same
  // way after a success as after a dismissal.
  const { field, codeFieldProps, sheetProps } = useSmsVerifiedPasswordForm({
    passwordKind: 'login',
    visible,
    findProblem: findPasswordProblem,
    // Hands the object on unchanged, so its field names have to match those that `changePassword`
    // expects.
    send: (filled) => apiService.changePassword(filled),
    successMessage: '密码修改成功',
    failureMessage: '密码修改失败，请稍后重试',
    onChanged,
    onDone: onClose,
    onClose,
  });

  return (
    <VerifiedFormSheet visible={visible} title="修改密码" submitLabel="确认修改" {...sheetProps}>
      <ContactVerificationFields required {...codeFieldProps} />
      <PasswordField
        {...NEW_PASSWORD_PROPS}
        label="新密码"
        placeholder="8-20位，数字与字母组合"
        {...field('newPassword')}
      />
      <PasswordField
        {...NEW_PASSWORD_PROPS}
        label="确认密码"
        placeholder="请再次输入新密码"
        {...field('confirmPassword')}
      />
    </VerifiedFormSheet>
  );
}

/** Don't set `maxLength`: the phone would silently cut off the end of a longer password that the user pastes. */
const NEW_PASSWORD_PROPS = {
  required: true,
  autoComplete: 'new-password',
  textContentType: 'newPassword',
  passwordRules: PASSWORD_RULES,
} as const;
