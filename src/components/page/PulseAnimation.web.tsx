import { StyleSheet, View, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';

/** Uses a CSS animation, which keeps running while JavaScript is busy with the loaded data. */
export function PulseAnimation({ children }: { children: React.ReactNode }) {
  const reduced = useReducedMotion();
  return <View style={reduced ? undefined : styles.breathing}>{children}</View>;
}

const styles = StyleSheet.create({
  breathing: {
    animationKeyframes: { '0%, 100%': { opacity: 1 }, '50%': { opacity: 0.5 } },
    animationDuration: '1200ms',
    animationIterationCount: 'infinite',
  } as ViewStyle,
});
