import { useState } from 'react';
import { StyleSheet, View, type TextInputInstance, type TextInputProps } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { cleanAmountText } from '../../services/formats/money';
import { Input } from '../base/Input';
import { NumberText } from '../base/NumberText';
import { colors, numberTypography, space, typography } from '../tokens';
import { FieldLabel } from './FieldLabel';
import { FieldMessage } from './FieldMessage';

interface Props extends Pick<TextInputProps, 'placeholder' | 'autoFocus'> {
  label: string;
  required?: boolean;
  value: string;
  onChangeText: (text: string) => void;
  /** Error that the form has found in this field, see `useFieldErrors`. */
  formError?: string;
  ref?: React.Ref<TextInputInstance>;
  hint?: string;
  maxLength?: number;
  /** For percentages and counts: no "¥" and no decimals. */
  isWholeNumber?: boolean;
}

/** Amounts with more characters than this get a smaller font, so that all digits stay visible on a small phone. */
const MAX_FULL_SIZE_LENGTH = 8;
/**
 * On a very narrow screen, such as a browser page zoomed to 200 %, amounts with more characters than this get a smaller
 * font.
 */
const MAX_FULL_SIZE_LENGTH_TIGHT = 4;

/**
 * The "¥" is smaller than the digits, so it must move down to stand on the same line. It moves by this share of the
 * difference in font size.
 */
const BASELINE_OFFSET = 0.4;

/** Text field for an amount in yuan, in large digits. It accepts two decimals at most. */
export function AmountField({
  label,
  required,
  value,
  onChangeText,
  formError,
  hint,
  maxLength = 12,
  isWholeNumber,
  placeholder = '0.00',
  ...props
}: Props) {
  const [focused, setFocused] = useState(false);
  const { isVeryNarrow } = useScreenSize();
  const maxFullSizeLength = isVeryNarrow ? MAX_FULL_SIZE_LENGTH_TIGHT : MAX_FULL_SIZE_LENGTH;
  const clean = isWholeNumber ? keepDigits : cleanAmountText;
  // Whether the placeholder has words, such as "请输入金额" (enter the amount). It then gets a smaller font, since it would
  // be cut off in the large one.
  const hasTextPlaceholder = !value && /[^\d.]/.test(placeholder);
  const fontSize = hasTextPlaceholder
    ? typography[placeholder.length > 10 ? 'lead' : 'heading'].fontSize
    : numberTypography.l.fontSize * Math.min(1, maxFullSizeLength / value.length);
  return (
    <View style={styles.field}>
      <FieldLabel large required={required} label={label} />
      <View style={[styles.amount, focused && styles.focused, Boolean(formError) && styles.wrong]}>
        {!isWholeNumber && (
          <NumberText
            size="m"
            maxFontSizeMultiplier={1}
            style={{ top: BASELINE_OFFSET * (fontSize - numberTypography.m.fontSize) }}
          >
            ¥
          </NumberText>
        )}
        <Input
          accessibilityLabel={label}
          inputMode={isWholeNumber ? 'numeric' : 'decimal'}
          keyboardType={isWholeNumber ? 'number-pad' : 'decimal-pad'}
          maxFontSizeMultiplier={1}
          placeholder={placeholder}
          placeholderTextColor={colors.off}
          style={[
            styles.input,
            { fontSize },
            hasTextPlaceholder && styles.text,
            Boolean(formError) && styles.wrongFigure,
          ]}
          value={value}
          // Clean pasted text before cutting it: spaces and symbols must not use up `maxLength`.
          onChangeText={(text) => onChangeText(clean(text).slice(0, maxLength))}
          onFocus={() => setFocused(true)}
          onBlur={() => setFocused(false)}
          {...props}
        />
      </View>
      <FieldMessage formError={formError} hint={hint} />
    </View>
  );
}

const keepDigits = (text: string) => text.normalize('NFKC').replace(/\D/g, '');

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
  input: { ...numberTypography.l, flex: 1, height: 60 },
  wrongFigure: { color: colors.danger },
  text: { fontFamily: undefined },
});
