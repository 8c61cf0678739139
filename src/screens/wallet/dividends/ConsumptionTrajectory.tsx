/*
 * Lists the consumer's dividend pools as cards, under a header that also carries the warning about
 * frozen dividends. `LoadableContent` handles the states of loading and calls its child function
 * with the list once there is one. From a card, the user goes on to the dividend orders, narrowed
 * to that region if the pool has an id.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { LoadableContent } from '../../../components/page/LoadableContent';
import { EmptyState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { CardsSkeleton } from '../../../components/page/Skeleton';
import { space } from '../../../components/tokens';
import { DividendFreezeWarning } from '../../../domains/money/DividendFreezeWarning';
import { useDividendPools } from '../../../domains/money/useDividendPools';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { PoolCard } from './PoolCard';

/** The dividend pools of the regions where the user has shopped. */
export function ConsumptionTrajectory() {
  const navigation = useAppNavigation();
  // The role picks the consumer's pools.
  const pools = useDividendPools('consumer');
  // The warning is part of the header, outside `LoadableContent`, so it doesn't depend on whether
  // the pools load. An empty list is a valid answer and gets its own message instead of a heading
  // without cards. The key joins id and name, because pools may lack an id and would then collide.
  // For the same reason `onOpenOrders` passes no parameters without an id, and `DividendRight`
  // then starts with all regions.
  return (
    <Screen
      header={
        <>
          <ScreenHeader title="消费轨迹 · 分红进度" />
          <DividendFreezeWarning style={styles.warning} />
        </>
      }
    >
      <LoadableContent screenData={pools} skeleton={<CardsSkeleton />}>
        {(list) =>
          list.length === 0 ? (
            <EmptyState title="暂无有效分红池数据" />
          ) : (
            <>
              <View style={styles.head}>
                <View style={styles.title}>
                  <Icon name="xshouhuodizhi" size={20} />
                  <AppText kind="title" accessibilityRole="header">
                    购物地区 · 当前分红池
                  </AppText>
                </View>
                <AppText kind="small" color="textSoft">
                  工作日按固定时间结算分红（12:00 / 18:00），周末暂停
                </AppText>
              </View>
              {list.map((pool) => (
                <PoolCard
                  key={`${pool.id} ${pool.name}`}
                  pool={pool}
                  onOpenOrders={() =>
                    navigation.navigate(
                      'DividendRight',
                      pool.id ? { regionId: pool.id, regionName: pool.name } : undefined,
                    )
                  }
                />
              ))}
            </>
          )
        }
      </LoadableContent>
    </Screen>
  );
}

/**
 * `head` keeps the heading and the note on payout times closer together than separate children of
 * the page.
 */
const styles = StyleSheet.create({
  // The warning fills the whole width, so it has no round corners.
  warning: { borderRadius: 0 },
  head: { gap: space.xxs },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
