import { useState } from 'react';
import { StyleSheet, View, type TextInput, type TextInputProps } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { cleanAmountText } from '../../services/formats/money';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Input } from '../base/Input';
import { colors, figures, space, typography } from '../tokens';
import { FieldNote } from './FieldNote';

interface Props extends Pick<TextInputProps, 'placeholder' | 'autoFocus'> {
  label: string;
  value: string;
  onChangeText: (text: string) => void;
  error?: string;
  /** The same, once the form has told it: see `useMarks`. */
  mark?: string;
  ref?: React.Ref<TextInput>;
  disabled?: boolean;
  hint?: string;
  maxLength?: number;
  /** Not money, and without decimals: percent, a count. */
  whole?: boolean;
}

/** As many characters fit on a small phone; longer amounts are written smaller, so that all of them can be read. */
const ROOM = 8;
/** The same on a page at twice its size. */
const TIGHT_ROOM = 4;

/** An amount in yuan, as large as it matters. It takes no third decimal. */
export function AmountField({
  label,
  value,
  onChangeText,
  error,
  mark,
  disabled,
  hint,
  maxLength = 12,
  whole,
  placeholder = '0.00',
  ...props
}: Props) {
  const [focused, setFocused] = useState(false);
  const { isTight } = useScreenSize();
  const room = isTight ? TIGHT_ROOM : ROOM;
  const clean = whole ? digitsOf : cleanAmountText;
  return (
    <View style={styles.field}>
      <AppText strong>{label}</AppText>
      <View style={[styles.amount, focused && styles.focused, Boolean(error || mark) && styles.wrong]}>
        {!whole && <Figure size="m">¥</Figure>}
        <Input
          accessibilityLabel={label}
          inputMode={whole ? 'numeric' : 'decimal'}
          keyboardType={whole ? 'number-pad' : 'decimal-pad'}
          maxFontSizeMultiplier={1}
          placeholder={placeholder}
          placeholderTextColor={colors.off}
          editable={!disabled}
          style={[
            styles.input,
            value.length > room && { fontSize: (figures.l.fontSize * room) / value.length },
            Boolean(error || mark) && styles.wrongFigure,
            // A placeholder of words would be cut off in the figures' size.
            !value && /[^\d.]/.test(placeholder) && [styles.words, placeholder.length > 10 && styles.manyWords],
          ]}
          value={value}
          // What is pasted is cleaned first, and only then cut.
          onChangeText={(text) => onChangeText(clean(text).slice(0, maxLength))}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          {...props}
        />
      </View>
      <FieldNote error={error} mark={mark} hint={hint} />
    </View>
  );
}

const digitsOf = (text: string) => text.normalize('NFKC').replace(/\D/g, '');

const styles = StyleSheet.create({
  field: { gap: space.s },
  amount: {
    height: 64,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    borderBottomWidth: 2,
    borderBottomColor: colors.line,
  },
  focused: { borderBottomColor: colors.accent },
  wrong: { borderBottomColor: colors.danger },
  input: { ...figures.l, flex: 1, height: 60 },
  wrongFigure: { color: colors.danger },
  words: { fontFamily: undefined, fontSize: typography.heading.fontSize },
  manyWords: { fontSize: typography.lead.fontSize },
});
