import type { SmsCode } from '../../hooks/useSmsCode';
import { ReadOnlyField, type TextFieldProps } from './TextField';
import { VerificationCodeField } from './VerificationCodeField';

interface Props extends Partial<Pick<TextFieldProps, 'form' | 'formError' | 'ref'>> {
  /** Label of the recipient, such as "当前手机号" (current phone number). */
  label?: string;
  /** Marks the label of the recipient with a star, like the required fields of the form. */
  required?: boolean;
  /** Masked phone number or e-mail address, such as "138****0001". */
  recipient: string;
  hint?: string;
  smsCode: Pick<SmsCode, 'secondsLeft' | 'sending'>;
  placeholder?: string;
  /** For codes that are sent by e-mail, which contain letters. */
  allowsLetters?: boolean;
  code: string;
  onCodeChange: (code: string) => void;
  onSend: () => void;
}

/**
 * Shows the user's phone number or e-mail address, and a field for the verification code that is sent to it. The code
 * proves that the number or address belongs to the user.
 */
export const ContactVerificationFields = ({ label = '手机号', required, recipient, hint, ...code }: Props) => (
  <>
    <ReadOnlyField required={required} label={label} hint={hint} value={recipient} />
    <SmsOrEmailCodeField {...code} />
  </>
);

/**
 * Field for a verification code that is sent by SMS or e-mail. Use it without `ContactVerificationFields` if the user
 * enters a new phone number or e-mail address in another field above.
 */
export const SmsOrEmailCodeField = ({
  smsCode,
  placeholder = '请输入验证码',
  allowsLetters,
  code,
  onCodeChange,
  onSend,
  ...errorProps
}: Omit<Props, 'label' | 'required' | 'recipient' | 'hint'>) => (
  <VerificationCodeField
    required
    label="验证码"
    placeholder={placeholder}
    sendLabel="发送验证码"
    secondsUnit="秒后重发"
    secondsLeft={smsCode.secondsLeft}
    sendDisabled={smsCode.sending}
    value={code}
    onSend={onSend}
    onChangeText={onCodeChange}
    allowsLetters={allowsLetters}
    {...errorProps}
  />
);
