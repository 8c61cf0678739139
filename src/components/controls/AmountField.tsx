import { useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { cleanAmountText } from '../../services/formats/money';
import { Figure } from '../base/Figure';
import { Input } from '../base/Input';
import { colors, figures, space, typography } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldNote } from './FieldNote';

interface Props extends Pick<TextInputProps, 'placeholder' | 'autoFocus'> {
  label: string;
  required?: boolean;
  value: string;
  onChangeText: (text: string) => void;
  /** What is wrong with it, once the form has told it: see `useMarks`. */
  mark?: string;
  ref?: React.Ref<TextInputInstance>;
  hint?: string;
  maxLength?: number;
  /** Not money, and without decimals: percent, a count. */
  whole?: boolean;
}

/** As many characters fit on a small phone; longer amounts are written smaller, so that all of them can be read. */
const ROOM = 8;
/** The same on a page at twice its size. */
const TIGHT_ROOM = 4;

/** Signs of the figures' face stand so far below their middle, of their size: "¥" and the sum share a line. */
const BELOW_MIDDLE = 0.4;

/** An amount in yuan, as large as it matters. It takes no third decimal. */
export function AmountField({
  label,
  required,
  value,
  onChangeText,
  mark,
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
  // A placeholder of words would be cut off in the figures' size.
  const asks = !value && /[^\d.]/.test(placeholder);
  const fontSize = asks
    ? typography[placeholder.length > 10 ? 'lead' : 'heading'].fontSize
    : figures.l.fontSize * Math.min(1, room / value.length);
  return (
    <View style={styles.field}>
      <FieldLabel large required={required} label={label} />
      <View style={[styles.amount, focused && styles.focused, Boolean(mark) && styles.wrong]}>
        {!whole && (
          <Figure size="m" style={{ top: BELOW_MIDDLE * (fontSize - figures.m.fontSize) }}>
            ¥
          </Figure>
        )}
        <Input
          accessibilityLabel={label}
          inputMode={whole ? 'numeric' : 'decimal'}
          keyboardType={whole ? 'number-pad' : 'decimal-pad'}
          maxFontSizeMultiplier={1}
          placeholder={placeholder}
          placeholderTextColor={colors.off}
          style={[styles.input, { fontSize }, asks && styles.words, Boolean(mark) && styles.wrongFigure]}
          value={value}
          // What is pasted is cleaned first, and only then cut.
          onChangeText={(text) => onChangeText(clean(text).slice(0, maxLength))}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          {...props}
        />
      </View>
      <FieldNote mark={mark} hint={hint} />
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
  words: { fontFamily: undefined },
});
