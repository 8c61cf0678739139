import { useState } from 'react';
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { colors, space, typography } from '../tokens';
import { AppText } from './AppText';
import { Input, type InputProps } from './Input';

interface Props extends InputProps {
  /** Of the room that it takes among others. */
  place?: StyleProp<ViewStyle>;
}

/** One line that people type. By itself it would cut off what it asks for; without the room, that takes several lines. */
export function LineInput({ place, style, ...props }: Props) {
  const [room, setRoom] = useState(Number.POSITIVE_INFINITY);
  const { growth } = useScreenSize();
  const { placeholder = '', value } = props;
  const wraps = lettersIn(placeholder) * typography.lead.fontSize * growth > room;
  return (
    <View style={[styles.place, place]} onLayout={({ nativeEvent }) => setRoom(nativeEvent.layout.width)}>
      {wraps && (
        // It stays while something is typed, so that the field keeps its height.
        <AppText aria-hidden color="textFaint" style={[styles.asked, Boolean(value) && styles.unseen]}>
          {placeholder}
        </AppText>
      )}
      <Input
        {...(wraps && { placeholderTextColor: colors.transparent })}
        style={[wraps ? styles.above : styles.fills, style]}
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
  unseen: { opacity: 0 },
});
