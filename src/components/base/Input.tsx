import { StyleSheet, TextInput, type TextInputInstance, type TextInputProps, type TextStyle } from 'react-native';

import { useRegisterForm, type FormHandle } from '../../hooks/formContainer';
import { MAX_TEXT_SCALE } from '../../hooks/useScreenSize';
import { keepFocusOnEnterProps } from '../../platform/view/enterKey';
import { MIN_INPUT_FONT_SIZE, TEXT_FONT } from '../../platform/view/fonts';
import { preventPasswordSaving } from '../../platform/view/preventPasswordSaving';
import { colors, typography } from '../tokens';

/**
 * Font size of a placeholder, which is smaller than typed text to fit into a narrow field. Use it only until the field
 * is focused: if the font size changes while the user types, an iPhone may lose the Chinese word that is being
 * composed.
 */
export const PLACEHOLDER_FONT_SIZE = Math.max(typography.body.fontSize, MIN_INPUT_FONT_SIZE);

export interface InputProps extends TextInputProps {
  /**
   * The form that this field belongs to. Its page then asks the user before unsaved text is lost. Leave it out for a
   * search or a chat message.
   */
  form?: FormHandle;
  ref?: React.Ref<TextInputInstance>;
}

/** The basic text field. It has no border: the field components around it draw their own. */
export function Input({ form, style, ...props }: InputProps) {
  useRegisterForm(form);
  return (
    <TextInput
      placeholderTextColor={colors.textFaint}
      selectionColor={colors.accent}
      maxFontSizeMultiplier={MAX_TEXT_SCALE}
      {...keepFocusOnEnterProps}
      {...preventPasswordSaving({ ...props, style: [styles.input, style] })}
    />
  );
}

const styles = StyleSheet.create({
  input: {
    minWidth: 0,
    paddingVertical: 0,
    paddingHorizontal: 0,
    fontFamily: TEXT_FONT,
    fontSize: typography.lead.fontSize,
    color: colors.text,
    outlineWidth: 0,
    // Without an ellipsis, browsers cut through the last visible character.
    textOverflow: 'ellipsis',
  } as TextStyle,
});
