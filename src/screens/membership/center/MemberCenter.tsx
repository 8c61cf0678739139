/*
 * Loads the member, the tasks, the products and the activities separately, and shows them on one
 * scrolling page with the level on top, then the races, then the tabs. The activities supply both
 * the races and the lottery tab, separated by their type. One shared reload serves the pull to
 * refresh, the error cards and the draws. Only the chosen tab is mounted, so whatever must outlast
 * a change of tab is kept here.
 */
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
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState, ErrorCard, SignedOutState } from '../../../components/page/PageState';
import { PullToRefresh } from '../../../components/page/PullToRefresh';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { colors, HEADER_HEIGHT, MIN_TOUCH_SIZE, radius, shadow, space } from '../../../components/tokens';
import { useTodayInChina } from '../../../hooks/useNow';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenData } from '../../../hooks/useScreenData';
import { useScreenSize } from '../../../hooks/useScreenSize';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { ORDERS_TITLE } from '../orders/memberOrder';
import { DiamondProductGrid } from './DiamondProductGrid';
import { LevelAndCheckinHeader } from './LevelAndCheckinHeader';
import { LotteryList } from './LotteryList';
import { RaceCards } from './RaceCards';
import { TaskCards } from './TaskCards';
import { useMemberCenter } from './useMemberCenter';

/**
 * `as const` keeps the keys as literal types. The state `tab` takes its type from them, so a
 * comparison with a misspelt key doesn't compile.
 */
const TABS = [
  { key: 'shop', label: '兑换' },
  { key: 'tasks', label: '任务' },
  { key: 'lottery', label: '抽奖' },
  { key: 'mystery', label: '盲盒' },
] as const;

/** Shows the member's level, and how to earn and spend diamonds (loyalty points). */
export function MemberCenter() {
  const { bottom } = useSafeAreaInsets();
  const navigation = useAppNavigation();
  // The request itself doesn't use `today`. The date is an input of the screen data, and changes
  // when a new day begins in China.
  const tasks = useScreenData({ today: useTodayInChina() }, () => apiService.getMemberTasks());
  // Has to come after `tasks`, because it receives their reload function.
  const member = useMemberCenter(tasks.reload);
  const products = useScreenData(apiService.getDiamondProducts);
  const activities = useScreenData(apiService.getMemberActivities);
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('shop');
  // Separate from `drawRunner`, because `busy` drives the pull-to-refresh spinner, which a draw
  // must not start.
  const { busy: refreshing, run } = useOneAtATime();
  // Kept here and not in `LotteryList`, which unmounts when the user changes the tab and would
  // lose a running draw.
  const drawRunner = useOneAtATime();
  // True once the page has moved by more than `space.xxl`, and false again when the user scrolls
  // back up.
  const [isScrolled, setIsScrolled] = useState(false);
  const { height, isNarrow } = useScreenSize();
  const isOrdersButtonSmall = isNarrow || isScrolled;

  const { center } = member;
  /** The tabs are below the races, so don't show them before the races have loaded: they would be pushed down. */
  const areRacesKnown = activities.data !== undefined || activities.failure !== undefined;
  /** Reload everything: if one request has failed, the others have usually failed, too. */
  const reload = async () => {
    // Starts all four requests at once. The promise resolves when the slowest is done, and so the
    // spinner and a running draw stay busy until then.
    await Promise.all([center, products, tasks, activities].map((each) => each.reload()));
  };

  // Only the member request decides this. The return comes after the hooks, because React needs
  // them to run in the same order in each render.
  if (center.isSignedOut) {
    return (
      <Screen header={<ScreenHeader title="会员中心" />}>
        <SignedOutState />
      </Screen>
    );
  }
  // The orders button is a sibling of the scrolling screen, so it floats in place while the
  // content moves. A failed activities request also counts as known races, so the shop and the
  // tasks remain reachable. Each tab puts the shared `reload` after the spread, so that it
  // replaces the tab's own and a retry loads everything again.
  return (
    <View style={styles.page}>
      <Screen
        unpadded
        title="会员中心"
        onScroll={({ nativeEvent }) => setIsScrolled(nativeEvent.contentOffset.y > space.xxl)}
        refreshControl={<PullToRefresh refreshing={refreshing} onRefresh={() => void run(reload)} />}
      >
        <LevelAndCheckinHeader member={member} />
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
              <RaceCards races={filterByType(activities.data, 'level_upgrade_race')} />
              <Tabs tabs={TABS} selectedKey={tab} onSelect={setTab} />
              {/* Keeps the tabs in place if the chosen tab has less content than the one before. */}
              <View style={{ minHeight: height - HEADER_HEIGHT - MIN_TOUCH_SIZE - BOTTOM_PADDING }}>
                {/* Without this view, the empty state would move to the centre of that height. */}
                <View style={styles.tabContent}>
                  {tab === 'shop' && (
                    <LoadableContent isPart screenData={{ ...products, reload }} skeleton={<CardsSkeleton />}>
                      {(rows) => <DiamondProductGrid products={readRows(rows)} />}
                    </LoadableContent>
                  )}
                  {tab === 'tasks' && (
                    <LoadableContent isPart screenData={{ ...tasks, reload }} skeleton={<CardsSkeleton />}>
                      {(rows) => <TaskCards tasks={readRows(rows)} />}
                    </LoadableContent>
                  )}
                  {tab === 'lottery' && (
                    <LoadableContent isPart screenData={{ ...activities, reload }} skeleton={<CardsSkeleton />}>
                      {(rows) => (
                        <LotteryList
                          activities={filterByType(rows, 'lottery')}
                          reload={reload}
                          drawRunner={drawRunner}
                        />
                      )}
                    </LoadableContent>
                  )}
                  {tab === 'mystery' && <EmptyState drawingWidth={180} title="暂无钻石盲盒" />}
                </View>
              </View>
            </>
          )}
        </View>
      </Screen>
      {tab === 'shop' && (
        <Touchable
          accessibilityLabel={ORDERS_TITLE}
          pressEffect="inkPressed"
          style={[styles.orders, isOrdersButtonSmall && styles.small, { bottom: bottom + space.xl }]}
          onPress={() => navigation.navigate('MemberOrderRecords')}
        >
          <Icon name="xbijijilu" size={20} color="onInk" />
          {!isOrdersButtonSmall && (
            <AppText strong color="onInk">
              {ORDERS_TITLE}
            </AppText>
          )}
        </Touchable>
      )}
    </View>
  );
}

/**
 * Accepts undefined, so `RaceCards` still gets a list if the activities failed to load. The page
 * asks for two types, 'level_upgrade_race' and 'lottery'; an activity of another type doesn't
 * appear.
 */
const filterByType = (activities: MemberActivity[] | undefined, type: string) =>
  readRows(activities).filter((activity) => activity.type === type);

/**
 * Sets the button's height, the width of its small form and the bottom padding, so that these stay
 * in step. It must be declared above `BOTTOM_PADDING` and `styles`, which read it while the module
 * loads.
 */
const ORDERS_HEIGHT = 48;
/** Lets the user scroll the last product above the floating button. */
const BOTTOM_PADDING = ORDERS_HEIGHT + 2 * space.xl;

/**
 * `small` has to follow `orders` in the button's style array, so that its `paddingHorizontal` of 0
 * wins and the icon fits into the circle. The button's `bottom` is missing here, because it
 * depends on the safe area of the phone and is added when rendering.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  body: {
    flexGrow: 1,
    gap: space.m,
    padding: space.l,
    paddingTop: space.xl,
    paddingBottom: BOTTOM_PADDING,
  },
  tabContent: { gap: space.m },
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
  // On narrow screens, and after scrolling, the button shrinks to its icon, so that it covers less of the products.
  small: { width: ORDERS_HEIGHT, justifyContent: 'center', paddingHorizontal: 0 },
});
