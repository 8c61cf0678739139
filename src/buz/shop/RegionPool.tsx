/*
 * Draws a shop's dividend pool from a ScreenData value that the caller has already loaded.
 * RegionPool chooses between a skeleton, nothing, an empty card and PoolCard. PoolCard works out
 * the fill level once and hands the same result to the pill, the progress bar and the tag, so that
 * they agree. The small components below it only lay out labels and figures, while
 * GuaranteeCountdown follows the clock on its own.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { HelpButton } from '../../components/figures/HelpButton';
import { ProgressBar } from '../../components/figures/ProgressBar';
import { EmptyCard } from '../../components/page/PageState';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, radius, space } from '../../components/tokens';
import { CyanCard } from '../../domains/money/CyanCard';
import { DividendRightTip, NothingExpectedTip, WeightTip } from '../../domains/money/poolTips';
import type { Pool } from '../../domains/money/usePools';
import { useNow } from '../../hooks/useNow';
import type { ScreenData } from '../../hooks/useScreenData';
import { countdownText } from '../../services/formats/countdownText';
import { formatYuan, groupedYuan, twoDecimals } from '../../services/formats/money';
import { filledPercent, hasReached } from './poolLevel';

/** The dividend pool of the shop's region. What failed is told above it, for the whole page. */
export function RegionPool({ of: { data, failure } }: { of: ScreenData<Pool[]> }) {
  // Without data, a failure makes this `false`, which React draws as nothing. A failure that comes
  // while data is still set passes this line, so the figures already known stay visible.
  if (!data) return !failure && <BlocksSkeleton label="分红池数据加载中..." heights={[420]} />;
  // Only the first pool is shown. An empty list leaves `pool` undefined, which leads to the empty
  // card.
  const [pool] = data;
  return pool ? <PoolCard pool={pool} /> : <EmptyCard icon="chart" title="暂无本店铺地区分红池数据" />;
}

/** How full the pool is, when it pays, and what of it comes to the shop. */
function PoolCard({ pool }: { pool: Pool }) {
  // One flag switches three things below: the colour of the percentage, the colour of the bar and
  // whether the tag appears.
  const reached = hasReached(pool);
  const percent = filledPercent(pool);
  // Optional parts drop out by themselves: without `lastPaidAt` the line ends after the period,
  // and without `guaranteedAt` the whole countdown block is missing. The date is passed on as
  // milliseconds because the countdown subtracts the current time from it. `weight` is a fraction,
  // so it is multiplied by 100 before the percent sign is added: 0.25 is shown as 25 percent, with
  // the decimals that `twoDecimals` gives it.
  return (
    <CyanCard style={styles.card}>
      <View style={styles.head}>
        <View style={styles.ends}>
          <AppText kind="heading" color="onAccent" numberOfLines={1} style={styles.words}>
            {pool.name || '本店地区'}
          </AppText>
          <View style={styles.percent}>
            <Amount unit="%" color={reached ? 'success' : 'accentText'} value={percent} />
          </View>
        </View>
        <AppText kind="small" color="onDark" style={styles.digits}>
          第{pool.period}期分红{pool.lastPaidAt && ` · 上期 ${pool.lastPaidAt}`}
        </AppText>
        {pool.guaranteedAt && (
          <View style={styles.guarantee}>
            <View style={styles.line}>
              <AppText kind="small" color="onDark">
                保底分红倒计时
              </AppText>
              <HelpButton
                color="onDark"
                title="保底分红说明"
                text="30天未达到15%的增长，则自动触发分红，分红金额为分红池的总金额。"
              />
            </View>
            <GuaranteeCountdown end={pool.guaranteedAt.getTime()} />
          </View>
        )}
      </View>
      <View style={styles.plate}>
        <Fact label="地区订单总数" value={`${pool.regionOrders} 单`} />
        <Fact label="地区GDP订单金额" value={groupedYuan(pool.turnover)} />
        <Fact label="历史累计分红" value={groupedYuan(pool.paidSoFar)} />
        <View style={styles.line}>
          <AppText kind="small" color="textSoft" style={styles.digits}>
            出售 <Strong>{pool.orders}</Strong> 单 · 分红权 <Strong>{formatYuan(pool.dividendRight)}</Strong>
          </AppText>
          <DividendRightTip />
        </View>
        <View style={styles.levels}>
          <Level label="当前池" yuan={pool.amount} />
          <AppText color="textFaint">/</AppText>
          <Level label="触发线" yuan={pool.threshold} />
          <AppText color="textFaint">/</AppText>
          <Level label="上期分红基数" yuan={pool.lastAmount} />
        </View>
        <ProgressBar label="分红池" percent={percent} color={reached ? 'success' : 'accent'} />
        {reached && <Tag tone="success" label="已达成 · 可分红" />}
        <View style={styles.expected}>
          <View>
            <AppText kind="small" color="textSoft">
              当期预计分红
            </AppText>
            <View style={styles.line}>
              <Amount size="m" value={pool.expected} />
              <NothingExpectedTip pool={pool} />
            </View>
          </View>
          <View style={styles.weight}>
            <AppText kind="small" style={styles.digits}>
              分红权重 <Strong>{twoDecimals(pool.weight * 100)}%</Strong>
            </AppText>
            <WeightTip />
          </View>
        </View>
      </View>
    </CyanCard>
  );
}

/**
 * Meant to stand inside another AppText, where React Native sets nested text inline. The sentence
 * therefore still wraps as one text around the emphasised figures.
 */
const Strong = ({ children }: { children: React.ReactNode }) => (
  <AppText kind="small" strong>
    {children}
  </AppText>
);

/**
 * Takes finished text, because its callers differ in format: an order count gets the unit 单,
 * amounts go through `groupedYuan`.
 */
const Fact = ({ label, value }: { label: string; value: string }) => (
  <View style={styles.ends}>
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
    <AppText kind="small" strong style={styles.digits}>
      {value}
    </AppText>
  </View>
);

/**
 * Unlike Fact, this takes the bare number and formats it itself, since each of its uses is an
 * amount in yuan.
 */
const Level = ({ label, yuan }: { label: string; yuan: number }) => (
  <View>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <NumberText size="xs">{groupedYuan(yuan)}</NumberText>
  </View>
);

/** Alone, so that a second that has passed draws nothing else. */
function GuaranteeCountdown({ end }: { end: number }) {
  // Milliseconds until the guaranteed payment. The value turns negative once `end` has passed.
  const left = end - useNow();
  // The text is cut at 天 so that this character can be drawn in the ordinary font between the two
  // runs of digits. The split depends on the wording of `countdownText`: if the day sign changes
  // there, it must change here too.
  const [days, time] = countdownText(left, 'always').split('天');
  // The last second and all time after `end` show the notice instead of digits: 999 ms left gives
  // 即将触发, 1000 ms still gives a countdown.
  return (
    <NumberText size="m" color="onAccent">
      {left < 1000 ? (
        '即将触发'
      ) : (
        <>
          {days}
          <AppText strong color="onAccent">
            天
          </AppText>
          {time}
        </>
      )}
    </NumberText>
  );
}

/**
 * `words` may shrink, so a long pool name is cut to one line instead of pushing the percentage out
 * of the row. `digits` gives all numerals the same width, which keeps figures from shifting when
 * they change. `levels` and `expected` wrap, so large amounts move to a new row on narrow screens.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, paddingHorizontal: space.s, paddingBottom: space.s },
  head: { gap: space.xxs, paddingHorizontal: space.m },
  words: { flexShrink: 1 },
  digits: { fontVariant: ['tabular-nums'] },
  ends: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: space.m },
  percent: {
    height: 36,
    justifyContent: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.card,
  },
  guarantee: { marginTop: -space.xs },
  line: { flexDirection: 'row', alignItems: 'center' },
  plate: { gap: space.s, padding: space.m, borderRadius: radius.m, backgroundColor: colors.card },
  levels: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: space.s,
  },
  expected: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.s,
  },
  weight: {
    height: 36,
    flexDirection: 'row',
    alignItems: 'center',
    paddingLeft: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.background,
  },
});
