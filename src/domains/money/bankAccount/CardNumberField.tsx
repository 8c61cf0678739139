import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { keepCursorProps } from '../../../platform/view/keepCursor';
import type { BankAccountState } from './useBankAccount';

interface Props extends Pick<
  TextFieldProps,
  'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'large' | 'form' | 'formError' | 'ref' | 'onFocus' | 'onBlur'
> {
  of: BankAccountState;
  label?: string;
}

/** A limit would cut what is pasted before its words are taken out, and its last digits with it. */
const DIGITS = { inputMode: 'numeric' } as const;
/** A phone's number pad has none. */
const LETTERS_TOO = { inputMode: 'text', autoCapitalize: 'characters' } as const;

export const CardNumberField = ({ of: { account, ofCompany, writeNumber }, label = '银行卡号', ...words }: Props) => (
  <TextField
    autoComplete="off"
    {...(ofCompany ? LETTERS_TOO : DIGITS)}
    {...keepCursorProps}
    {...words}
    label={label}
    value={account.cardNumber}
    onChangeText={writeNumber}
  />
);
