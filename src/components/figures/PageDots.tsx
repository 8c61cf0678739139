import { StyleSheet, View } from 'react-native';

import { colors, ignoreForcedColors, radius, space } from '../tokens';

type Size = readonly [width: number, height: number];

export interface PageDotsStyle {
  active?: Size;
  other?: Size;
  /**
   * Puts the dots on a dark background. Needed if the images may be white, since white dots would be invisible on them.
   */
  hasDarkBackground?: boolean;
}

interface Props extends PageDotsStyle {
  count: number;
  page: number;
  /** Whether the dots lie on an image. They are then white. */
  onPicture?: boolean;
}

/** A row of dots that shows which page is open. They can't be pressed: the user swipes the page instead. */
export const PageDots = ({ count, page, onPicture, hasDarkBackground, active = [20, 8], other = [8, 8] }: Props) => (
  <View
    accessible
    accessibilityRole="image"
    accessibilityLabel={`第 ${page + 1} 页，共 ${count} 页`}
    style={[styles.dots, !onPicture && styles.below, hasDarkBackground && styles.shaded]}
  >
    {Array.from({ length: count }, (_, index) => {
      const [width, height] = index === page ? active : other;
      const dotColor = onPicture ? styles.onPicture : styles.onPage;
      return (
        <View
          key={index}
          style={[styles.dot, dotColor, index === page && (onPicture ? styles.lit : styles.active), { width, height }]}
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
    backgroundColor: colors.imageOverlay,
  },
  dot: { ...ignoreForcedColors, borderRadius: radius.full },
  onPage: { backgroundColor: colors.inactiveDot },
  active: { backgroundColor: colors.accent },
  onPicture: { backgroundColor: colors.onAccent, opacity: 0.5 },
  lit: { opacity: 1 },
});
