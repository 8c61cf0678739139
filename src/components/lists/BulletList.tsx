/*
 * Draws an optional heading and, below it, one row per string, with a small round dot beside the
 * text.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, radius, space } from '../tokens';

interface Props {
  title?: string;
  /**
   * Each line is also its React key, so two equal lines would clash.
   */
  lines: readonly string[];
}

/** A list of short sentences with bullet points, such as the rules of a promotion. */
export const BulletList = ({ title, lines }: Props) => (
  <View style={styles.list}>
    {title && (
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
    )}
    {lines.map((line) => (
      <View key={line} style={styles.line}>
        <View style={styles.dot} />
        <AppText kind="small" color="textSoft" style={styles.text}>
          {line}
        </AppText>
      </View>
    ))}
  </View>
);

/**
 * `flex: 1` gives the text the width left beside the dot, so wrapped lines stay indented.
 */
const styles = StyleSheet.create({
  list: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.s },
  dot: { width: 4, height: 4, marginTop: 8, borderRadius: radius.full, backgroundColor: colors.textFaint },
  text: { flex: 1 },
});
