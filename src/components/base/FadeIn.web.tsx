import { StyleSheet, View, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import type { FadeInProps } from './FadeIn';

/** Uses a CSS animation in browsers, which also runs smoothly while JavaScript is busy. */
export function FadeIn({ children, slideDistance = 8, durationMs = 200, delayMs = 0, style }: FadeInProps) {
  const reducesMotion = useReducedMotion();
  return (
    <View
      style={[
        styles.appear,
        getKeyframeStyle(reducesMotion ? 0 : slideDistance),
        { animationDuration: `${durationMs}ms`, animationDelay: `${delayMs}ms` } as ViewStyle,
        style,
      ]}
    >
      {children}
    </View>
  );
}

const keyframeStyles: Record<number, ViewStyle> = {};

/** Returns the style with the CSS keyframes. Each distance needs its own style, which is created only once. */
const getKeyframeStyle = (distance: number) =>
  (keyframeStyles[distance] ??= StyleSheet.create({
    way: { animationKeyframes: { '0%': { opacity: 0, transform: `translateY(${distance}px)` } } } as ViewStyle,
  }).way);

const styles = StyleSheet.create({
  appear: {
    animationTimingFunction: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
    animationFillMode: 'backwards',
  } as ViewStyle,
});
