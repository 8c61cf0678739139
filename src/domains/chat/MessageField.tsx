import { StyleSheet, TextInput, type TextInputProps, type TextStyle } from 'react-native';

import { colors, space, TOUCH_SIZE, typography } from '../../components/tokens';
import { enterSends } from '../../platform/view/enterKey';
import { WORDS } from '../../platform/view/fonts';

interface Props extends Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'onFocus' | 'maxLength' | 'placeholder' | 'editable'
> {
  onSend: () => void;
  ref?: React.Ref<TextInput>;
}

/** Where a message is written. It grows with the words, up to some lines. */
export const MessageField = ({ onSend, ref, placeholder = '输入消息...', ...props }: Props) => (
  <TextInput
    ref={ref}
    multiline
    accessibilityLabel="输入消息"
    placeholder={placeholder}
    placeholderTextColor={colors.textFaint}
    selectionColor={colors.accent}
    maxFontSizeMultiplier={1.4}
    numberOfLines={1}
    style={styles.field}
    {...props}
    {...enterSends(onSend)}
  />
);

const MOST_LINES = 5;
const LINE = typography.lead.lineHeight;

const styles = StyleSheet.create({
  field: {
    flex: 1,
    minWidth: 0,
    minHeight: TOUCH_SIZE,
    maxHeight: MOST_LINES * LINE + 20,
    paddingVertical: 10,
    paddingHorizontal: space.l,
    marginRight: space.xs,
    borderRadius: TOUCH_SIZE / 2,
    fontFamily: WORDS,
    fontSize: typography.lead.fontSize,
    lineHeight: LINE,
    color: colors.text,
    backgroundColor: colors.background,
    outlineWidth: 0,
    // Browsers let it grow with the words, as phones do by themselves.
    fieldSizing: 'content',
  } as TextStyle,
});
