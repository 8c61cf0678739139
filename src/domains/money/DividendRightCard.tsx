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

/** Consumers have rights in what they paid, shops in what was paid to them. */
const ROLES = {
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
  summary: DividendRightSummary | null;
  of?: keyof typeof ROLES;
  onPress: () => void;
}

/** In its place, as high as it mostly is. */
export const PaleDividendRights = ({ of = 'consumer' }: Pick<Props, 'of'>) => (
  <BlocksSkeleton heights={[of === 'merchant' ? 235 : 255]} />
);

/** All dividend rights of somebody in one card, which leads to the list of them. */
export function DividendRightCard({ summary, of = 'consumer', onPress }: Props) {
  const words = ROLES[of];
  const { isVeryNarrow } = useScreenSize();
  const isShops = of === 'merchant';
  const count = (field: keyof DividendRightSummary) => readNumber(summary?.[field]) ?? 0;
  const active = count('active_orders');
  const soonOver = count('expiring_soon_count');
  const hasAny = summary !== null && readNumber(summary.total_orders) !== 0;
  const pill = hasAny ? `${active}${words.active}` : words.way;
  const ended = isShops ? (summary?.frozen_orders ?? summary?.expired_orders ?? 0) : summary?.expired_orders;
  const counts = [
    { label: '总订单', value: summary?.total_orders },
    { label: '已分完', value: summary?.completed_orders },
    { label: words.ended, value: ended },
  ];
  const spoken = hasAny
    ? [
        `有效分红权总额 ${formatYuan(count('total_active_amount'))}`,
        pill,
        soonOver > 0 && `${soonOver}个即将过期`,
        ...counts.map(({ label, value }) => `${label} ${readText(value) || '—'}`),
      ]
    : [words.none];
  return (
    <Touchable
      accessibilityLabel={[words.title, ...spoken].filter(Boolean).join('，')}
      pressEffect="shrink"
      onPress={onPress}
    >
      <CyanCard style={styles.card}>
        <View style={styles.head}>
          {isShops && <Icon name="xqianbao" size={22} color="onAccent" />}
          <AppText kind="title" color="onAccent" style={styles.fill}>
            {words.title}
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
                <Amount size={isShops ? 'm' : 'l'} color="onAccent" value={count('total_active_amount')} />
                {soonOver > 0 && (
                  <View style={styles.warning}>
                    <AppText kind="small" color="danger">
                      {soonOver}个即将过期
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
            {words.none}
          </AppText>
        )}
      </CyanCard>
    </Touchable>
  );
}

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
