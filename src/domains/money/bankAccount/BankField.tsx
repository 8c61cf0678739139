import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { Spinner } from '../../../components/base/Spinner';
import { Tag } from '../../../components/controls/Badge';
import { Button } from '../../../components/controls/Button';
import { TextField, type TextFieldProps } from '../../../components/controls/TextField';
import { space } from '../../../components/tokens';
import { LianlianBankPickerModal } from '../LianlianBankPickerModal';
import type { BankAccountState } from './useBankAccount';

interface Props extends Pick<TextFieldProps, 'required' | 'note' | 'hint' | 'placeholder' | 'error' | 'mark' | 'ref'> {
  of: BankAccountState;
  label?: string;
  /** On a bank that the number has told. */
  readMark?: string;
  /** Over the list of banks. */
  title?: string;
}

/** The head office of an account: typed, searched for, or told by the card's number. */
export function BankField({
  of: { account, running, chooseBank },
  label = '开户银行',
  placeholder = '可手动填写或点右侧搜索',
  readMark = '已识别可改',
  title,
  ...words
}: Props) {
  const [searching, setSearching] = useState(false);
  return (
    <View style={styles.line}>
      <View style={styles.field}>
        <TextField
          {...words}
          label={label}
          placeholder={running ? '正在识别…' : placeholder}
          end={
            running ? (
              <Spinner style={styles.mark} />
            ) : account.isBankRead ? (
              <View style={styles.mark}>
                <Tag label={readMark} tone="success" />
              </View>
            ) : undefined
          }
          value={account.bankName}
          onChangeText={(text) => chooseBank(text)}
        />
      </View>
      <Button kind="outline" size="medium" label="搜索" style={styles.search} onPress={() => setSearching(true)} />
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
  line: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s },
  field: { flex: 1 },
  mark: { marginRight: space.m },
  // As high as the field beside it.
  search: { minHeight: 52 },
});
