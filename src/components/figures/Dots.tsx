import { StyleSheet, View } from 'react-native';

import { colors, ownColors, radius, space } from '../tokens';

type Size = readonly [width: number, height: number];

export interface DotsLook {
  active?: Size;
  other?: Size;
  /** On a dark ground, for pictures that may be white. */
  shaded?: boolean;
}

interface Props extends DotsLook {
  count: number;
  page: number;
  /** Over a picture the dots are white. */
  onPicture?: boolean;
}

/** Which of how many pages is shown. They are signs: too small for a finger, which turns the page itself. */
export const Dots = ({ count, page, onPicture, shaded, active = [20, 8], other = [8, 8] }: Props) => (
  <View
    accessible
    accessibilityRole="image"
    accessibilityLabel={`第 ${page + 1} 页，共 ${count} 页`}
    style={[styles.dots, !onPicture && styles.below, shaded && styles.shaded]}
  >
    {Array.from({ length: count }, (_, index) => {
      const [width, height] = index === page ? active : other;
      const look = onPicture ? styles.onPicture : styles.onPage;
      return (
        <View
          key={index}
          style={[styles.dot, look, index === page && (onPicture ? styles.lit : styles.active), { width, height }]}
        />
      );
    })}
  </View>
);

const styles = StyleSheet.create({
  dots: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  below: { height: 20 },
  shaded: {
    height: 20,
    alignSelf: 'center',
    paddingHorizontal: 10,
    borderRadius: radius.full,
    backgroundColor: colors.veil,
  },
  dot: { ...ownColors, borderRadius: radius.full },
  onPage: { backgroundColor: colors.dot },
  active: { backgroundColor: colors.accent },
  onPicture: { backgroundColor: colors.onAccent, opacity: 0.5 },
  lit: { opacity: 1 },
});
