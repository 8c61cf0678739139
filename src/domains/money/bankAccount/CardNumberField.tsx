import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { cursorStays } from '../../../platform/view/cursorStays';
import type { BankAccountState } from './useBankAccount';

interface Props extends Pick<
  TextFieldProps,
  'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'large' | 'form' | 'mark' | 'ref' | 'onFocus' | 'onBlur'
> {
  of: BankAccountState;
  label?: string;
}

/** 19 digits in groups of four. */
const LONGEST_CARD = 23;

export const CardNumberField = ({ of: { account, ofCompany, writeNumber }, label = '银行卡号', ...words }: Props) => (
  <TextField
    inputMode="numeric"
    autoComplete="off"
    maxLength={ofCompany ? undefined : LONGEST_CARD}
    {...cursorStays}
    {...words}
    label={label}
    value={account.cardNumber}
    onChangeText={writeNumber}
  />
);
