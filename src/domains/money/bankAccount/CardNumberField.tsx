import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import type { BankAccountState } from './useBankAccount';

interface Props extends Pick<
  TextFieldProps,
  | 'required'
  | 'note'
  | 'hint'
  | 'placeholder'
  | 'error'
  | 'large'
  | 'form'
  | 'mark'
  | 'ref'
  | 'maxLength'
  | 'onFocus'
  | 'onBlur'
> {
  of: BankAccountState;
  label?: string;
}

/** 19 digits in groups of four. */
const LONGEST = 23;

export const CardNumberField = ({ of: { account, writeNumber }, label = '银行卡号', ...words }: Props) => (
  <TextField
    inputMode="numeric"
    autoComplete="off"
    maxLength={LONGEST}
    {...words}
    label={label}
    value={account.cardNumber}
    onChangeText={writeNumber}
  />
);
