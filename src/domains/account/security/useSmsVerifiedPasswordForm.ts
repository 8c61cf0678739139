import { prependServerText, type ApiResult } from '../../../api/core/ApiResult';
import { useRunUnlessClosed } from '../../../components/layers/useRunUnlessClosed';
import { useForm } from '../../../hooks/useForm';
import { showAlert, showAlertAndWait } from '../../../platform/alerts/dialogs';
import { useOwnPhoneCode } from './useOwnPhoneCode';

const EMPTY = { code: '', newPassword: '', confirmPassword: '' };
const TRANSIENT_FIELDS = ['code', 'newPassword', 'confirmPassword'] as const;

interface Options {
  passwordKind: 'login' | 'payment';
  visible: boolean;
  findProblem: (newPassword: string, confirmPassword: string) => string | undefined;
  send: (filled: { phone: string; code: string; newPassword: string }) => Promise<ApiResult>;
  successMessage: string;
  /** Shown if the server refuses the password without a reason. */
  failureMessage: string;
  onChanged: () => void;
  /** Called if no response arrived. The new password may have been set. */
  onOutcomeUnknown?: () => void;
  /** Called after the user has read the success message, unless the bottom sheet was closed before. */
  onDone: () => void;
  onClose: () => void;
}

/**
 * Shown if no response arrives, because the app can't check whether the new password was set. The user may send the
 * same password again, but needs a new code for it.
 */
const OUTCOME_UNKNOWN_TEXT =
  '暂未收到结果，新密码可能已经生效。请先用新密码试试；如未生效，请重新获取验证码后再次提交。';

/**
 * Form for a new password, which the user types twice and confirms by an SMS code. Returns the props for the bottom
 * sheet, the code's field and the password fields.
 */
export function useSmsVerifiedPasswordForm({
  passwordKind,
  visible,
  findProblem,
  send,
  successMessage,
  failureMessage,
  onChanged,
  onOutcomeUnknown,
  onDone,
  onClose,
}: Options) {
  const accountCode = useOwnPhoneCode();
  const prepareDone = useRunUnlessClosed(visible, () => {
    accountCode.reset();
    onDone();
  });
  const { values, change, field, errorProps, scrollToField, reset, busy, submit } = useForm(
    { kind: 'new password', recordId: passwordKind },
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
      transientFields: TRANSIENT_FIELDS,
    },
  );

  const handleSubmit = () => {
    const phone = accountCode.getPhoneOrShowAlert();
    if (!phone) return;
    void submit(async ({ code, newPassword }, dialogOrigin) => {
      const origin = { ...dialogOrigin, actionName: passwordKind === 'login' ? '登录密码' : '支付密码' };
      const finishIfStillOpen = prepareDone();
      const { success, message, outcomeUnknown, serverText } = await send({ phone, code, newPassword });
      if (outcomeUnknown) onOutcomeUnknown?.();
      if (!success) {
        showAlert(
          origin,
          '提示',
          outcomeUnknown ? prependServerText({ serverText }, OUTCOME_UNKNOWN_TEXT) : message || failureMessage,
          [{ text: '确定' }],
        );
        return false;
      }
      onChanged();
      await showAlertAndWait(origin, '提示', successMessage, [{ text: '确定' }]);
      reset();
      finishIfStillOpen();
      return true;
    });
  };

  return {
    change,
    field,
    scrollToField,
    codeFieldProps: {
      recipient: accountCode.recipient,
      smsCode: accountCode,
      code: values.code,
      onCodeChange: field('code').onChangeText,
      onSend: () => accountCode.send(),
      ...errorProps('code'),
    },
    sheetProps: {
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
