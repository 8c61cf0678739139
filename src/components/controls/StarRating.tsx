import { StyleSheet, View } from 'react-native';

import { useScreenSize } from '../../hooks/useScreenSize';
import { withDecimals } from '../../services/formats/money';
import { AppText } from '../base/AppText';
import { Figure } from '../base/Figure';
import { Touchable } from '../base/Touchable';
import { Icon } from '../icons/Icon';
import { space } from '../tokens';

interface Props {
  /** From 0 to 5. */
  value: number;
  /** With it, stars are given; without it, they are read. */
  onChange?: (stars: number) => void;
  /** What is rated, for those who hear the screen. */
  label?: string;
  /** What the given stars mean: "满意". */
  word?: string;
}

const STARS = [1, 2, 3, 4, 5];

export function StarRating({ value, onChange, label = '评分', word }: Props) {
  const { isTight } = useScreenSize();
  if (!onChange)
    return (
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={`${label} ${withDecimals(value, 1)}`}
        style={styles.read}
      >
        <StarLine lit={Math.round(value)} />
        <Figure size="xs">{withDecimals(value, 1)}</Figure>
      </View>
    );
  return (
    <View style={styles.give}>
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
      {word && <AppText strong>{word}</AppText>}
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
  read: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  small: { flexDirection: 'row', gap: 1 },
  give: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.s },
  // The first star's drawing stands at the margin; its target reaches beyond it.
  stars: { flexDirection: 'row', flexShrink: 1, marginLeft: -6, marginVertical: -6 },
  target: { width: 48, height: 48, flexShrink: 1, alignItems: 'center', justifyContent: 'center' },
});
