import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';

interface Props {
  /** From 0 to 5. */
  value: number;
  onChange: (stars: number) => void;
  /** What is rated, for those who hear the screen. */
  label?: string;
}

const STARS = [1, 2, 3, 4, 5];

/** Gives stars. */
export function StarRating({ value, onChange, label = '评分' }: Props) {
  const { isTight } = useScreenSize();
  return (
    <View accessibilityRole="radiogroup" aria-label={label} style={styles.stars}>
      {STARS.map((star) => (
        <Touchable
          key={star}
          accessibilityRole="radio"
          accessibilityLabel={`${star}星`}
          aria-checked={star === value}
          style={styles.target}
          onPress={() => onChange(star)}
        >
          <Star size={isTight ? 22 : 36} lit={star <= value} />
        </Touchable>
      ))}
    </View>
  );
}

/** Stars beside words that tell the rating. */
export const StarLine = ({ lit }: { lit: number }) => (
  <View aria-hidden style={styles.small}>
    {STARS.map((star) => (
      <Star key={star} size={16} lit={star <= lit} />
    ))}
  </View>
);

const Star = ({ size, lit }: { size: number; lit: boolean }) => (
  <Icon name="xpingfenshoucang-" size={size} filled={lit} color={lit ? 'star' : 'off'} strokeWidth={1.5} />
);

const styles = StyleSheet.create({
  small: { flexDirection: 'row', gap: 1 },
  // The first star's drawing stands at the margin; its target reaches beyond it.
  stars: { flexDirection: 'row', flexShrink: 1, marginLeft: -6, marginVertical: -6 },
  target: { width: 48, height: 48, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
});
