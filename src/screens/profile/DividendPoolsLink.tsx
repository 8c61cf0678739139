/*
 * Draws a pressable gradient card with a title and, beside it, a small animated route between two
 * places. The component keeps no state: a press is passed on to the caller's onPress, and the
 * movement comes from MovingDot, which adds a horizontal shift to the dot style defined below. So
 * the sizes in this style sheet and the distances inside MovingDot have to agree.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Gradient } from '../../components/base/Gradient';
import { Touchable } from '../../components/base/Touchable';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { MovingDot } from './MovingDot';

/** Link to the user's dividend pools. A dot moves along a line from the place of purchase to the shop. */
export const DividendPoolsLink = ({ onPress }: { onPress: () => void }) => (
  <Touchable accessibilityLabel="我的购物分红池" pressEffect="shrink" onPress={onPress}>
    <Gradient name="dividend" style={styles.card}>
      <CornerDecoration size={120} opacity={0.08} overflow={{ right: -24, top: 22 }} />
      <View style={styles.words}>
        <AppText kind="title" color="onAccent">
          我的购物分红池
        </AppText>
        <AppText kind="small" color="onDark">
          消费轨迹 · 分红进度
        </AppText>
      </View>
      <View style={styles.journey}>
        <View style={styles.route}>
          <View style={styles.line} />
          <Icon name="xshouhuodizhi" size={18} color="onAccent" />
          <Icon name="xzuanshi" size={16} color="gold" />
          <Icon name="xdianpu" size={18} color="onAccent" />
          <MovingDot style={styles.dot} />
        </View>
        <View style={styles.labels}>
          <AppText kind="caption" color="onDark">
            消费发生地
          </AppText>
          <AppText kind="caption" color="onDark">
            服务商家
          </AppText>
        </View>
      </View>
    </Gradient>
  </Touchable>
);

/**
 * MovingDot shifts the dot from 24 to 116, and 116 is this width less the 24 that the line leaves
 * free at its right end. If the width changes, both ends in MovingDot must change too, on native
 * and on web.
 */
const ROUTE_WIDTH = 140;
/**
 * Half of this is subtracted from the dot's left and top, so that its centre, not its corner,
 * follows the line: left is -3 and top is 12 - 3 = 9 in a route 24 high.
 */
const DOT_SIZE = 6;

/**
 * The line and the dot are positioned absolutely, so the three icons alone share the width through
 * space-between. The outer icons end at 3 + 18 = 21, just short of the line's start at 24.
 */
const styles = StyleSheet.create({
  card: {
    minHeight: 80,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    gap: space.m,
    overflow: 'hidden',
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
  },
  words: { flexGrow: 1 },
  journey: { alignItems: 'center' },
  route: {
    width: ROUTE_WIDTH,
    height: 24,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 3,
  },
  line: { position: 'absolute', left: 24, right: 24, height: 1, backgroundColor: colors.glow },
  labels: { minWidth: ROUTE_WIDTH, flexDirection: 'row', justifyContent: 'space-between', gap: space.s },
  dot: {
    position: 'absolute',
    left: -DOT_SIZE / 2,
    top: 12 - DOT_SIZE / 2,
    width: DOT_SIZE,
    height: DOT_SIZE,
    borderRadius: radius.full,
    backgroundColor: colors.gold,
  },
});
