import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, typography, type Color } from '../tokens';
import { PulseAnimation } from './PulseAnimation';

interface Props {
  /** Nothing while it is on its way. What doesn't come is told in the screen's own words, such as "—". */
  children: React.ReactNode;
  /** About how many there will be in a line, and how many lines. */
  letters?: number;
  lines?: number;
  kind?: keyof typeof typography;
  color?: Color;
  strong?: boolean;
  center?: boolean;
  numberOfLines?: number;
  selectable?: boolean;
  style?: StyleProp<TextStyle>;
}

/** A name, a level, a code: words that the platform tells. Until it has, a pale shape keeps their place. */
export function LoadableText({ children, letters = 5, lines = 1, style, ...words }: Props) {
  if (children !== undefined) {
    return (
      <AppText style={style} {...words}>
        {children}
      </AppText>
    );
  }
  const { kind = 'body', color = 'text', center } = words;
  const { fontSize } = typography[kind];
  const shape = { height: 0.7 * fontSize, backgroundColor: colors[color] };
  const isRight = StyleSheet.flatten(style)?.textAlign === 'right';
  return (
    // It stands where the words will; how their letters look says nothing to it.
    <View accessibilityRole="progressbar" accessibilityLabel="加载中" style={style as StyleProp<ViewStyle>}>
      {Array.from({ length: lines }, (_, line) => (
        <View
          key={line}
          style={[styles.line, center && styles.center, isRight && styles.right, { width: letters * fontSize }]}
        >
          <AppText kind={kind}> </AppText>
          <View style={styles.middle}>
            <PulseAnimation>
              <View style={[styles.shape, shape]} />
            </PulseAnimation>
          </View>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  line: { maxWidth: '100%' },
  center: { alignSelf: 'center' },
  right: { alignSelf: 'flex-end' },
  middle: { ...StyleSheet.absoluteFill, justifyContent: 'center' },
  shape: { borderRadius: 6, opacity: 0.12 },
});
