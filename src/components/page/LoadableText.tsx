import { StyleSheet, View, type StyleProp, type TextStyle, type ViewStyle } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, typography, type Color } from '../tokens';
import { PulseAnimation } from './PulseAnimation';

interface Props {
  /** Undefined while the text is loading. If loading fails, pass a substitute such as "—". */
  children: React.ReactNode;
  /** Estimated number of characters in a line, for the skeleton. */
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

/** Text from the server, such as a name or a code. Shows a skeleton until it has loaded. */
export function LoadableText({ children, letters = 5, lines = 1, style, ...textProps }: Props) {
  if (children !== undefined) {
    return (
      <AppText style={style} {...textProps}>
        {children}
      </AppText>
    );
  }
  const { kind = 'body', color = 'text', center } = textProps;
  const { fontSize } = typography[kind];
  const shape = { height: 0.7 * fontSize, backgroundColor: colors[color] };
  const isRight = StyleSheet.flatten(style)?.textAlign === 'right';
  return (
    // The text's style also positions the skeleton. A view ignores the font settings in it.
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
