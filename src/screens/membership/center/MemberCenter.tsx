import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { MemberActivity } from '../../../api/account/rewards';
import { apiService } from '../../../api/ApiService';
import { readRows } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Tabs } from '../../../components/controls/Tabs';
import { Icon } from '../../../components/icons/Icon';
import { LoadedContent } from '../../../components/page/LoadedContent';
import { EmptyState, ErrorCard, SignedOutState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { colors, radius, shadow, space } from '../../../components/tokens';
import { useTodayInChina } from '../../../hooks/useNow';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { ORDERS_TITLE } from '../orders/memberOrder';
import { Draws } from './Draws';
import { GoodsGrid } from './GoodsGrid';
import { MemberHead } from './MemberHead';
import { RaceCards } from './RaceCards';
import { TaskCards } from './TaskCards';
import { useMemberCenter } from './useMemberCenter';

const TABS = [
  { key: 'shop', label: '兑换' },
  { key: 'tasks', label: '任务' },
  { key: 'lottery', label: '抽奖' },
  { key: 'mystery', label: '盲盒' },
] as const;

/** Where members check in, earn diamonds and spend them. */
export function MemberCenter() {
  const { bottom } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  const tasks = useScreenData({ today: useTodayInChina() }, () => apiService.getMemberTasks());
  const member = useMemberCenter(tasks.reload);
  const goods = useScreenData(apiService.getDiamondProducts);
  const activities = useScreenData(apiService.getMemberActivities);
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('shop');
  const { busy: refreshing, run } = useOneAtATime();
  const drawing = useOneAtATime();
  const [isScrolled, setScrolled] = useState(false);
  const isSmall = useScreenSize().isNarrow || isScrolled;

  const { center } = member;
  /** The tabs stand below the races, and wait for their answer: it would push them down. */
  const areRacesKnown = activities.data !== undefined || activities.failure !== undefined;
  /** All of it: what has failed has seldom failed alone. */
  const reload = async () => {
    await Promise.all([center, goods, tasks, activities].map((each) => each.reload()));
  };

  if (center.isSignedOut) {
    return (
      <Screen header={<ScreenHeader title="会员中心" />}>
        <SignedOutState />
      </Screen>
    );
  }
  return (
    <View style={styles.page}>
      <Screen
        unpadded
        title="会员中心"
        onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > space.xxl)}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
      >
        <MemberHead of={member} />
        <View style={styles.body}>
          {center.failure && <ErrorCard message={center.failure} onRetry={() => void reload()} />}
          <View>
            <AppText kind="heading" accessibilityRole="header">
              钻石与会员玩法
            </AppText>
            <AppText kind="small" color="textSoft">
              兑换好礼 · 做任务 · 抽奖活动
            </AppText>
          </View>
          {!areRacesKnown ? (
            <CardsSkeleton />
          ) : (
            <>
              <RaceCards races={ofType(activities.data, 'level_upgrade_race')} />
              <Tabs tabs={TABS} selectedKey={tab} onSelect={setTab} />
              {tab === 'shop' && (
                <LoadedContent isPart screenData={{ ...goods, reload }} skeleton={<CardsSkeleton />}>
                  {(rows) => <GoodsGrid goods={readRows(rows)} />}
                </LoadedContent>
              )}
              {tab === 'tasks' && (
                <LoadedContent isPart screenData={{ ...tasks, reload }} skeleton={<CardsSkeleton />}>
                  {(rows) => <TaskCards tasks={readRows(rows)} />}
                </LoadedContent>
              )}
              {tab === 'lottery' && (
                <LoadedContent isPart screenData={{ ...activities, reload }} skeleton={<CardsSkeleton />}>
                  {(rows) => <Draws activities={ofType(rows, 'lottery')} reload={reload} drawing={drawing} />}
                </LoadedContent>
              )}
              {tab === 'mystery' && <EmptyState drawingWidth={180} title="暂无钻石盲盒" />}
            </>
          )}
        </View>
      </Screen>
      {tab === 'shop' && (
        <Touchable
          accessibilityLabel={ORDERS_TITLE}
          pressEffect="inkPressed"
          style={[styles.orders, isSmall && styles.small, { bottom: bottom + space.xl }]}
          onPress={() => navigation.navigate('MemberOrderRecords')}
        >
          <Icon name="xbijijilu" size={20} color="onInk" />
          {!isSmall && (
            <AppText strong color="onInk">
              {ORDERS_TITLE}
            </AppText>
          )}
        </Touchable>
      )}
    </View>
  );
}

const ofType = (activities: MemberActivity[] | undefined, type: string) =>
  readRows(activities).filter((activity) => activity.type === type);

const ORDERS_HEIGHT = 48;

const styles = StyleSheet.create({
  page: { flex: 1 },
  // The last good can be scrolled out from under the button.
  body: {
    flexGrow: 1,
    gap: space.m,
    padding: space.l,
    paddingTop: space.xl,
    paddingBottom: ORDERS_HEIGHT + 2 * space.xl,
  },
  orders: {
    position: 'absolute',
    right: space.l,
    height: ORDERS_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingHorizontal: space.xl,
    borderRadius: radius.full,
    backgroundColor: colors.ink,
    ...shadow.float,
  },
  // Over goods that are being looked through only its sign is left.
  small: { width: ORDERS_HEIGHT, justifyContent: 'center', paddingHorizontal: 0 },
});
