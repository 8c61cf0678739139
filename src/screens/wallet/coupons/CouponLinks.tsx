/*
 * Renders two cards side by side, one leading to the code scanner and one to the dividend pools.
 * `CouponLinks` holds the texts and routes, and `LinkCard` just draws what it is given and reports
 * the press.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import type { IconName } from '../../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../../components/icons/IconWithCircle';
import { colors, radius, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Links to the screens where the user spends coupons and earns new ones. */
export function CouponLinks() {
  const navigation = useAppNavigation();
  // Neither route gets parameters, so both screens open in their default state.
  return (
    <View style={styles.links}>
      <LinkCard
        icon="xsaoyisao"
        circleColor="peach"
        label="消费券付款"
        note="扫一扫使用消费券"
        onPress={() => navigation.navigate('ScanCode')}
      />
      <LinkCard
        icon="pie"
        circleColor="sky"
        label="我的购物分红池"
        note="查看各地区分红进度与预计分红"
        onPress={() => navigation.navigate('ConsumptionTrajectory')}
      />
    </View>
  );
}

interface LinkCardProps {
  icon: IconName;
  circleColor: PastelColor;
  label: string;
  /**
   * Shown on at most two lines; a longer text is cut off.
   */
  note: string;
  onPress: () => void;
}

/**
 * The whole card is the touch target, so the icon and both texts react as one.
 */
const LinkCard = ({ icon, circleColor, label, note, onPress }: LinkCardProps) => (
  <Touchable pressEffect="shrink" style={styles.link} onPress={onPress}>
    <IconWithCircle name={icon} size={28} circleColor={circleColor} strokeWidth={1.75} />
    <View>
      <AppText strong>{label}</AppText>
      <AppText kind="caption" color="textSoft" numberOfLines={2}>
        {note}
      </AppText>
    </View>
  </Touchable>
);

/**
 * `flex: 1` gives both cards the same width, whatever the length of their texts.
 */
const styles = StyleSheet.create({
  links: { flexDirection: 'row', gap: space.m },
  link: { flex: 1, gap: space.s, padding: space.m, borderRadius: radius.l, backgroundColor: colors.card },
});
