import { useEffect, useState } from 'react';
import { Animated } from 'react-native';

import { useReducedMotion } from '../../hooks/useReducedMotion';

/** Makes skeletons pulse while content is loading. They don't move if the user prefers reduced motion. */
export function PulseAnimation({ children }: { children: React.ReactNode }) {
  const reduced = useReducedMotion();
  const [opacity] = useState(() => new Animated.Value(1));

  useEffect(() => {
    if (reduced) return opacity.setValue(1);
    const turn = (toValue: number) => Animated.timing(opacity, { toValue, duration: 600, useNativeDriver: true });
    const breath = Animated.loop(Animated.sequence([turn(0.5), turn(1)]));
    breath.start();
    return () => breath.stop();
  }, [reduced, opacity]);

  return <Animated.View style={{ opacity }}>{children}</Animated.View>;
}
