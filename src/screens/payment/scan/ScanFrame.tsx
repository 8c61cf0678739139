/*
 * Draws the scanning square, sized at 70% of the phone's width, with four corner marks and a
 * moving line. One animated value, `sweep`, runs from 0 to 1 and is mapped to the vertical
 * position of the line and its trail. The effect restarts or halts that value when scanning or the
 * pause state changes. The corners stay when scanning stops, but the line and the pressable area
 * disappear.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { Gradient } from '../../../components/base/Gradient';
import { Touchable } from '../../../components/base/Touchable';
import { colors, radius } from '../../../components/tokens';
import { useAutoplayControl } from '../../../hooks/useAutoplayControl';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { hasNativeDriver } from '../../../platform/view/nativeDriver';

const SWEEP_MS = 2000;

/**
 * The square in which the user holds a code. A line moves through it while the camera scans; pressing the square stops
 * the line or starts it again.
 */
export function ScanFrame({ isScanning }: { isScanning: boolean }) {
  const { phoneWidth } = useScreenSize();
  const side = phoneWidth * 0.7;
  const [sweep] = useState(() => new Animated.Value(0));

  const { isMoving, isPaused, toggle } = useAutoplayControl();

  useEffect(() => {
    // At rest the line stands in the middle of the square. `setValue` returns nothing, so the
    // effect has no cleanup in this case.
    if (!isScanning || !isMoving) return sweep.setValue(0.5);
    // The value may still be at the resting 0.5, and a loop begun there would not sweep the full
    // height.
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
  }, [isScanning, isMoving, sweep]);

  // The line hangs below its trail, so the offsets allow for the trail's height. With a side of
  // 280, the block moves from -64 to 213: the line starts at the top edge, at 0, and ends at 277,
  // where its 3 points just reach the bottom.
  const translateY = sweep.interpolate({
    inputRange: [0, 1],
    outputRange: [-TRAIL_HEIGHT, side - TRAIL_HEIGHT - LINE_HEIGHT],
  });
  return (
    <View style={[styles.frame, { width: side, height: side }]}>
      {isScanning && (
        <Touchable
          accessibilityLabel={isPaused ? '播放扫描动画' : '停止扫描动画'}
          pressEffect="transparent"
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
/** The corner marks are centred on the edge of the frame: half of their width lies outside. */
const MARK = { width: 5, length: 35, offset: -2.5 };

/**
 * Yields one style for each pairing of edges. The first has `top` and `left` at -2.5,
 * `borderTopWidth` and `borderLeftWidth` of 5, and a rounded `borderTopLeftRadius`.
 */
const CORNERS = (['Top', 'Bottom'] as const).flatMap((y) =>
  (['Left', 'Right'] as const).map((x) => ({
    [y.toLowerCase()]: MARK.offset,
    [x.toLowerCase()]: MARK.offset,
    [`border${y}Width`]: MARK.width,
    [`border${x}Width`]: MARK.width,
    [`border${y}${x}Radius`]: radius.m,
  })),
);

/**
 * `window` clips the trail, which starts above the square. The corners are placed beside it in
 * `frame`, so their outer halves aren't cut off.
 */
const styles = StyleSheet.create({
  // This huge shadow dims everything outside the frame.
  frame: { boxShadow: `0 0 0 2000px ${colors.cameraOverlay}` },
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
