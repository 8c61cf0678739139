import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spinner } from '../../../components/base/Spinner';
import { Tag } from '../../../components/controls/Badge';
import { FieldLabel } from '../../../components/controls/FieldLabel';
import { SearchButton } from '../../../components/controls/SearchField';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { space } from '../../../components/tokens';
import { LianlianBankPickerModal } from '../LianlianBankPickerModal';
import type { BankAccountState } from './useBankAccount';

interface Props extends Pick<
  TextFieldProps,
  'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'form' | 'formError' | 'ref'
> {
  of: BankAccountState;
  label?: string;
  /** On a bank that the number has told. */
  readMark?: string;
  /** Stands there while the number is looked up. */
  reading?: string;
  /** Over the list of banks. */
  title?: string;
}

/** The head office of an account: typed, searched for, or told by the card's number. */
export function BankField({
  of: { account, running, isBankRead, chooseBank },
  label = '开户银行',
  placeholder = '可手动填写或点右侧搜索',
  readMark = '已识别可改',
  reading = '正在识别…',
  title,
  required,
  note,
  ...words
}: Props) {
  const [searching, setSearching] = useState(false);
  return (
    <View style={styles.field}>
      <FieldLabel label={label} required={required} note={note} />
      <View style={styles.line}>
        <View style={styles.typed}>
          <TextField
            {...words}
            accessibilityLabel={label}
            placeholder={running ? reading : placeholder}
            endContent={
              running ? (
                <Spinner style={styles.mark} />
              ) : isBankRead ? (
                <View style={styles.mark}>
                  <Tag label={readMark} tone="success" />
                </View>
              ) : undefined
            }
            value={account.bankName}
            onChangeText={(text) => chooseBank(text)}
          />
        </View>
        <SearchButton style={styles.search} onPress={() => setSearching(true)} />
      </View>
      <LianlianBankPickerModal
        visible={searching}
        title={title}
        onSelect={({ bank_name, bank_code }) => chooseBank(bank_name, bank_code)}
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
  // As high as the field beside it.
  search: { minHeight: 52 },
});
