import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { CENTER_INPUT_TEXT } from '../../platform/view/fonts';
import { colors, space, typography } from '../tokens';
import { AppText } from './AppText';
import { Input, type InputProps } from './Input';

interface Props extends InputProps {
  containerStyle?: StyleProp<ViewStyle>;
}

/**
 * A text field with one line. A placeholder that is too long for it wraps, and is only cut off after `numberOfLines`.
 */
export function SingleLineInput({ containerStyle, style, numberOfLines, ...props }: Props) {
  /**
   * Size of the field while it is empty. Once there is text, a clear button makes the input narrower, but the field
   * must keep its height.
   */
  const [emptySize, setEmptySize] = useState({ width: Number.POSITIVE_INFINITY, height: 0 });
  const { textScale } = useScreenSize();
  const { placeholder = '', value } = props;
  const wrapsPlaceholder = estimateTextWidth(placeholder) * typography.lead.fontSize * textScale > emptySize.width;
  return (
    <View
      style={[styles.place, containerStyle, wrapsPlaceholder && Boolean(value) && { minHeight: emptySize.height }]}
      onLayout={({ nativeEvent }) => {
        if (!value || emptySize.height === 0) setEmptySize(nativeEvent.layout);
      }}
    >
      {wrapsPlaceholder && !value && (
        <AppText aria-hidden color="textFaint" numberOfLines={numberOfLines} style={styles.asked}>
          {placeholder}
        </AppText>
      )}
      <Input
        {...(wrapsPlaceholder && { placeholderTextColor: colors.transparent })}
        style={[CENTER_INPUT_TEXT, wrapsPlaceholder ? styles.above : styles.fills, style]}
        {...props}
      />
    </View>
  );
}

/** Estimates the width of a text in Chinese characters. A Latin letter or a digit counts as 0.6. */
const estimateTextWidth = (text: string) => text.length - 0.4 * (text.match(/[\u0020-\u00ff]/g)?.length ?? 0);

const styles = StyleSheet.create({
  place: { flex: 1, alignSelf: 'stretch', justifyContent: 'center' },
  fills: { flexGrow: 1 },
  above: StyleSheet.absoluteFill,
  asked: { lineHeight: 20, paddingVertical: space.xs },
});
