import { StyleSheet, TextInput, type TextInputInstance, type TextInputProps, type TextStyle } from 'react-native';

import { useFormHandle, type FormHandle } from '../../hooks/formContainer';
import { GROWTH } from '../../hooks/useScreenSize';
import { enterKeepsCursor } from '../../platform/view/enterKey';
import { SMALLEST_TYPED, WORDS } from '../../platform/view/fonts';
import { unsaved } from '../../platform/view/unsaved';
import { colors, typography } from '../tokens';

/**
 * Of the words that a field asks with: they stand back, and find room in half a line. Once the cursor is there, the field
 * has the size of what will be typed: an iPhone may drop the Chinese word that is being composed when the size changes.
 */
export const ASKING_SIZE = Math.max(typography.body.fontSize, SMALLEST_TYPED);

export interface InputProps extends TextInputProps {
  /** The form that it fills in; none where what is typed is kept, or soon typed again: a search, a message. */
  form?: FormHandle;
  ref?: React.Ref<TextInputInstance>;
}

/** What people type into. Fields draw their frames around it. */
export function Input({ form, style, ...props }: InputProps) {
  useFormHandle(form);
  return (
    <TextInput
      placeholderTextColor={colors.textFaint}
      selectionColor={colors.accent}
      maxFontSizeMultiplier={GROWTH}
      {...enterKeepsCursor}
      {...unsaved({ ...props, style: [styles.input, style] })}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    minWidth: 0,
    paddingVertical: 0,
    paddingHorizontal: 0,
    fontFamily: WORDS,
    fontSize: typography.lead.fontSize,
    color: colors.text,
    outlineWidth: 0,
    // Browsers otherwise cut through a sign.
    textOverflow: 'ellipsis',
  } as TextStyle,
});
