/*
 * Runs one animated value from 0 to 1 in an endless loop and maps it to a horizontal shift. The
 * caller's style sets the dot's look and place.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** A dot that moves along a line. It stops while another screen is open, or if the user prefers reduced motion. */
export function MovingDot({ style }: { style: StyleProp<ViewStyle> }) {
  const isScreenVisible = useIsScreenVisible();
  const isMotionReduced = useReducedMotion();
  const isMoving = isScreenVisible && !isMotionReduced;
  // Created once through the initializer, so that re-renders keep the same value and don't restart
  // the effect.
  const [progress] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!isMoving) return undefined;
    // A new run starts at the left end, not where the last one stopped.
    progress.setValue(0);
    const animation = Animated.loop(
      Animated.timing(progress, { toValue: 1, duration: 2200, easing: Easing.linear, useNativeDriver: true }),
    );
    animation.start();
    return () => animation.stop();
  }, [isMoving, progress]);
  // Halfway, 0.5 gives 24 + 46 = 70.
  const translateX = progress.interpolate({ inputRange: [0, 1], outputRange: [24, 116] });
  return <Animated.View style={[style, { transform: [{ translateX }] }]} />;
}
