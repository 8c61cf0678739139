import { StyleSheet, TextInput, View, type TextInputProps } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, space, typography } from '../tokens';

interface Props extends Omit<TextInputProps, 'style'> {
  label: string;
}

/** One line of a form in a `Section`: what it is at the left, what was typed beside it. Alone, use `TextField`. */
export const InputRow = ({ label, ...props }: Props) => (
  <View style={styles.row}>
    <AppText color="textSoft" style={styles.label}>
      {label}
    </AppText>
    <TextInput
      accessibilityLabel={label}
      placeholderTextColor={colors.textFaint}
      selectionColor={colors.accent}
      maxFontSizeMultiplier={1.4}
      style={styles.input}
      {...props}
    />
  </View>
);

export const LABEL_WIDTH = 80;

const styles = StyleSheet.create({
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  label: { width: LABEL_WIDTH },
  input: {
    flex: 1,
    minWidth: 0,
    alignSelf: 'stretch',
    paddingVertical: 0,
    fontSize: typography.lead.fontSize,
    color: colors.text,
    outlineWidth: 0,
  },
});
