import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';

interface Props {
  /** From 0 (not rated yet) to 5. */
  value: number;
  onChange: (stars: number) => void;
  /** Read by screen readers: what the user rates. */
  label?: string;
}

const STARS = [1, 2, 3, 4, 5];

export function StarRatingInput({ value, onChange, label = '评分' }: Props) {
  const { isVeryNarrow } = useScreenSize();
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
          <Star size={isVeryNarrow ? 22 : 36} lit={star <= value} />
        </Touchable>
      ))}
    </View>
  );
}

/** Read-only stars. Screen readers skip them, so the rating must also be shown as text. */
export const StarRatingDisplay = ({ stars }: { stars: number }) => (
  <View aria-hidden style={styles.small}>
    {STARS.map((star) => (
      <Star key={star} size={16} lit={star <= stars} />
    ))}
  </View>
);

const Star = ({ size, lit }: { size: number; lit: boolean }) => (
  <Icon name="xpingfenshoucang-" size={size} filled={lit} color={lit ? 'star' : 'off'} strokeWidth={1.5} />
);

const styles = StyleSheet.create({
  small: { flexDirection: 'row', gap: 1 },
  // The touch area of a star is larger than the star: the negative margin aligns the first star with the content above.
  stars: { flexDirection: 'row', flexShrink: 1, marginLeft: -6, marginVertical: -6 },
  target: { width: 48, height: 48, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
});
