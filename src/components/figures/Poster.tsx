import { StyleSheet, View, type ViewInstance, type ViewProps } from 'react-native';

import { WordGrowth } from '../base/wordGrowth';
import { colors } from '../tokens';

interface Props extends ViewProps {
  ref: React.Ref<ViewInstance>;
  width: number;
}

/**
 * A panel that is laid out but never seen: what it shows goes into the album as one picture (`savePoster`). It stands
 * before its `Screen`, which covers it: outside the window, neither phones nor browsers would draw all of it. Its words
 * keep their size on every phone, as the picture does.
 */
export const Poster = ({ ref, width, style, children, ...props }: Props) => (
  <View aria-hidden pointerEvents="none" style={styles.place}>
    {/* Android would leave out a view that only arranges others, and with it what is to be captured. */}
    <View ref={ref} collapsable={false} style={[styles.panel, { width }, style]} {...props}>
      <WordGrowth value={1}>{children}</WordGrowth>
    </View>
  </View>
);

const styles = StyleSheet.create({
  place: { position: 'absolute', top: 0, left: 0 },
  panel: { backgroundColor: colors.card },
});
