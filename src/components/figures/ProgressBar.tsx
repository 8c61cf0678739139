import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { colors, ownColors, radius, type Color } from '../tokens';

interface Props {
  /** What makes progress, for those who hear the screen. */
  label: string;
  /** From 0 to 100. */
  percent: number;
  /** `success` when it is done, `onGold` on a bright gradient. */
  color?: Color;
  thin?: boolean;
  /** Thinner still, in a long list. */
  hair?: boolean;
}

/** How far something has come. Its figures stand beside it, in the screen's own words. */
export function ProgressBar({ label, percent, color = 'accent', thin, hair }: Props) {
  const reached = Math.min(100, Math.max(0, percent || 0));
  const [filled] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const filling = Animated.timing(filled, {
      toValue: reached,
      duration: 400,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    });
    filling.start();
    return () => filling.stop();
  }, [reached, filled]);

  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(reached)}
      style={[
        styles.track,
        thin && styles.thin,
        hair && styles.hair,
        color === 'onGold' && styles.onGold,
        color === 'onAccent' && styles.onDark,
      ]}
    >
      <Animated.View
        style={[
          styles.fill,
          {
            backgroundColor: colors[color],
            width: filled.interpolate({ inputRange: [0, 100], outputRange: ['0%', '100%'] }),
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { ...ownColors, height: 12, borderRadius: radius.full, overflow: 'hidden', backgroundColor: colors.sunken },
  thin: { height: 8 },
  hair: { height: 4 },
  onGold: { backgroundColor: colors.onGoldFaint },
  onDark: { backgroundColor: colors.onDarkLit },
  fill: { height: '100%', borderRadius: radius.full },
});
