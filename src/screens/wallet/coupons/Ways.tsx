/*
 * Lays out two equal cards that open the code scanner and the screen with the dividend pools. The
 * outer component decides on texts, colours and targets; `Way` is purely visual and knows nothing
 * of navigation.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { colors, radius, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Where coupons are spent, and where they come from. */
export function Ways() {
  const navigation = useAppNavigation();
  return (
    <View style={styles.ways}>
      <Way
        icon="xsaoyisao"
        light="peach"
        label="消费券付款"
        note="扫一扫使用消费券"
        onPress={() => navigation.navigate('ScanCode')}
      />
      <Way
        icon="pie"
        light="sky"
        label="我的购物分红池"
        note="查看各地区分红进度与预计分红"
        onPress={() => navigation.navigate('ConsumptionTrajectory')}
      />
    </View>
  );
}

/**
 * All fields are required, so a card can't be left without a note or a target.
 */
interface WayProps {
  icon: IconName;
  /**
   * Becomes the `circleColor` behind the icon, so it has to be one of the pastel colours.
   */
  light: PastelColor;
  label: string;
  note: string;
  onPress: () => void;
}

/**
 * Limits the note to two lines, so that a long text can't stretch the card without end.
 */
const Way = ({ icon, light, label, note, onPress }: WayProps) => (
  <Touchable pressEffect="shrink" style={styles.way} onPress={onPress}>
    <IconWithCircle name={icon} size={28} circleColor={light} strokeWidth={1.75} />
    <View>
      <AppText strong>{label}</AppText>
      <AppText kind="caption" color="textSoft" numberOfLines={2}>
        {note}
      </AppText>
    </View>
  </Touchable>
);

/**
 * Equal `flex` values split the row in halves once the gap is taken off.
 */
const styles = StyleSheet.create({
  ways: { flexDirection: 'row', gap: space.m },
  way: { flex: 1, gap: space.s, padding: space.m, borderRadius: radius.l, backgroundColor: colors.card },
});
