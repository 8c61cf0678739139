/*
 * Shows the active total, the number of active orders and three counts of dividend rights on one
 * pressable card. The role selects the wording, and also which field supplies the third count. All
 * values are derived from the summary first and then used twice: for the visible card and for a
 * single spoken label. Without any rights, a short text replaces the figures.
 */
import { Fragment } from 'react';
import { StyleSheet, View } from 'react-native';

import type { DividendRightSummary } from '../../api/account/dividends';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { Amount } from '../../components/figures/Amount';
import { Icon } from '../../components/icons/Icon';
import { BlocksSkeleton } from '../../components/page/Skeleton';
import { colors, FILL_ROW, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { formatYuan } from '../../services/formats/money';
import { CyanCard } from './CyanCard';

/**
 * Texts for both roles. Consumers have dividend rights for what they have paid, and shops for what customers have paid
 * them.
 */
const ROLE_TEXTS = {
  consumer: {
    title: '分红权',
    active: '个在分红',
    way: '查看详情',
    ended: '已过期',
    none: '暂无分红权，去消费获取分红',
  },
  merchant: {
    title: '我的分红权',
    active: '个订单',
    way: undefined,
    ended: '已冻结',
    none: '暂无分红权，线下订单完成后获得',
  },
} as const;

interface Props {
  /**
   * Null shows the same text as a summary with no orders.
   */
  summary: DividendRightSummary | null;
  /**
   * Defaults to the consumer. A shop's card also gets a wallet icon and a smaller amount.
   */
  role?: keyof typeof ROLE_TEXTS;
  onPress: () => void;
}

/** As high as the card usually is, so that the layout hardly shifts. */
export const DividendRightCardSkeleton = ({ role = 'consumer' }: Pick<Props, 'role'>) => (
  <BlocksSkeleton heights={[role === 'merchant' ? 235 : 255]} />
);

/** Sums up all dividend rights of a consumer or a shop. A press opens the list of them. */
export function DividendRightCard({ summary, role = 'consumer', onPress }: Props) {
  const texts = ROLE_TEXTS[role];
  // On very narrow screens the lines between the counts are dropped. The row can wrap, and each
  // line is an item of its own there, so it could end up at the edge of a row.
  const { isVeryNarrow } = useScreenSize();
  const isMerchant = role === 'merchant';
  // Falls back to 0, so that the comparisons and the amount below have a number even without a
  // summary.
  const readCount = (field: keyof DividendRightSummary) => readNumber(summary?.[field]) ?? 0;
  const active = readCount('active_orders');
  const expiringSoon = readCount('expiring_soon_count');
  // Only a missing summary or a total that reads as exactly 0 gives the empty text. If the total
  // can't be read, the figures are still shown, so that an incomplete reply doesn't tell users
  // that they have no rights.
  const hasAny = summary !== null && readNumber(summary.total_orders) !== 0;
  // With 3 active orders this is "3个在分红" for consumers and "3个订单" for shops. Without any rights,
  // consumers see "查看详情", and shops have no pill because their text is undefined.
  const pill = hasAny ? `${active}${texts.active}` : texts.way;
  // Shops see frozen orders, or expired ones if the frozen count is missing, or else 0. A frozen
  // count of 0 is kept, because `??` skips only null and undefined. For consumers a missing count
  // stays undefined and becomes a dash.
  const ended = isMerchant ? (summary?.frozen_orders ?? summary?.expired_orders ?? 0) : summary?.expired_orders;
  // Used for both the visible columns and the spoken label, so the two can't differ. The labels
  // also serve as keys and must be unique.
  const counts = [
    { label: '总订单', value: summary?.total_orders },
    { label: '已分完', value: summary?.completed_orders },
    { label: texts.ended, value: ended },
  ];
  // The label describes the whole card, so each figure has to be repeated here. If nothing expires
  // soon, that entry is `false`, and a pill can be undefined; both are filtered out before the
  // texts are joined. Whoever adds a figure to the card should add it here too.
  const spokenTexts = hasAny
    ? [
        `有效分红权总额 ${formatYuan(readCount('total_active_amount'))}`,
        pill,
        expiringSoon > 0 && `${expiringSoon}个即将过期`,
        ...counts.map(({ label, value }) => `${label} ${readText(value) || '—'}`),
      ]
    : [texts.none];
  return (
    <Touchable
      accessibilityLabel={[texts.title, ...spokenTexts].filter(Boolean).join('，')}
      pressEffect="shrink"
      onPress={onPress}
    >
      <CyanCard style={styles.card}>
        <View style={styles.head}>
          {isMerchant && <Icon name="xqianbao" size={22} color="onAccent" />}
          <AppText kind="title" color="onAccent" style={styles.fill}>
            {texts.title}
          </AppText>
          {pill && (
            <View style={styles.pill}>
              <AppText kind="small" color="onAccent">
                {pill}
              </AppText>
            </View>
          )}
          <Icon name="xyoujiantou" size={20} color="onAccent" />
        </View>
        {hasAny ? (
          <>
            <View>
              <AppText kind="small" color="onDark">
                有效分红权总额
              </AppText>
              <View style={styles.total}>
                <Amount size={isMerchant ? 'm' : 'l'} color="onAccent" value={readCount('total_active_amount')} />
                {expiringSoon > 0 && (
                  <View style={styles.warning}>
                    <AppText kind="small" color="danger">
                      {expiringSoon}个即将过期
                    </AppText>
                  </View>
                )}
              </View>
            </View>
            <View style={styles.counts}>
              {counts.map((each, index) => (
                <Fragment key={each.label}>
                  {index > 0 && !isVeryNarrow && <View style={styles.line} />}
                  <Count {...each} />
                </Fragment>
              ))}
            </View>
            {active > 0 && (
              <AppText kind="small" color="onDark" center style={styles.foot}>
                还有{active}个订单正在分红中
              </AppText>
            )}
          </>
        ) : (
          <AppText color="onDark" center style={styles.none}>
            {texts.none}
          </AppText>
        )}
      </CyanCard>
    </Touchable>
  );
}

/**
 * One column of the counts. A value without text becomes a dash, as in the spoken label.
 */
const Count = ({ label, value }: { label: string; value: number | undefined }) => (
  <View style={styles.count}>
    <AppText kind="caption" color="onDark">
      {label}
    </AppText>
    <NumberText size="s" color="onAccent">
      {readText(value) || '—'}
    </NumberText>
  </View>
);

/**
 * The head, the total and the counts may wrap, so with little space or large text their parts move
 * to a new line instead of being cut off.
 */
const styles = StyleSheet.create({
  card: { gap: space.m },
  fill: { ...FILL_ROW, flexBasis: 88 },
  head: {
    minHeight: 32,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignContent: 'center',
    alignItems: 'center',
    gap: space.s,
  },
  pill: {
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.onCyanOverlay,
  },
  total: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: space.xs,
  },
  warning: {
    paddingVertical: space.xxs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.dangerSoft,
  },
  counts: { flexDirection: 'row', flexWrap: 'wrap', columnGap: space.l, rowGap: space.s },
  count: { ...FILL_ROW, flexBasis: 48, gap: space.xxs },
  line: { width: 1, marginVertical: space.xs, backgroundColor: colors.onCyanFaint },
  foot: { paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.onCyanFaint },
  none: { paddingVertical: space.xl },
});
