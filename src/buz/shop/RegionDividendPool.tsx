/*
 * Shows the state of one dividend pool: its fill level, the countdown to the guaranteed payout,
 * the regional totals and the payout the shop can expect. The outer component chooses between
 * skeleton, nothing, empty card and pool card, so the pool card can rely on having a pool. Whether
 * the threshold has been reached and how full the pool is are worked out once per render and then
 * used in several places, so that the badge, the bar and the tag agree. Small helper components
 * below keep labels and figures in one style.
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
import {
  DividendRightHelpButton,
  DividendWeightHelpButton,
  ZeroDividendHelpButton,
} from '../../domains/money/dividendHelp';
import type { DividendPool } from '../../domains/money/useDividendPools';
import { useNow } from '../../hooks/useNow';
import type { ScreenData } from '../../hooks/useScreenData';
import { countdownText } from '../../services/formats/countdownText';
import { formatTwoDecimals, formatYuan, formatYuanWithSeparators } from '../../services/formats/money';
import { getFillPercent, hasReachedThreshold } from './poolLevel';

/**
 * Shows the dividend pool of the shop's region. Draws nothing after an error, since the page shows one message for all
 * its parts.
 */
export function RegionDividendPool({ pools: { data, failure } }: { pools: ScreenData<DividendPool[]> }) {
  // Data is tested before failure, so a pool that is already there stays visible if a later load
  // fails. An empty list counts as data and leads to the empty card, not to the skeleton.
  if (!data) return !failure && <BlocksSkeleton label="分红池数据加载中..." heights={[420]} />;
  // Only the first pool is shown, and an empty list makes this undefined.
  const [pool] = data;
  return pool ? <PoolCard pool={pool} /> : <EmptyCard icon="chart" title="暂无本店铺地区分红池数据" />;
}

/** Shows how full the pool is, when it pays out, and how much the shop may get. */
function PoolCard({ pool }: { pool: DividendPool }) {
  // Turns the percentage and the bar to the success color and adds the tag that says the pool can
  // pay out.
  const reached = hasReachedThreshold(pool);
  // Already a percentage, unlike pool.weight, which is a fraction and is multiplied by 100 further
  // down: a weight of 0.25 becomes 25 there.
  const percent = getFillPercent(pool);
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
        <Fact label="地区订单总数" value={`${pool.regionOrderCount} 单`} />
        <Fact label="地区GDP订单金额" value={formatYuanWithSeparators(pool.turnover)} />
        <Fact label="历史累计分红" value={formatYuanWithSeparators(pool.totalPaid)} />
        <View style={styles.line}>
          <AppText kind="small" color="textSoft" style={styles.digits}>
            出售 <StrongText>{pool.orderCount}</StrongText> 单 · 分红权{' '}
            <StrongText>{formatYuan(pool.dividendRight)}</StrongText>
          </AppText>
          <DividendRightHelpButton />
        </View>
        <View style={styles.levels}>
          <PoolAmount label="当前池" yuan={pool.amount} />
          <AppText color="textFaint">/</AppText>
          <PoolAmount label="触发线" yuan={pool.threshold} />
          <AppText color="textFaint">/</AppText>
          <PoolAmount label="上期分红基数" yuan={pool.previousAmount} />
        </View>
        <ProgressBar label="分红池" percent={percent} color={reached ? 'success' : 'accent'} />
        {reached && <Tag tone="success" label="已达成 · 可分红" />}
        <View style={styles.expected}>
          <View>
            <AppText kind="small" color="textSoft">
              当期预计分红
            </AppText>
            <View style={styles.line}>
              <Amount size="m" value={pool.expectedDividend} />
              <ZeroDividendHelpButton pool={pool} />
            </View>
          </View>
          <View style={styles.weight}>
            <AppText kind="small" style={styles.digits}>
              分红权重 <StrongText>{formatTwoDecimals(pool.weight * 100)}%</StrongText>
            </AppText>
            <DividendWeightHelpButton />
          </View>
        </View>
      </View>
    </CyanCard>
  );
}

/**
 * Stands inside sentences of other AppText elements, where React Native lays out nested text
 * inline. It has the same small kind as the text around it, so only the weight differs.
 */
const StrongText = ({ children }: { children: React.ReactNode }) => (
  <AppText kind="small" strong>
    {children}
  </AppText>
);

/**
 * Takes text that is already formatted, because the rows mix order counts with amounts in yuan.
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
 * Unlike Fact, takes the plain number and formats it itself, since all three levels are amounts in
 * yuan.
 */
const PoolAmount = ({ label, yuan }: { label: string; yuan: number }) => (
  <View>
    <AppText kind="caption" color="textSoft">
      {label}
    </AppText>
    <NumberText size="xs">{formatYuanWithSeparators(yuan)}</NumberText>
  </View>
);

/** A component of its own, so that only the countdown renders again every second. */
function GuaranteeCountdown({ end }: { end: number }) {
  // Milliseconds until the guaranteed payout. Goes below 0 once that time has passed, which the
  // test for less than 1000 covers too: with 600 left, or with -5000, the text says that the
  // payout is about to happen, while exactly 1000 still shows the countdown.
  const left = end - useNow();
  // Splits the countdown at the character for days, so that this character can be drawn in a
  // smaller text style between the two parts: "2天03:04:05" would give "2" and "03:04:05". This
  // relies on the character being in the text. Without it, the whole text would end up in days,
  // and time would be undefined.
  const [days, time] = countdownText(left, 'always').split('天');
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
 * The head and the plate both add space.m inside the card's space.s, so their contents line up at
 * the sides although only the plate has a background. A long region name can shrink and is cut to
 * one line, which leaves room for the percentage beside it. The levels and the expected payout
 * wrap on narrow screens. The digits style gives all digits the same width, so figures don't shift
 * when they change.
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
