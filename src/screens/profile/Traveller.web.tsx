/*
 * Slides a view sideways without end, from 24 to 116 pixels in 2.2 seconds each time, as a CSS
 * animation.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** A browser moves it by itself: sixty times a second, a script would keep it busy. */
export function Traveller({ style }: { style: StyleProp<ViewStyle> }) {
  const isScreenVisible = useIsScreenVisible();
  const still = useReducedMotion();
  // Later styles win, so the transform here replaces one in the caller's style. With reduced
  // motion only the start position of 24 applies; on a hidden screen the animation pauses where it
  // is.
  return <View style={[style, styles.start, !still && styles.travelling, !isScreenVisible && styles.resting]} />;
}

const styles = StyleSheet.create({
  start: { transform: [{ translateX: 24 }] },
  travelling: {
    animationKeyframes: { '0%': { transform: 'translateX(24px)' }, '100%': { transform: 'translateX(116px)' } },
    animationDuration: '2200ms',
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  } as ViewStyle,
  resting: { animationPlayState: 'paused' } as ViewStyle,
});
