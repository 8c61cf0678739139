/*
 * Draws one order of the dividend list: shop, status, remaining and total amounts, progress, and
 * its standing in the current pool period. A frozen order takes precedence over its status, and
 * that choice decides the tag, the colours and whether the block with the reason appears. Values
 * are read tolerantly, so that incomplete rows still render. The text on the pool period is
 * exported for use elsewhere.
 */
import { StyleSheet, View } from 'react-native';

import type { DividendRightDetail } from '../../api/account/dividends';
import { readFlag, readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { Touchable } from '../../components/base/Touchable';
import { Tag } from '../../components/controls/Badge';
import { Amount } from '../../components/figures/Amount';
import { ProgressBar } from '../../components/figures/ProgressBar';
import { Icon } from '../../components/icons/Icon';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { formatTimeOfDay, twoDigits } from '../../services/formats/clock';
import { parseToDate } from '../../services/formats/displayDate';

/**
 * The tone colours both the tag and the progress bar. Completed orders have none, and their bar is
 * set to `off` instead.
 */
const STATUS_TAGS = {
  active: { label: '分红中', tone: 'success' },
  completed: { label: '已分完', tone: undefined },
  frozen: { label: '已冻结', tone: 'danger' },
} as const;

/**
 * Checks own keys only. With `in`, a status such as "toString" would count as known, and the row
 * would then read a label from an inherited function.
 */
const isKnownStatus = (status: unknown): status is keyof typeof STATUS_TAGS =>
  typeof status === 'string' && Object.hasOwn(STATUS_TAGS, status);

interface Props {
  right: DividendRightDetail;
  onPress: () => void;
}

/** Shows the dividends that an order still pays, its progress, and whether it is paid in the current period. */
export function DividendRightRow({ right, onPress }: Props) {
  // Being frozen is a flag of its own, apart from the status. An order that is both completed and
  // frozen gets the tag "已冻结" and isn't greyed out.
  const frozen = readFlag(right.is_frozen);
  // A missing or unknown status is shown as active, so there is a tag for every row.
  const { label, tone } = STATUS_TAGS[frozen ? 'frozen' : isKnownStatus(right.status) ? right.status : 'active'];
  const shop = readText(right.shop_name) || '未知店铺';
  /** Orders that have paid all their dividends are shown in grey. */
  const isPaidOut = !frozen && right.status === 'completed';
  // Used for the bar and for the text below it, so both show 0 if the progress is missing.
  const percent = readNumber(right.progress_percent) ?? 0;
  // Only emphasises the text on the pool period. The wording itself comes from
  // `poolPeriodSettlementLabel`, which reads the same flag.
  const eligible = readFlag(right.eligible_this_pool_period);
  // The order number is cut to its last eight characters, so "2024123456789" appears as
  // "23456789". Shorter numbers are shown in full.
  return (
    <Touchable pressEffect="shrink" onPress={onPress}>
      <Card style={styles.card}>
        <View style={styles.head}>
          <Icon name="xdianpu" size={20} color={isPaidOut ? 'textFaint' : 'text'} />
          <AppText kind="title" color={isPaidOut ? 'textSoft' : 'text'} numberOfLines={2} style={styles.fill}>
            {shop}
          </AppText>
          <View>
            <Tag label={label} tone={tone} />
          </View>
        </View>
        <View style={styles.sums}>
          <View>
            <AppText kind="caption" color="textSoft">
              剩余分红权
            </AppText>
            <Amount
              size={isPaidOut ? 's' : 'm'}
              color={isPaidOut ? 'textSoft' : 'text'}
              value={right.unpaid_amount ?? 0}
            />
          </View>
          <View style={styles.end}>
            <AppText kind="caption" color="textSoft">
              订单金额
            </AppText>
            <Amount size="xs" value={right.order_amount ?? 0} />
          </View>
        </View>
        <ProgressBar hairline label="分红进度" percent={percent} color={isPaidOut ? 'off' : tone} />
        <AppText kind="caption" color="textSoft" style={styles.progress}>
          {readText(right.paid_periods)}/{readText(right.total_periods)}期 ({percent}%)
        </AppText>
        <View style={styles.foot}>
          <AppText kind="small" color="textFaint" style={styles.digits}>
            订单号: {readText(right.order_no).slice(-8)}
          </AppText>
          <AppText
            kind="small"
            strong={eligible}
            color={eligible ? 'success' : 'textSoft'}
            numberOfLines={2}
            style={styles.pool}
          >
            {poolPeriodSettlementLabel(right)}
          </AppText>
        </View>
        {frozen && (
          <View style={styles.frozen}>
            <AppText kind="small" color="danger" style={styles.digits}>
              冻结时间：{formatShortTime(right.frozen_at)}
            </AppText>
            <AppText kind="small" color="danger">
              冻结原因：{readText(right.frozen_reason) || '—'}
            </AppText>
          </View>
        )}
      </Card>
    </Touchable>
  );
}

/** Returns a text that says whether the region's dividend pool pays for this order in the current period. */
export function poolPeriodSettlementLabel(right: DividendRightDetail): string {
  // Periods count from 1. A missing number becomes 0 and, like a negative one, means that the
  // order isn't linked to a pool, whatever the eligibility flag says.
  const period = readNumber(right.pool_current_period_no) ?? 0;
  if (period <= 0) return '未关联地区分红池';
  // For period 7 the result is "本期将分红（池第7期）" if the order is eligible, and "非本期分红订单（池第7期）" if not.
  return readFlag(right.eligible_this_pool_period)
    ? `本期将分红（池第${period}期）`
    : `非本期分红订单（池第${period}期）`;
}

/** Returns a text such as "12-19 09:12". */
function formatShortTime(value: unknown): string {
  // A value that can't be parsed as a date is shown as it came, and an empty one as a dash, so
  // that the line is never left blank.
  const date = parseToDate(value);
  if (!date) return readText(value) || '—';
  // Months start at 0 in JavaScript: December is 11 and needs the added 1 to become "12", and
  // March becomes "03". The parts are in the time zone of the device.
  return `${twoDigits(date.getMonth() + 1)}-${twoDigits(date.getDate())} ${formatTimeOfDay(date)}`;
}

/**
 * The card has no padding at the bottom, because the foot brings its own height and the frozen
 * block its own margin.
 */
const styles = StyleSheet.create({
  card: { paddingTop: space.m, paddingBottom: 0 },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s },
  fill: { flex: 1 },
  sums: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    marginTop: space.s,
    marginBottom: space.m,
  },
  end: { alignItems: 'flex-end' },
  progress: { marginTop: space.xs, textAlign: 'right', fontVariant: ['tabular-nums'] },
  foot: {
    minHeight: 44,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    columnGap: space.m,
    marginTop: space.s,
    paddingVertical: space.s,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
  digits: { fontVariant: ['tabular-nums'] },
  // If there is too little space beside the order number, this text moves to its own line.
  pool: { ...FILL_ROW, textAlign: 'right' },
  frozen: {
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    marginBottom: space.l,
    borderRadius: radius.m,
    backgroundColor: colors.dangerSoft,
  },
});
