/*
 * Draws a pressable card with a small animated strip, on which a dot runs along a line between
 * icons. `DividendPoolCard` is static and passes the press to its caller, while `Traveller` owns
 * the animation and runs it only while its screen is in front. The two are tied by numbers: the
 * strip is 140 wide and 24 high, and both the line and the dot's path run from 24 to 116.
 */
import { useEffect, useState } from 'react';
import { Animated, Easing, StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, shadow, space } from '../../components/tokens';
import { hasNativeDriver } from '../../platform/nativeDriver';
import { useInFront } from '../../services/navigation/useInFront';

const ROUND_MS = 2200;

/** The way to the region's dividend pools, with a picture of money that travels from buyers to shops and back. */
export function DividendPoolCard({ onPress }: { onPress: () => void }) {
  return (
    <Touchable accessibilityLabel="我的购物分红池" style={styles.card} onPress={onPress}>
      <View style={styles.words}>
        <AppText strong>我的购物分红池</AppText>
        <AppText kind="small" color="textSoft">
          消费轨迹 · 分红进度
        </AppText>
      </View>
      <View>
        <View style={styles.way}>
          <View style={styles.line} />
          <Icon name="xshouhuodizhi" size={18} color="accent" />
          <Icon name="xzuanshi" size={16} color="star" />
          <Icon name="xdianpu" size={18} color="accent" />
          <Traveller />
        </View>
        <View style={styles.names}>
          <AppText kind="caption" color="textFaint">
            消费发生地
          </AppText>
          <AppText kind="caption" color="textFaint">
            服务商家
          </AppText>
        </View>
      </View>
    </Touchable>
  );
}

/** Rests while another screen is looked at. */
function Traveller() {
  const focused = useInFront();
  // The initializer creates one value that survives rerenders. A new value per render would leave
  // the running loop driving one that is no longer drawn.
  const [way] = useState(() => new Animated.Value(0));
  useEffect(() => {
    if (!focused) return undefined;
    // A stopped loop can leave the value midway, for example at 0.6 with the dot at 24 + 0.6 × 92
    // = 79.2. The reset makes a new start begin at the left end.
    way.setValue(0);
    const journey = Animated.loop(
      Animated.timing(way, { toValue: 1, duration: ROUND_MS, easing: Easing.linear, useNativeDriver: hasNativeDriver }),
    );
    journey.start();
    // Runs when the screen is no longer in front and on unmount; without it, the endless loop
    // would go on unseen.
    return () => journey.stop();
  }, [focused, way]);
  // Matches `line`, which is inset by 24 on both sides of the strip: 140 − 24 = 116. Change them
  // together. Halfway through a round the dot is at 70, the middle; after 116 it jumps back to 24.
  const translateX = way.interpolate({ inputRange: [0, 1], outputRange: [24, 116] });
  return <Animated.View style={[styles.traveller, { transform: [{ translateX }] }]} />;
}

/**
 * Half of this is subtracted in `left` and `top`, so that the dot's centre, not its corner,
 * follows the path. With 6, `top` is 12 − 3 = 9, which centres the dot in the height of 24.
 */
const DOT = 6;

const styles = StyleSheet.create({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.card,
  },
  words: { flex: 1, gap: space.xxs },
  way: {
    width: 140,
    height: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 3,
  },
  line: { position: 'absolute', left: 24, right: 24, height: 1, backgroundColor: colors.accentLine },
  names: { width: 140, flexDirection: 'row', justifyContent: 'space-between' },
  traveller: {
    position: 'absolute',
    left: -DOT / 2,
    top: 12 - DOT / 2,
    width: DOT,
    height: DOT,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
});
