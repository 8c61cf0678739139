import { outcomeUnknownMessage, type ApiResult } from '../../../api/core/ApiResult';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { useForm } from '../../../hooks/useForm';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { useAccountCode } from './useAccountCode';

const EMPTY = { code: '', newPassword: '', confirmPassword: '' };
const PASSING = ['code', 'newPassword', 'confirmPassword'] as const;

interface Change {
  /** Which password it is. */
  of: 'login' | 'payment';
  visible: boolean;
  findProblem: (newPassword: string, confirmPassword: string) => string | undefined;
  send: (filled: { phone: string; code: string; newPassword: string }) => Promise<ApiResult>;
  /** Told when it worked, and when the platform gives no reason why it did not. */
  done: string;
  failed: string;
  onChanged: () => void;
  /** Nobody has said whether it worked. */
  onUnknown?: () => void;
  /** After the user has read that it worked, unless they have closed the sheet. */
  onDone: () => void;
  onClose: () => void;
}

/** Nobody can look up a password. The same one may be set again, but its code is spent. */
const UNKNOWN = '暂未收到结果，新密码可能已经生效。请先用新密码试试；如未生效，请重新获取验证码后再次提交。';

/** The form of a new password, typed twice and proved by a code: what its sheet, its proof and its fields take. */
export function useNewPassword({
  of: recordId,
  visible,
  findProblem,
  send,
  done,
  failed,
  onChanged,
  onUnknown,
  onDone,
  onClose,
}: Change) {
  const accountCode = useAccountCode();
  const beginEnd = useRunUnlessClosed(visible, () => {
    accountCode.reset();
    onDone();
  });
  const { values, change, field, errorProps, scrollToField, reset, busy, submit } = useForm(
    { kind: 'new password', recordId },
    EMPTY,
    {
      check: ({ code, newPassword, confirmPassword }) => {
        const problem = findProblem(newPassword, newPassword);
        return [
          [!code.trim() && '请输入验证码', 'code'],
          [problem, 'newPassword'],
          [!problem && findProblem(newPassword, confirmPassword), 'confirmPassword'],
        ];
      },
      transientFields: PASSING,
    },
  );

  const handleSubmit = () => {
    const phone = accountCode.requirePhone();
    if (!phone) return;
    void submit(async ({ code, newPassword }, dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: recordId === 'login' ? '登录密码' : '支付密码' };
      const end = beginEnd();
      const { success, message, outcomeUnknown, serverText } = await send({ phone, code, newPassword });
      if (outcomeUnknown) onUnknown?.();
      if (!success) {
        showAlert(origin, '提示', outcomeUnknown ? outcomeUnknownMessage({ serverText }, UNKNOWN) : message || failed, [
          { text: '确定' },
        ]);
        return false;
      }
      onChanged();
      await showAlertAndWait(origin, '提示', done, [{ text: '确定' }]);
      reset();
      end();
      return true;
    });
  };

  return {
    change,
    field,
    goTo: scrollToField,
    proof: {
      recipient: accountCode.recipient,
      smsCode: accountCode,
      code: values.code,
      onCodeChange: field('code').onChangeText,
      onSend: () => accountCode.send(),
      ...errorProps('code'),
    },
    sheet: {
      slider: accountCode.slider,
      busy,
      onSubmit: handleSubmit,
      onClose: () => {
        accountCode.reset();
        onClose();
      },
    },
  };
}
