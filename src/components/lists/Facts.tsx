import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { space, type Color } from '../tokens';

interface Props {
  /** Those that are empty are left out. */
  facts: React.ReactNode[];
  color?: Color;
}

/** Short facts with a dot between each two. None breaks, and no line begins or ends with a dot. */
export const Facts = ({ facts, color = 'textSoft' }: Props) => (
  <View style={styles.frame}>
    <View style={styles.facts}>
      {facts.filter(Boolean).map((fact, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- a fact is its place
        <View key={index} style={styles.fact}>
          <AppText aria-hidden kind="small" color={color} center style={styles.dot}>
            ·
          </AppText>
          <AppText kind="small" color={color} numberOfLines={1} style={styles.words}>
            {fact}
          </AppText>
        </View>
      ))}
    </View>
  </View>
);

const DOT_WIDTH = space.l;

const styles = StyleSheet.create({
  // Each fact has its dot before it; those of a line's first fact are cut off.
  frame: { flexShrink: 1, overflow: 'hidden' },
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -DOT_WIDTH },
  fact: { maxWidth: '100%', flexDirection: 'row' },
  dot: { width: DOT_WIDTH },
  words: { flexShrink: 1, fontVariant: ['tabular-nums'] },
});
