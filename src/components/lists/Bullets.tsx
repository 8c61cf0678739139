import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { colors, radius, space } from '../tokens';

interface Props {
  title?: string;
  lines: readonly string[];
}

/** A few sentences to know or to heed, under their heading or the fields that they are about. */
export const Bullets = ({ title, lines }: Props) => (
  <View style={styles.list}>
    {title && (
      <AppText kind="title" accessibilityRole="header">
        {title}
      </AppText>
    )}
    {lines.map((line) => (
      <View key={line} style={styles.line}>
        <View style={styles.dot} />
        <AppText kind="small" color="textSoft" style={styles.words}>
          {line}
        </AppText>
      </View>
    ))}
  </View>
);

const styles = StyleSheet.create({
  list: { gap: space.xs },
  line: { flexDirection: 'row', gap: space.s },
  dot: { width: 4, height: 4, marginTop: 8, borderRadius: radius.full, backgroundColor: colors.textFaint },
  words: { flex: 1 },
});
