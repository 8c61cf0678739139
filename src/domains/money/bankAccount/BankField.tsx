import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spinner } from '../../../components/base/Spinner';
import { Tag } from '../../../components/controls/Badge';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { SearchButton } from '../../../components/controls/SearchField';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { space } from '../../../components/tokens';
import { LianlianBankPickerModal } from '../LianlianBankPickerModal';
import type { BankAccountState } from './useBankAccountFields';

interface Props extends Pick<
  TextFieldProps,
  'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'form' | 'formError' | 'ref'
> {
  bankAccount: BankAccountState;
  label?: string;
  /** Label beside the bank's name if the app has found it by the card number. */
  recognizedLabel?: string;
  /** Placeholder while the app looks up the bank. */
  recognizingText?: string;
  pickerTitle?: string;
}

/** Field for the bank of an account. The user types or chooses it, or the app finds it by the card number. */
export function BankField({
  bankAccount: { account, isLookingUpBank, isBankRecognized, setBank },
  label = '开户银行',
  placeholder = '可手动填写或点右侧搜索',
  recognizedLabel = '已识别可改',
  recognizingText = '正在识别…',
  pickerTitle,
  required,
  note,
  ...fieldProps
}: Props) {
  const [searching, setSearching] = useState(false);
  return (
    <View style={styles.field}>
      <FieldLabel label={label} required={required} note={note} />
      <View style={styles.line}>
        <View style={styles.typed}>
          <TextField
            {...fieldProps}
            accessibilityLabel={label}
            placeholder={isLookingUpBank ? recognizingText : placeholder}
            endContent={
              isLookingUpBank ? (
                <Spinner style={styles.mark} />
              ) : isBankRecognized ? (
                <View style={styles.mark}>
                  <Tag label={recognizedLabel} tone="success" />
                </View>
              ) : undefined
            }
            value={account.bankName}
            onChangeText={(text) => setBank(text)}
          />
        </View>
        <SearchButton style={styles.search} onPress={() => setSearching(true)} />
      </View>
      <LianlianBankPickerModal
        visible={searching}
        title={pickerTitle}
        onSelect={({ bank_name, bank_code }) => setBank(bank_name, bank_code)}
        onClose={() => setSearching(false)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'flex-start', gap: space.s },
  typed: { flexGrow: 1, flexBasis: 150 },
  mark: { marginRight: space.m },
  // The search button is as high as the text field beside it.
  search: { minHeight: 52 },
});
