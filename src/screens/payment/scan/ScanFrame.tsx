import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { colors, radius } from '../../../components/tokens';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { hasNativeDriver } from '../../../platform/nativeDriver';

const SWEEP_MS = 2000;

/** Where to hold the code: a square with a line that runs through it while the camera looks. */
export function ScanFrame({ looking }: { looking: boolean }) {
  const { width } = useScreenSize();
  const [side] = useState(width * 0.7);
  const [sweep] = useState(() => new Animated.Value(0));

  useEffect(() => {
    if (!looking) return undefined;
    sweep.setValue(0);
    const running = Animated.loop(
      Animated.timing(sweep, {
        toValue: 1,
        duration: SWEEP_MS,
        easing: Easing.linear,
        useNativeDriver: hasNativeDriver,
      }),
    );
    running.start();
    return () => running.stop();
  }, [looking, sweep]);

  const translateY = sweep.interpolate({ inputRange: [0, 1], outputRange: [0, side - LINE_HEIGHT] });
  return (
    <View style={[styles.frame, { width: side, height: side }]}>
      {looking && <Animated.View style={[styles.line, { transform: [{ translateY }] }]} />}
      {CORNERS.map((corner) => (
        <View key={JSON.stringify(corner)} style={[styles.corner, corner]} />
      ))}
    </View>
  );
}

const LINE_HEIGHT = 2;
const MARK = { width: 4, length: 24 };

const CORNERS = [
  { top: 0, left: 0, borderTopWidth: MARK.width, borderLeftWidth: MARK.width, borderTopLeftRadius: radius.m },
  { top: 0, right: 0, borderTopWidth: MARK.width, borderRightWidth: MARK.width, borderTopRightRadius: radius.m },
  { bottom: 0, left: 0, borderBottomWidth: MARK.width, borderLeftWidth: MARK.width, borderBottomLeftRadius: radius.m },
  {
    bottom: 0,
    right: 0,
    borderBottomWidth: MARK.width,
    borderRightWidth: MARK.width,
    borderBottomRightRadius: radius.m,
  },
];

const styles = StyleSheet.create({
  frame: {
    borderRadius: radius.m,
    // Dims everything around the frame.
    boxShadow: `0 0 0 2000px ${colors.cameraShade}`,
  },
  line: {
    height: LINE_HEIGHT,
    marginHorizontal: MARK.width * 2,
    backgroundColor: colors.scanning,
    boxShadow: `0 0 12px 2px ${colors.scanning}`,
  },
  corner: { position: 'absolute', width: MARK.length, height: MARK.length, borderColor: colors.scanning },
});
