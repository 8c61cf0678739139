import { useEffect, useState } from 'react';
import { Animated, Easing, type StyleProp, type ViewStyle } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

/** A dot on its way. It rests while another screen is looked at, and for those who want less movement. */
export function Traveller({ style }: { style: StyleProp<ViewStyle> }) {
  const isScreenVisible = useIsScreenVisible();
  const still = useReducedMotion();
  const moves = isScreenVisible && !still;
  const [way] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!moves) return undefined;
    way.setValue(0);
    const journey = Animated.loop(
      Animated.timing(way, { toValue: 1, duration: 2200, easing: Easing.linear, useNativeDriver: true }),
    );
    journey.start();
    return () => journey.stop();
  }, [moves, way]);
  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [24, 116] });
  return <Animated.View style={[style, { transform: [{ translateX }] }]} />;
}
