import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import { PasswordField } from '../../../components/TextField';
import { useOneAtATime } from '../../../components/useOneAtATime';
import { showAlert } from '../../../platform/alert';
import { ask } from '../../../platform/ask';
import { passwordProblem } from '../../../services/newPassword';
import { CodeSheet } from './CodeSheet';
import type { AccountCode } from './useAccountCode';

interface Props {
  visible: boolean;
  accountCode: AccountCode;
  onChanged: () => void;
  onClose: () => void;
}

const EMPTY = { code: '', newPassword: '', confirmPassword: '' };

export function ChangePasswordSheet({ visible, accountCode, onChanged, onClose }: Props) {
  const [form, setForm] = useState(EMPTY);
  const { busy, run } = useOneAtATime();
  const fill = (field: keyof typeof EMPTY) => (text: string) => setForm((filled) => ({ ...filled, [field]: text }));

  const handleChangePassword = () =>
    run(async () => {
      const { code, newPassword, confirmPassword } = form;
      const phone = accountCode.requirePhone();
      if (!phone) return;
      const problem = code.trim() ? passwordProblem(newPassword, confirmPassword) : '请输入验证码';
      if (problem) return showAlert('提示', problem);

      const { success, message } = await apiService.changePassword({ phone, code, newPassword });
      if (!success) return showAlert('提示', message || '密码修改失败，请稍后重试', [{ text: '确定' }]);
      onChanged();
      await ask('提示', '密码修改成功');
      setForm(EMPTY);
      onClose();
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
      onSubmit={() => void handleChangePassword()}
      onClose={onClose}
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

const NEW = { maxLength: 20, autoComplete: 'new-password', textContentType: 'newPassword' } as const;
