import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { FormFields } from '../../components/controls/FormFields';
import { TextField, type TextFieldProps } from '../../components/controls/TextField';
import { colors, radius, space } from '../../components/tokens';

interface Branch {
  cnapsCode: string;
  cnapsName: string;
}

interface Props extends Branch, Pick<TextFieldProps, 'form'> {
  onChange: (branch: Branch) => void;
  /** `card` adds a border. Use it in forms that consist of cards. */
  variant?: 'default' | 'card';
}

const MAX_CODE_LENGTH = 14;

/** Returns the branch code in a pasted text, which may also contain the account number. */
function extractBranchCode(text: string): string {
  const labelledCode = /行\s*号\D*(\d(?: ?\d){11})(?! ?\d)/.exec(text)?.[1];
  return (labelledCode ?? text).replace(/\D/g, '').slice(0, MAX_CODE_LENGTH);
}

/** Lets the user type a bank branch that isn't in the list. */
export const CnapsManualEntryFields = ({ form, cnapsCode, cnapsName, onChange, variant = 'default' }: Props) => (
  <View style={variant === 'card' ? styles.card : styles.beside}>
    <AppText strong>查不到支行？可手填联行号</AppText>
    <AppText kind="small" color="textSoft">
      若列表中无您的开户网点，可向银行客服索取「大额支付系统行号」（通常 12 位数字，不是 8
      位总行号），并填写支行名称便于审核。
    </AppText>
    <FormFields>
      <TextField
        form={form}
        label="联行号（仅数字）"
        inputMode="numeric"
        placeholder="如 12 位大额行号"
        value={cnapsCode}
        onChangeText={(text) => onChange({ cnapsCode: extractBranchCode(text), cnapsName })}
      />
      <TextField
        form={form}
        label="支行名称"
        maxLength={80}
        placeholder="如 ××银行××支行"
        value={cnapsName}
        onChangeText={(text) => onChange({ cnapsCode, cnapsName: text })}
      />
    </FormFields>
  </View>
);

const styles = StyleSheet.create({
  beside: { gap: space.m, paddingLeft: space.l, borderLeftWidth: 3, borderLeftColor: colors.lit },
  card: {
    gap: space.m,
    padding: space.l,
    borderWidth: 1,
    borderColor: colors.line,
    borderRadius: radius.m,
  },
});
