import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { Touchable } from '../../../components/base/Touchable';
import type { GlyphName } from '../../../components/icons/glyphs';
import { Icon } from '../../../components/icons/Icon';
import { LitIcon, type Light } from '../../../components/icons/LitIcon';
import { colors, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';

/** Where coupons are spent, and where they come from. */
export function Ways() {
  const navigation = useAppNavigation();
  return (
    <Card flush style={styles.card}>
      <Way
        icon="xsaoyisao"
        light="peach"
        label="消费券付款"
        note="扫一扫使用消费券"
        onPress={() => navigation.navigate('ScanCode')}
      />
      <View style={styles.line} />
      <Way
        icon="pie"
        light="sky"
        label="我的购物分红池"
        note="查看各地区分红进度与预计分红"
        onPress={() => navigation.navigate('ConsumptionTrajectory')}
      />
    </Card>
  );
}

interface WayProps {
  icon: GlyphName;
  light: Light;
  label: string;
  note: string;
  onPress: () => void;
}

const Way = ({ icon, light, label, note, onPress }: WayProps) => (
  <Touchable feel="background" style={styles.way} onPress={onPress}>
    <View style={styles.icon}>
      <LitIcon name={icon} size={28} light={light} strokeWidth={1.75} />
    </View>
    <View style={styles.words}>
      <AppText strong numberOfLines={1}>
        {label}
      </AppText>
      <AppText kind="small" color="textSoft" numberOfLines={1}>
        {note}
      </AppText>
    </View>
    <Icon name="xyoujiantou" size={18} color="textFaint" />
  </Touchable>
);

const ICON_SIZE = 44;

const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  way: { minHeight: 68, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingHorizontal: space.l },
  icon: { width: ICON_SIZE, alignItems: 'center' },
  words: { flex: 1 },
  line: { height: 1, marginLeft: space.l + ICON_SIZE + space.m, marginRight: space.l, backgroundColor: colors.line },
});
