/*
 * Assembles the profile page from its sections and hands them the shared pieces: the session, the
 * result of loading, the unread count and one openOrLogin function. Data for the member level and
 * the header isn't passed down, as those components read it from the store. A load failure has two
 * effects here: it shows an error card with a retry, and it tells the header and the level card to
 * stop waiting. The page itself holds no state.
 */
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
import { DividendPoolsLink } from './DividendPoolsLink';
import { EntryGrid } from './EntryGrid';
import { LevelAndDiamondsCard } from './LevelAndDiamondsCard';
import { ORDER_ENTRIES, SERVICE_ENTRIES, SHORTCUT_ENTRIES } from './profileEntries';
import { ProfileHeader } from './ProfileHeader';
import { SecurityAlert } from './SecurityAlert';
import { useOpenOrLogin } from './useOpenOrLogin';
import { useReloadProfileData } from './useReloadProfileData';

/** The user's own page: account, orders, and links to the merchant centre and the talent centre (达人中心). */
export function Profile() {
  // The spacer in the header takes this height. The gradient can't do that job, because it is
  // positioned absolutely and takes up no space.
  const { top } = useSafeAreaInsets();
  // While the session is still loading, the level card is drawn instead of the hint to sign in.
  // Otherwise a signed-in user would briefly see that hint each time the session is restored.
  const { isLoggedIn, isLoading } = useAuth();
  // The row about the user's own shop appears only when ownsShopWithDividends is true. Retrying
  // from the error card calls the same hook's reload.
  const { ownsShopWithDividends, failure, reload } = useReloadProfileData();
  // Handed to the last grid under the key Service. The grid finds badges by route, so the number
  // appears on the entry that has this route.
  const unread = useCsUnreadCount();
  // One function serves the whole page. For a nested screen, the params name the path step by
  // step: Buz, then its BuzMainTabs, then the ShopManage tab.
  const openOrLogin = useOpenOrLogin();

  return (
    <Screen
      header={
        <>
          <Gradient name="profile" style={styles.gradient} />
          {/* Keeps the scrolling content below the phone's status bar. */}
          <View style={{ height: top }} />
        </>
      }
    >
      <ProfileHeader openOrLogin={openOrLogin} hasLoadFailed={failure !== undefined} />
      {failure && <ErrorCard message={failure} onRetry={reload} />}
      {isLoggedIn || isLoading ? (
        <LevelAndDiamondsCard openOrLogin={openOrLogin} hasLoadFailed={failure !== undefined} />
      ) : (
        <Card>
          <AppText color="textSoft" center>
            登录后查看会员信息、积分等
          </AppText>
        </Card>
      )}
      <SecurityAlert openOrLogin={openOrLogin} />
      <View style={styles.entryCards}>
        <EntryCard
          icon="xdianpu"
          circleColor="sky"
          title="商家入口"
          note="商家中心 · 入驻"
          onPress={() => openOrLogin('Buz')}
        />
        <EntryCard
          icon="xdaren1"
          circleColor="peach"
          title="达人中心"
          note="马上赚钱"
          onPress={() => openOrLogin('Promote')}
        />
      </View>
      <EntryGrid title="快捷入口" entries={SHORTCUT_ENTRIES} openOrLogin={openOrLogin} />
      <EntryGrid
        title="订单管理"
        entries={ORDER_ENTRIES}
        columns={5}
        headerLink={{ label: '查看全部订单', onPress: () => openOrLogin('Orders', { status: 'all' }) }}
        openOrLogin={openOrLogin}
      />
      <DividendPoolsLink onPress={() => openOrLogin('ConsumptionTrajectory')} />
      {ownsShopWithDividends && (
        <Section>
          <ListRow
            icon="xzuanshi"
            label="我的店铺商品分红"
            note="店铺管理 · 地区分红池与订单分红权"
            onPress={() => openOrLogin('Buz', { screen: 'BuzMainTabs', params: { screen: 'ShopManage' } })}
          />
        </Section>
      )}
      <EntryGrid title="更多服务" entries={SERVICE_ENTRIES} badges={{ Service: unread }} openOrLogin={openOrLogin} />
    </Screen>
  );
}

interface EntryCardProps {
  icon: IconName;
  circleColor: PastelColor;
  /**
   * Also read out by screen readers as the label of the whole card, so it has to make sense
   * without the note.
   */
  title: string;
  note: string;
  onPress: () => void;
}

/**
 * Two of these share a row, each with flex: 1 and so half of the width. Title and note are limited
 * to one line, which keeps both cards equally high.
 */
function EntryCard({ icon, circleColor, title, note, onPress }: EntryCardProps) {
  // On narrow screens the icon is dropped, so that the words get the full width of the card.
  const { isNarrow } = useScreenSize();
  return (
    <Touchable accessibilityLabel={title} pressEffect="shrink" style={styles.entryCard} onPress={onPress}>
      <View style={styles.words}>
        <AppText kind="title" numberOfLines={1}>
          {title}
        </AppText>
        <AppText kind="small" color="textSoft" numberOfLines={1}>
          {note}
        </AppText>
      </View>
      {!isNarrow && <IconWithCircle name={icon} size={30} circleColor={circleColor} />}
    </Touchable>
  );
}

/**
 * The gradient reaches 300 down from the top of the screen, behind more than the header alone. In
 * the entry card, flex: 1 on the words pushes the icon to the right edge and makes long texts end
 * there.
 */
const styles = StyleSheet.create({
  gradient: { position: 'absolute', top: 0, left: 0, right: 0, height: 300 },
  entryCards: { flexDirection: 'row', gap: space.m },
  entryCard: {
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
