import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { TYPED_LINE } from '../../platform/view/fonts';
import { colors, space, typography } from '../tokens';
import { AppText } from './AppText';
import { Input, type InputProps } from './Input';

interface Props extends InputProps {
  /** Of the room that it takes among others. */
  place?: StyleProp<ViewStyle>;
}

/** One line that people type. By itself it would cut off what it asks for; without the room, that takes several lines. */
export function LineInput({ place, style, ...props }: Props) {
  /** While nothing is typed: the button that clears it takes some, and must not change the field's height. */
  const [room, setRoom] = useState({ width: Number.POSITIVE_INFINITY, height: 0 });
  const { growth } = useScreenSize();
  const { placeholder = '', value } = props;
  const wraps = lettersIn(placeholder) * typography.lead.fontSize * growth > room.width;
  return (
    <View
      style={[styles.place, place, wraps && Boolean(value) && { minHeight: room.height }]}
      onLayout={({ nativeEvent }) => {
        if (!value || room.height === 0) setRoom(nativeEvent.layout);
      }}
    >
      {wraps && !value && (
        <AppText aria-hidden color="textFaint" style={styles.asked}>
          {placeholder}
        </AppText>
      )}
      <Input
        {...(wraps && { placeholderTextColor: colors.transparent })}
        style={[TYPED_LINE, wraps ? styles.above : styles.fills, style]}
        {...props}
      />
    </View>
  );
}

/** How wide a text is, in Chinese letters. */
const lettersIn = (text: string) => text.length - 0.4 * (text.match(/[\u0020-\u00ff]/g)?.length ?? 0);

const styles = StyleSheet.create({
  place: { flex: 1, alignSelf: 'stretch', justifyContent: 'center' },
  fills: { flexGrow: 1 },
  above: StyleSheet.absoluteFill,
  asked: { lineHeight: 20, paddingVertical: space.xs },
});
