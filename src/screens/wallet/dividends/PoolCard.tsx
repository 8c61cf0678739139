/*
 * Draws one pool as a card in two parts: a coloured head with the pool's figures, and a light
 * plate with the settlement facts and the user's own share. The data comes in ready through the
 * pool prop, and the only value that changes by itself is the countdown, which reads the clock on
 * its own. Numbers become text here, just before they are shown. The weight is multiplied by 100
 * first, so 0.125 is formatted as 12.5 and gets a percent sign. A pool without a last payout time
 * shows 未首期分红 in its place. Tapping the bottom row hands control back through onOpenOrders.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { Amount } from '../../../components/figures/Amount';
import { HelpButton } from '../../../components/figures/HelpButton';
import { Icon } from '../../../components/icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { CyanCard } from '../../../domains/money/CyanCard';
import {
  DividendRightHelpButton,
  DividendWeightHelpButton,
  ZeroDividendHelpButton,
} from '../../../domains/money/dividendHelp';
import type { DividendPool } from '../../../domains/money/useDividendPools';
import { useNow } from '../../../hooks/useNow';
import { countdownText } from '../../../services/formats/countdownText';
import { formatTwoDecimals, formatYuanWithSeparators } from '../../../services/formats/money';
import { getNextSettlementTime } from '../../../services/wallet/nextSettlementTime';

/** A region's dividend pool: its amount, the next payout, and the user's expected share. */
export const PoolCard = ({ pool, onOpenOrders }: { pool: DividendPool; onOpenOrders: () => void }) => (
  <CyanCard style={styles.card}>
    <View style={styles.head}>
      <AppText kind="heading" color="onAccent" numberOfLines={1}>
        {pool.name}
      </AppText>
      <View style={styles.columns}>
        <Column label="本期订单" value={`${pool.orderCount} 单`} />
        <Column label="GDP" value={formatYuanWithSeparators(pool.turnover)} />
        <Column label="历史累计分红" value={formatYuanWithSeparators(pool.totalPaid)} />
      </View>
      <AppText kind="small" color="onDark" style={styles.digits}>
        第{pool.period}期分红 · 上期 {pool.lastPaidAt || '未首期分红'}
      </AppText>
    </View>
    <View style={styles.plate}>
      <View style={styles.countdown}>
        <AppText kind="small">下次结算倒计时</AppText>
        <HelpButton
          title="分红规则说明"
          text="分红按时间结算：周一至周五每日12:00和18:00各结算一次，周末暂停；每次按当前分红池金额进行分配。"
        />
        <View style={styles.end}>
          <SettlementCountdown />
        </View>
      </View>
      <View style={styles.facts}>
        <View style={styles.line}>
          <AppText color="textSoft">分红权</AppText>
          <Amount value={pool.dividendRight} />
          <DividendRightHelpButton />
        </View>
        <Fact label="当前池" value={formatYuanWithSeparators(pool.amount)} />
        <Fact label="结算规则" value="池有多少分多少" />
        <Fact label="结算时间" value="周一至周五 12:00 / 18:00" />
      </View>
      <View style={styles.expected}>
        <AppText kind="small" color="textSoft">
          当期预计分红
        </AppText>
        <View style={styles.sums}>
          <View style={styles.line}>
            <Amount size="l" color="accentText" value={pool.expectedDividend} />
            <ZeroDividendHelpButton pool={pool} />
          </View>
          <View style={styles.line}>
            <View style={styles.weight}>
              <Icon name="xjinggao" size={14} color="warning" strokeWidth={2} />
              <AppText kind="small" color="warning" style={styles.digits}>
                分红权重 {formatTwoDecimals(pool.weight * 100)}%
              </AppText>
            </View>
            <DividendWeightHelpButton />
          </View>
        </View>
      </View>
      <Touchable accessibilityLabel="查看本期我的分红订单" style={styles.orders} onPress={onOpenOrders}>
        <AppText strong color="accentText">
          查看本期我的分红订单
        </AppText>
        <Icon name="forward" size={18} color="accentText" />
      </Touchable>
    </View>
  </CyanCard>
);

/**
 * Shared by Column and Fact, which show the same pair of texts in different layouts.
 */
interface FactProps {
  /**
   * A fixed caption, written in the card itself and not taken from the pool.
   */
  label: string;
  /**
   * Finished text, with its unit or currency format already applied. The caller formats numbers
   * first: an order count of 12 arrives here as "12 单".
   */
  value: string;
}

/**
 * Stacks the caption above its value. The colours are meant for the coloured head, so on the light
 * plate this needs other ones. Three of these share a row that wraps, which is why no width is set
 * here.
 */
const Column = ({ label, value }: FactProps) => (
  <View>
    <AppText kind="caption" color="onDark">
      {label}
    </AppText>
    <AppText strong color="onAccent" style={styles.digits}>
      {value}
    </AppText>
  </View>
);

/**
 * Puts the label and the value at opposite ends of one row, in colours that suit the light plate.
 * If both don't fit, the value moves to a second row instead of being cut off.
 */
const Fact = ({ label, value }: FactProps) => (
  <View style={styles.fact}>
    <AppText kind="small" color="textSoft">
      {label}
    </AppText>
    <AppText kind="small" style={styles.digits}>
      {value}
    </AppText>
  </View>
);

/** A separate component, so that only the countdown is rendered again each second. */
function SettlementCountdown() {
  // The time is read once per render and used for both the target and the difference, so that the
  // two can't refer to different moments.
  const now = useNow();
  // The target is worked out again from the current time on each render. Once a settlement has
  // passed, the countdown therefore moves on to the following one without any stored state or
  // reset.
  const left = getNextSettlementTime(now) - now;
  // The last stretch shows words instead of digits, so the user doesn't see a countdown standing
  // at zero. With 999 left the text is 即将结算, and with exactly 1000 left it is still a countdown.
  return <NumberText color="accentText">{left < 1000 ? '即将结算' : countdownText(left, 'always')}</NumberText>;
}

/**
 * Two negative margins depend on the plate's own spacing. The facts move up by space.s to take
 * back part of the plate's gap, and the orders row moves down by space.s to cancel the plate's
 * bottom padding, so it ends at the plate's edge. Change the plate's gap or padding together with
 * them. The digits style gives all numerals the same width, so that figures line up and don't
 * shift as they change.
 */
const styles = StyleSheet.create({
  card: { gap: space.m, paddingTop: space.l, paddingHorizontal: space.m, paddingBottom: space.m },
  head: { gap: space.xs, paddingHorizontal: space.s },
  // Long amounts wrap to the next line.
  columns: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.m },
  fact: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.m },
  digits: { fontVariant: ['tabular-nums'] },
  plate: { gap: space.m, padding: space.s, borderRadius: radius.m, backgroundColor: colors.card },
  countdown: {
    minHeight: 48,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    paddingHorizontal: space.m,
    borderRadius: radius.s,
    backgroundColor: colors.accentSoft,
  },
  // On narrow screens, the countdown wraps to the next line.
  end: { marginLeft: 'auto', marginVertical: space.s },
  facts: { gap: space.xxs, marginTop: -space.s, paddingHorizontal: space.s },
  line: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: space.s },
  expected: {
    gap: space.xxs,
    marginHorizontal: space.s,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  sums: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', justifyContent: 'space-between' },
  weight: {
    height: 28,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    borderRadius: radius.full,
    backgroundColor: colors.warningSoft,
  },
  orders: {
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    marginHorizontal: space.s,
    marginBottom: -space.s,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
