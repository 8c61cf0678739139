import type { SmsCode } from '../../hooks/useSmsCode';
import { CodeField } from './CodeField';
import { FixedField, type TextFieldProps } from './TextField';

interface Props extends Partial<Pick<TextFieldProps, 'form' | 'mark' | 'ref'>> {
  /** What it is sent to, such as "当前手机号". */
  label?: string;
  /** Marks the label with a star, as the form's other fields. */
  required?: boolean;
  /** Masked. */
  recipient: string;
  /** Under the recipient. */
  hint?: string;
  smsCode: Pick<SmsCode, 'secondsLeft' | 'sending'>;
  placeholder?: string;
  /** It came by e-mail and has letters, too. */
  letters?: boolean;
  code: string;
  onCodeChange: (code: string) => void;
  onSend: () => void;
}

/** The phone or address that people prove to be theirs, which stands fast, and the code that went there. */
export const CodeProof = ({ label = '手机号', required, recipient, hint, ...code }: Props) => (
  <>
    <FixedField required={required} label={label} hint={hint} value={recipient} />
    <SentCode {...code} />
  </>
);

/** The code alone, below a field that takes a new phone or address. */
export const SentCode = ({
  smsCode,
  placeholder = '请输入验证码',
  letters,
  code,
  onCodeChange,
  onSend,
  ...mark
}: Omit<Props, 'label' | 'required' | 'recipient' | 'hint'>) => (
  <CodeField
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
    letters={letters}
    {...mark}
  />
);
