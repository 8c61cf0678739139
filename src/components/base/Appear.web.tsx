import { StyleSheet, View, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import type { AppearProps } from './Appear';

/** A browser moves it by itself, so that content is seen in time however busy the script is. */
export function Appear({ children, rise = 8, durationMs = 200, delayMs = 0, style }: AppearProps) {
  const reduced = useReducedMotion();
  return (
    <View
      style={[
        styles.appear,
        comingFrom(reduced ? 0 : rise),
        { animationDuration: `${durationMs}ms`, animationDelay: `${delayMs}ms` } as ViewStyle,
        style,
      ]}
    >
      {children}
    </View>
  );
}

const ways: Record<number, ViewStyle> = {};

/** Browsers want each way to move declared once. */
const comingFrom = (points: number) =>
  (ways[points] ??= StyleSheet.create({
    way: { animationKeyframes: { '0%': { opacity: 0, transform: `translateY(${points}px)` } } } as ViewStyle,
  }).way);

const styles = StyleSheet.create({
  appear: {
    animationTimingFunction: 'cubic-bezier(0.2, 0.8, 0.2, 1)',
    animationFillMode: 'backwards',
  } as ViewStyle,
});
