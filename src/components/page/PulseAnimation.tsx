import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';

/** Pale shapes that breathe while the page is on its way; they are still for those who asked for less motion. */
export function PulseAnimation({ children }: { children: React.ReactNode }) {
  const reduced = useReducedMotion();
  const [light] = useState(() => new Animated.Value(1));

  useEffect(() => {
    if (reduced) return light.setValue(1);
    const turn = (toValue: number) => Animated.timing(light, { toValue, duration: 600, useNativeDriver: true });
    const breath = Animated.loop(Animated.sequence([turn(0.5), turn(1)]));
    breath.start();
    return () => breath.stop();
  }, [reduced, light]);

  return <Animated.View style={{ opacity: light }}>{children}</Animated.View>;
}
