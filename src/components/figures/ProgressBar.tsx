/*
 * Draws a track with a fill that glides to each new percentage. The percentage is first limited to
 * its range, and that one result drives both the animation and the value for screen readers. The
 * animated value starts at 0 and outlives renders, so the bar fills from empty when it first
 * appears and later moves on from where it stands.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { colors, ignoreForcedColors, radius, type Color } from '../tokens';

interface Props {
  /** Accessibility label: what makes progress. */
  label: string;
  /** From 0 to 100. */
  percent: number;
  /** Use `success` when the progress is complete, and `onGold` on a bright gradient. */
  color?: Color;
  /**
   * If `hairline` is set too, it wins, since its style comes later in the array.
   */
  thin?: boolean;
  /** Even thinner than `thin`, for long lists. */
  hairline?: boolean;
}

/** A progress bar without text. Show the numbers next to it. */
export function ProgressBar({ label, percent, color = 'accent', thin, hairline }: Props) {
  // `percent || 0` turns NaN into 0, as `Math.max` would pass it on. So 130 gives 100, and -5
  // gives 0.
  const progress = Math.min(100, Math.max(0, percent || 0));
  const [animatedProgress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    // The native driver can't animate `width`, so it stays off.
    const filling = Animated.timing(animatedProgress, {
      toValue: progress,
      duration: 400,
      easing: Easing.out(Easing.cubic),
      useNativeDriver: false,
    });
    filling.start();
    // Ends a running animation when the progress changes or the bar is removed.
    return () => filling.stop();
  }, [progress, animatedProgress]);

  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(progress)}
      style={[
        styles.track,
        thin && styles.thin,
        hairline && styles.hair,
        color === 'onGold' && styles.onGold,
        color === 'onAccent' && styles.onDark,
      ]}
    >
      <Animated.View
        style={[
          styles.fill,
          {
            backgroundColor: colors[color],
            width: animatedProgress.interpolate({ inputRange: [0, 100], outputRange: ['0%', '100%'] }),
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  track: {
    ...ignoreForcedColors,
    height: 12,
    borderRadius: radius.full,
    overflow: 'hidden',
    backgroundColor: colors.sunken,
  },
  thin: { height: 8 },
  hair: { height: 4 },
  onGold: { backgroundColor: colors.onGoldFaint },
  onDark: { backgroundColor: colors.onDarkLit },
  fill: { height: '100%', borderRadius: radius.full },
});
