import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Icon } from '../../../components/icons/Icon';
import { Loaded } from '../../../components/page/Loaded';
import { Empty } from '../../../components/page/PageState';
import { PaleCards } from '../../../components/page/Pale';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { colors, space } from '../../../components/tokens';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { PoolCard } from './PoolCard';
import { usePools } from './usePools';

/** The dividend pools of the regions in which the consumer has shopped. */
export function ConsumptionTrajectory() {
  const navigation = useAppNavigation();
  const pools = usePools();
  return (
    <Screen
      header={
        <>
          <ScreenHeader title="消费轨迹 · 分红进度" />
          <View style={styles.warning}>
            <Icon name="xjinggao" size={20} color="warning" />
            <AppText kind="small" color="warning" style={styles.fill}>
              分红池分配由AI自动监管并自动跟踪消费订单走向，如发现风险项，如刷单、异常消费等等，均可能自动冻结您的分红权，请遵守相关的消费规则，以免造成损失。
            </AppText>
          </View>
        </>
      }
    >
      <Loaded of={pools} pale={<PaleCards />}>
        {(list) =>
          list.length === 0 ? (
            <Empty title="暂无有效分红池数据" />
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
                  onOpenOrders={() => navigation.navigate('DividendRight', pool.id ? { regionId: pool.id } : undefined)}
                />
              ))}
            </>
          )
        }
      </Loaded>
    </Screen>
  );
}

const styles = StyleSheet.create({
  warning: {
    flexDirection: 'row',
    alignItems: 'flex-start',
    gap: space.m,
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    backgroundColor: colors.warningSoft,
  },
  fill: { flex: 1 },
  head: { gap: space.xxs },
  title: { flexDirection: 'row', alignItems: 'center', gap: space.s },
});
