import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { keepCursorProps } from '../../../platform/view/keepCursor';
import type { BankAccountState } from './useBankAccountFields';

interface Props extends Pick<
  TextFieldProps,
  'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'large' | 'form' | 'formError' | 'ref' | 'onFocus' | 'onBlur'
> {
  bankAccount: BankAccountState;
  label?: string;
}

/** Don't set `maxLength`: if the user pastes a text with the number in it, the last digits could get lost. */
const DIGITS_ONLY = { inputMode: 'numeric' } as const;
/** Numbers of company accounts may contain letters, which the number pad doesn't have. */
const LETTERS_AND_DIGITS = { inputMode: 'text', autoCapitalize: 'characters' } as const;

export const CardNumberField = ({
  bankAccount: { account, isCompanyAccount, setCardNumber },
  label = '银行卡号',
  ...fieldProps
}: Props) => (
  <TextField
    autoComplete="off"
    {...(isCompanyAccount ? LETTERS_AND_DIGITS : DIGITS_ONLY)}
    {...keepCursorProps}
    {...fieldProps}
    label={label}
    value={account.cardNumber}
    onChangeText={setCardNumber}
  />
);
