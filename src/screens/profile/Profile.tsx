import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Gradient } from '../../components/base/Gradient';
import { Touchable } from '../../components/base/Touchable';
import type { IconName } from '../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../components/icons/IconWithCircle';
import { ListRow, Section } from '../../components/lists/ListRow';
import { ErrorCard } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { useAuth } from '../../services/session/AuthContext';
import { useCsUnreadCount } from '../../services/unread/csUnreadCount';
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
  const { isLoggedIn, isLoading } = useAuth();
  const { ownsPayingShop, failure, reload } = useProfileData();
  const unread = useCsUnreadCount();
  const open = useOpen();

  return (
    <Screen
      header={
        <>
          <Gradient name="profile" style={styles.light} />
          {/* What scrolls ends below the phone's clock. */}
          <View style={{ height: top }} />
        </>
      }
    >
      <ProfileHeader open={open} failed={failure !== undefined} />
      {failure && <ErrorCard message={failure} onRetry={reload} />}
      {isLoggedIn || isLoading ? (
        <MemberCard open={open} failed={failure !== undefined} />
      ) : (
        <Card>
          <AppText color="textSoft" center>
            登录后查看会员信息、积分等
          </AppText>
        </Card>
      )}
      <SecurityAlert open={open} />
      <View style={styles.doors}>
        <Door icon="xdianpu" light="sky" title="商家入口" note="商家中心 · 入驻" onPress={() => open('Buz')} />
        <Door icon="xdaren1" light="peach" title="达人中心" note="马上赚钱" onPress={() => open('Promote')} />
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
          <ListRow
            icon="xzuanshi"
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
  icon: IconName;
  light: PastelColor;
  title: string;
  note: string;
  onPress: () => void;
}

function Door({ icon, light, title, note, onPress }: DoorProps) {
  const { isNarrow } = useScreenSize();
  return (
    <Touchable accessibilityLabel={title} pressEffect="shrink" style={styles.door} onPress={onPress}>
      <View style={styles.words}>
        <AppText kind="title" numberOfLines={1}>
          {title}
        </AppText>
        <AppText kind="small" color="textSoft" numberOfLines={1}>
          {note}
        </AppText>
      </View>
      {!isNarrow && <IconWithCircle name={icon} size={30} circleColor={light} />}
    </Touchable>
  );
}

const styles = StyleSheet.create({
  light: { position: 'absolute', top: 0, left: 0, right: 0, height: 300 },
  doors: { flexDirection: 'row', gap: space.m },
  door: {
    flex: 1,
    minHeight: 72,
    flexDirection: 'row',
    alignItems: 'center',
    padding: space.m,
    borderRadius: radius.l,
    backgroundColor: colors.card,
  },
  words: { flex: 1 },
});
