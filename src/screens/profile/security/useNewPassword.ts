import { useState } from 'react';

import type { ApiResult } from '../../../api/core/ApiResult';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { showAlert } from '../../../platform/alert';
import { ask } from '../../../platform/ask';
import type { AccountCode } from './useAccountCode';

const EMPTY = { code: '', newPassword: '', confirmPassword: '' };

interface Change {
  accountCode: AccountCode;
  findProblem: (newPassword: string, confirmPassword: string) => string | undefined;
  send: (filled: { phone: string; code: string; newPassword: string }) => Promise<ApiResult>;
  /** Told when it worked, and when the platform gives no reason why it did not. */
  done: string;
  failed: string;
  onChanged: () => void;
  /** After the user has read that it worked. */
  onDone: () => void;
}

/** The form of a new password, typed twice and proved by a code. */
export function useNewPassword({ accountCode, findProblem, send, done, failed, onChanged, onDone }: Change) {
  const [form, setForm] = useState(EMPTY);
  const { busy, run } = useOneAtATime();

  const forget = () => setForm(EMPTY);

  const submit = () =>
    run(async () => {
      const { code, newPassword, confirmPassword } = form;
      const phone = accountCode.requirePhone();
      if (!phone) return;
      const problem = code.trim() ? findProblem(newPassword, confirmPassword) : '请输入验证码';
      if (problem) return showAlert('提示', problem);

      const { success, message } = await send({ phone, code, newPassword });
      if (!success) return showAlert('提示', message || failed, [{ text: '确定' }]);
      onChanged();
      await ask('提示', done);
      forget();
      onDone();
    });

  return {
    form,
    fill: (field: keyof typeof EMPTY) => (text: string) => setForm((filled) => ({ ...filled, [field]: text })),
    busy,
    /** For when the sheet closes: the next one to open it may be somebody else. */
    forget,
    submit: () => void submit(),
  };
}
