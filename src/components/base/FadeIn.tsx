import { useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';

export interface FadeInProps {
  children: React.ReactNode;
  /** How far the content moves up while it fades in, in points. With 0 it only fades. */
  slideDistance?: number;
  durationMs?: number;
  /**
   * How long to wait before the content fades in. Useful for content that should only appear if something takes long.
   */
  delayMs?: number;
  style?: StyleProp<ViewStyle>;
}

/** Fades new content in and moves it up a little, so that it doesn't appear abruptly. */
export function FadeIn({ children, slideDistance = 8, durationMs = 200, delayMs = 0, style }: FadeInProps) {
  const reducesMotion = useReducedMotion();
  const [progress] = useState(() => new Animated.Value(0));

  useEffect(() => {
    const easing = Easing.bezier(0.2, 0.8, 0.2, 1);
    const animation = Animated.timing(progress, {
      toValue: 1,
      duration: durationMs,
      delay: delayMs,
      easing,
      useNativeDriver: true,
    });
    animation.start();
    return () => animation.stop();
  }, [progress, durationMs, delayMs]);

  const translateY = progress.interpolate({ inputRange: [0, 1], outputRange: [reducesMotion ? 0 : slideDistance, 0] });
  return <Animated.View style={[style, { opacity: progress, transform: [{ translateY }] }]}>{children}</Animated.View>;
}
