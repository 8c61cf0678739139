import { StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { space, type Color } from '../tokens';

interface Props {
  /** Empty items are left out. */
  items: React.ReactNode[];
  color?: Color;
}

/**
 * Short texts in a row with dots between them. Lines break only between two texts, and never begin or end with a dot.
 */
export const DotSeparatedList = ({ items, color = 'textSoft' }: Props) => (
  <View style={styles.frame}>
    <View style={styles.facts}>
      {items.filter(Boolean).map((fact, index) => (
        // oxlint-disable-next-line react/no-array-index-key -- a fact is its place
        <View key={index} style={styles.fact}>
          <AppText aria-hidden kind="small" color={color} center style={styles.dot}>
            ·
          </AppText>
          <AppText kind="small" color={color} numberOfLines={1} style={styles.text}>
            {fact}
          </AppText>
        </View>
      ))}
    </View>
  </View>
);

const DOT_WIDTH = space.l;

const styles = StyleSheet.create({
  // Each text has a dot before it. The negative margin hides the dot at the start of each line.
  frame: { flexShrink: 1, overflow: 'hidden' },
  facts: { flexDirection: 'row', flexWrap: 'wrap', marginLeft: -DOT_WIDTH },
  fact: { maxWidth: '100%', flexDirection: 'row' },
  dot: { width: DOT_WIDTH, flexShrink: 0 },
  text: { flexShrink: 1, fontVariant: ['tabular-nums'] },
});
