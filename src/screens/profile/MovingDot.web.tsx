/*
 * Moves the dot with a CSS keyframe animation; React only switches styles when visibility or the
 * motion setting changes.
 */
import { StyleSheet, View, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** In browsers, CSS moves the dot: a script would have to run sixty times per second. */
export function MovingDot({ style }: { style: StyleProp<ViewStyle> }) {
  const isScreenVisible = useIsScreenVisible();
  const isMotionReduced = useReducedMotion();
  // Pausing holds the dot in place, and it continues from there. With reduced motion, the start
  // style alone keeps it at 24.
  return <View style={[style, styles.start, !isMotionReduced && styles.moving, !isScreenVisible && styles.paused]} />;
}

/**
 * Distances and duration match the native MovingDot.
 */
const styles = StyleSheet.create({
  start: { transform: [{ translateX: 24 }] },
  moving: {
    animationKeyframes: { '0%': { transform: 'translateX(24px)' }, '100%': { transform: 'translateX(116px)' } },
    animationDuration: '2200ms',
    animationTimingFunction: 'linear',
    animationIterationCount: 'infinite',
  } as ViewStyle,
  paused: { animationPlayState: 'paused' } as ViewStyle,
});
