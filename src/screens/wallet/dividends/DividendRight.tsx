import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DividendRightDetail } from '../../../api/account/dividends';
import { apiService } from '../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Chip, ChipRow } from '../../../components/controls/Chip';
import { IconButton } from '../../../components/controls/IconButton';
import { PeriodSheet } from '../../../components/layers/PeriodSheet';
import { PeriodChips } from '../../../components/lists/PeriodChips';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { space } from '../../../components/tokens';
import { DividendRightDetailList, keyOfRight } from '../../../domains/money/DividendRightDetailList';
import { useLatest } from '../../../hooks/useLatest';
import { usePagedList } from '../../../hooks/usePagedList';
import { usePeriod } from '../../../hooks/usePeriod';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';

const STATUSES = [
  { key: 'all', label: '全部' },
  { key: 'active', label: '分红中' },
  { key: 'completed', label: '已分完' },
];

const PERIODS = ['all', '1month', '3months', '6months'] as const;
const ALL = 'all';
const PAGE_SIZE = 20;
const TYPING_PAUSE_MS = 300;

/** The consumer's orders that pay dividends, all of them or those of one region's pool. */
export function DividendRight() {
  const navigation = useAppNavigation();
  const openedFor = readText(useParams('DividendRight').regionId);
  const [region, setRegion] = useState(openedFor || ALL);
  const [status, setStatus] = useState(ALL);
  const period = usePeriod(PERIODS);
  const [keyword, setKeyword] = useState('');
  const [choosing, setChoosing] = useState(false);
  const regions = useScreenData(apiService.getDividendRightRegionPools);
  // One without an id can't be asked for.
  const pools = readRows(regions.data?.list).filter(({ id }) => readText(id) !== '');

  const { latest: settled = '' } = useLatest(keyword.trim(), async () => keyword.trim(), TYPING_PAUSE_MS);
  const rights = usePagedList(
    (page) => {
      const { first: startDate, last: endDate } = period.days();
      return apiService.getDividendRightDetail({
        page,
        pageSize: PAGE_SIZE,
        status,
        keyword: settled || undefined,
        startDate,
        endDate,
        regionId: region === ALL ? undefined : region,
      });
    },
    { key: JSON.stringify([status, settled, period.key, region]), pageSize: PAGE_SIZE, keyOf: keyOfRight },
  );

  const poolName = readText(pools.find(({ id }) => readText(id) === region)?.name) || '我的';
  const openSchedule = (right: DividendRightDetail) => {
    const orderId = readText(right.order_id);
    if (!orderId) return;
    navigation.navigate('OrderDividendSchedule', {
      orderId,
      orderNumber: readText(right.order_no),
      shopName: readText(right.shop_name),
      amount: readNumber(right.order_amount) ?? 0,
      dividendRightTotal: readNumber(right.dividend_total) ?? 0,
      dividendPaidPeriods: readNumber(right.paid_periods) ?? 0,
      fromRole: 'consumer',
    });
  };

  return (
    <Screen scroll={false} header={<ScreenHeader title={openedFor ? `${poolName}地区分红池订单` : '分红权明细'} />}>
      <View style={styles.filters}>
        <View style={styles.periods}>
          <PeriodChips of={period} />
        </View>
        <IconButton name="filter" size={22} label="筛选" onPress={() => setChoosing(true)} />
      </View>
      <DividendRightDetailList
        list={rights}
        keyword={keyword}
        onKeywordChange={setKeyword}
        onItemPress={openSchedule}
      />
      <PeriodSheet of={period} visible={choosing} title="筛选条件" onClose={() => setChoosing(false)}>
        <AppText strong>状态筛选</AppText>
        <ChipRow>
          {STATUSES.map(({ key, label }) => (
            <Chip key={key} label={label} selected={key === status} onPress={() => setStatus(key)} />
          ))}
        </ChipRow>
        <AppText strong>地区筛选</AppText>
        <ChipRow>
          <Chip label="全部地区" selected={region === ALL} onPress={() => setRegion(ALL)} />
          {pools.map(({ id, name }) => (
            <Chip
              key={readText(id)}
              label={name}
              selected={readText(id) === region}
              onPress={() => setRegion(readText(id))}
            />
          ))}
        </ChipRow>
      </PeriodSheet>
    </Screen>
  );
}

const styles = StyleSheet.create({
  filters: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingLeft: space.l,
    paddingRight: space.xs,
    paddingBottom: space.s,
  },
  // The chips end where the button begins.
  periods: { flex: 1, overflow: 'hidden', paddingVertical: space.s },
});
