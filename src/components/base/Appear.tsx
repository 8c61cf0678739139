import { useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';

export interface AppearProps {
  children: React.ReactNode;
  /** How far it rises; the lantern of a success comes from further below, and takes its time. */
  rise?: number;
  durationMs?: number;
  /** For what nobody should see unless it takes long. */
  delayMs?: number;
  style?: StyleProp<ViewStyle>;
}

/** Content that has just come: it fades in and rises a little, in place of jumping onto the page. */
export function Appear({ children, rise = 8, durationMs = 200, delayMs = 0, style }: AppearProps) {
  const reduced = useReducedMotion();
  const [shown] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const easing = Easing.bezier(0.2, 0.8, 0.2, 1);
    const coming = Animated.timing(shown, {
      toValue: 1,
      duration: durationMs,
      delay: delayMs,
      easing,
      useNativeDriver: true,
    });
    coming.start();
    return () => coming.stop();
  }, [shown, durationMs, delayMs]);

  const translateY = shown.interpolate({ inputRange: [0, 1], outputRange: [reduced ? 0 : rise, 0] });
  return <Animated.View style={[style, { opacity: shown, transform: [{ translateY }] }]}>{children}</Animated.View>;
}
