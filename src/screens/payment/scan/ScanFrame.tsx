import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { Gradient } from '../../../components/base/Gradient';
import { Touchable } from '../../../components/base/Touchable';
import { colors, radius } from '../../../components/tokens';
import { useAutoplayMotion } from '../../../hooks/useAutoplayMotion';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { hasNativeDriver } from '../../../platform/view/nativeDriver';

const SWEEP_MS = 2000;

/** Where to hold the code: a square with a line that runs through it while the camera looks. A press stops the line. */
export function ScanFrame({ looking }: { looking: boolean }) {
  const { phoneWidth } = useScreenSize();
  const side = phoneWidth * 0.7;
  const [sweep] = useState(() => new Animated.Value(0));

  const { moves, rests, toggle } = useAutoplayMotion();

  useEffect(() => {
    if (!looking || !moves) return sweep.setValue(0.5);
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
  }, [looking, moves, sweep]);

  const translateY = sweep.interpolate({
    inputRange: [0, 1],
    outputRange: [-TRAIL_HEIGHT, side - TRAIL_HEIGHT - LINE_HEIGHT],
  });
  return (
    <View style={[styles.frame, { width: side, height: side }]}>
      {looking && (
        <Touchable
          accessibilityLabel={rests ? '播放扫描动画' : '停止扫描动画'}
          feel="transparent"
          style={styles.window}
          onPress={toggle}
        >
          <Animated.View style={{ transform: [{ translateY }] }}>
            <Gradient name="scanning" style={styles.trail} />
            <View style={styles.line} />
          </Animated.View>
        </Touchable>
      )}
      {CORNERS.map((corner) => (
        <View key={JSON.stringify(corner)} style={[styles.corner, corner]} />
      ))}
    </View>
  );
}

const LINE_HEIGHT = 3;
const TRAIL_HEIGHT = 64;
/** The marks lie on the edge, half of them outside. */
const MARK = { width: 5, length: 35, offset: -2.5 };

const CORNERS = (['Top', 'Bottom'] as const).flatMap((y) =>
  (['Left', 'Right'] as const).map((x) => ({
    [y.toLowerCase()]: MARK.offset,
    [x.toLowerCase()]: MARK.offset,
    [`border${y}Width`]: MARK.width,
    [`border${x}Width`]: MARK.width,
    [`border${y}${x}Radius`]: radius.m,
  })),
);

const styles = StyleSheet.create({
  // Dims everything around the frame.
  frame: { boxShadow: `0 0 0 2000px ${colors.cameraShade}` },
  window: { flex: 1, overflow: 'hidden' },
  trail: { height: TRAIL_HEIGHT, marginHorizontal: radius.s },
  line: {
    height: LINE_HEIGHT,
    marginHorizontal: radius.s,
    borderRadius: radius.full,
    backgroundColor: colors.scanning,
  },
  corner: { position: 'absolute', width: MARK.length, height: MARK.length, borderColor: colors.scanning },
});
