import { StyleSheet, TextInput, View, type TextInputProps } from 'react-native';

import { cleanAmountText } from '../../services/payment/money';
import { AppText } from '../base/AppText';
import { colors, space, typography } from '../tokens';

interface Props extends Pick<TextInputProps, 'placeholder' | 'autoFocus' | 'editable'> {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
}

/** An amount in yuan, as large as it matters. */
export function AmountField({ label, value, onChangeText, ...props }: Props) {
  return (
    <View style={styles.field}>
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
      <View style={styles.amount}>
        <AppText kind="heading">¥</AppText>
        <TextInput
          accessibilityLabel={label}
          inputMode="decimal"
          keyboardType="decimal-pad"
          maxLength={12}
          placeholderTextColor={colors.textFaint}
          selectionColor={colors.accent}
          style={[styles.input, !value && styles.empty]}
          value={value}
          onChangeText={(text) => onChangeText(cleanAmountText(text))}
          {...props}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.xs },
  amount: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  input: {
    ...typography.display,
    flex: 1,
    minWidth: 0,
    height: 56,
    paddingVertical: 0,
    color: colors.text,
    outlineWidth: 0,
    fontVariant: ['tabular-nums'],
  },
  empty: { fontSize: typography.heading.fontSize, fontWeight: '400' },
});
