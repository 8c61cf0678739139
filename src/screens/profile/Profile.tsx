import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Gradient } from '../../components/base/Gradient';
import { Touchable } from '../../components/base/Touchable';
import type { GlyphName } from '../../components/icons/glyphs';
import { Icon } from '../../components/icons/Icon';
import { Row, Section } from '../../components/lists/Row';
import { Screen } from '../../components/page/Screen';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useAuth } from '../../services/session/AuthContext';
import { subscribeToCsUnreadCount } from '../../services/unread/csUnreadCount';
import { DividendPoolCard } from './DividendPoolCard';
import { ORDERS, SERVICES, SHORTCUTS } from './entries';
import { EntryGrid } from './EntryGrid';
import { MemberCard } from './MemberCard';
import { ProfileHeader } from './ProfileHeader';
import { SecurityAlert } from './SecurityAlert';
import { useOpen } from './useOpen';
import { useProfileData } from './useProfileData';

/** The consumer's own corner, with the doors to the business side and to the talents. */
export function Profile() {
  const { top } = useSafeAreaInsets();
  const { isLoggedIn } = useAuth();
  const { ownsPayingShop } = useProfileData();
  const [unread, setUnread] = useState(0);
  const open = useOpen();

  useEffect(() => subscribeToCsUnreadCount(setUnread), []);

  return (
    <Screen>
      <Gradient name="profile" style={styles.light} />
      <View style={{ height: top }} />
      <ProfileHeader open={open} />
      {isLoggedIn ? (
        <MemberCard open={open} />
      ) : (
        <Card>
          <AppText color="textSoft" center>
            登录后查看会员信息、积分等
          </AppText>
        </Card>
      )}
      <SecurityAlert open={open} />
      <View style={styles.doors}>
        <Door icon="xdianpu" title="商家入口" note="商家中心 · 入驻" onPress={() => open('Buz')} />
        <Door icon="xdaren1" title="达人中心" note="马上赚钱" onPress={() => open('Promote')} />
      </View>
      <EntryGrid title="快捷入口" entries={SHORTCUTS} open={open} />
      <EntryGrid
        title="订单管理"
        entries={ORDERS}
        inRow={5}
        more={{ label: '查看全部订单', onPress: () => open('Orders', { status: 'all' }) }}
        open={open}
      />
      <DividendPoolCard onPress={() => open('ConsumptionTrajectory')} />
      {ownsPayingShop && (
        <Section>
          <Row
            icon="xzuanshi"
            iconColor="accent"
            label="我的店铺商品分红"
            note="店铺管理 · 地区分红池与订单分红权"
            onPress={() => open('Buz', { screen: 'BuzMainTabs', params: { screen: 'ShopManage' } })}
          />
        </Section>
      )}
      <EntryGrid title="更多服务" entries={SERVICES} badges={{ Service: unread }} open={open} />
    </Screen>
  );
}

interface DoorProps {
  icon: GlyphName;
  title: string;
  note: string;
  onPress: () => void;
}

function Door({ icon, title, note, onPress }: DoorProps) {
  return (
    <Touchable accessibilityLabel={title} style={styles.door} onPress={onPress}>
      <View style={styles.words}>
        <AppText strong numberOfLines={1}>
          {title}
        </AppText>
        <AppText kind="small" color="textSoft" numberOfLines={1}>
          {note}
        </AppText>
      </View>
      <Icon name={icon} size={28} color="accent" strokeWidth={1.5} />
    </Touchable>
  );
}

const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 260 },
  doors: { flexDirection: 'row', gap: space.m },
  door: {
    flex: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    padding: space.l,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.card,
  },
  words: { flex: 1, gap: space.xxs },
});
