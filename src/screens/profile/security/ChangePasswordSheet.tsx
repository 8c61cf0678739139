/*
 * Lets a user change the password with a code sent to the phone and the new password typed twice.
 * `useNewPassword` holds what is typed, checks it and sends it. `CodeSheet` draws the frame, the
 * phone and the code field, and the two password fields here become its children.
 */
import { apiService } from '../../../api/ApiService';
import { PasswordField } from '../../../components/controls/TextField';
import { passwordProblem } from '../../../services/newPassword';
import { CodeSheet } from './CodeSheet';
import type { AccountCode } from './useAccountCode';
import { useNewPassword } from './useNewPassword';

interface Props {
  visible: boolean;
  accountCode: AccountCode;
  onChanged: () => void;
  onClose: () => void;
}

export function ChangePasswordSheet({ visible, accountCode, onChanged, onClose }: Props) {
  const {
    form,
    fill,
    busy,
    forget,
    submit: handleChangePassword,
  } = useNewPassword({
    accountCode,
    findProblem: passwordProblem,
    send: (filled) => apiService.changePassword(filled),
    done: '密码修改成功',
    failed: '密码修改失败，请稍后重试',
    onChanged,
    onDone: onClose,
  });

  return (
    <CodeSheet
      visible={visible}
      title="修改密码"
      accountCode={accountCode}
      code={form.code}
      onCodeChange={fill('code')}
      submitLabel="确认修改"
      busy={busy}
      onSubmit={handleChangePassword}
      onClose={() => {
        // Empties the fields before closing, because this state outlives a sheet that is merely
        // hidden and would show again at the next opening.
        forget();
        onClose();
      }}
    >
      <PasswordField
        {...NEW}
        label="新密码 *"
        placeholder="8-20位，数字与字母组合"
        value={form.newPassword}
        onChangeText={fill('newPassword')}
      />
      <PasswordField
        {...NEW}
        label="确认密码 *"
        placeholder="请再次输入新密码"
        value={form.confirmPassword}
        onChangeText={fill('confirmPassword')}
      />
    </CodeSheet>
  );
}

/**
 * Stands below the component but is read only at rendering, when the module has already been
 * evaluated.
 */
const NEW = { maxLength: 20, autoComplete: 'new-password', textContentType: 'newPassword' } as const;
