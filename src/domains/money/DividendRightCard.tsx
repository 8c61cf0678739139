import { StyleSheet, View } from 'react-native';

import type { DividendRightSummary } from '../../api/account/dividends';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Figure } from '../../components/base/Figure';
import { Touchable } from '../../components/base/Touchable';
import { Money } from '../../components/figures/Money';
import { Icon } from '../../components/icons/Icon';
import { colors, radius, space } from '../../components/tokens';
import { CyanCard } from './CyanCard';

interface Props {
  summary: DividendRightSummary | null;
  onPress: () => void;
}

/** All dividend rights of somebody in one card, which leads to the list of them. */
export function DividendRightCard({ summary, onPress }: Props) {
  const count = (field: keyof DividendRightSummary) => readNumber(summary?.[field]) ?? 0;
  const active = count('active_orders');
  const soonOver = count('expiring_soon_count');
  const hasAny = count('total_orders') !== 0;
  return (
    <Touchable accessibilityLabel="分红权" feel="shrink" onPress={onPress}>
      <CyanCard style={styles.card}>
        <View style={styles.head}>
          <AppText kind="title" color="onAccent" style={styles.fill}>
            分红权
          </AppText>
          <View style={styles.pill}>
            <AppText kind="small" color="onAccent">
              {hasAny ? `${active}个在分红` : '查看详情'}
            </AppText>
          </View>
          <Icon name="xyoujiantou" size={20} color="onAccent" />
        </View>
        {hasAny ? (
          <>
            <View>
              <AppText kind="small" color="onDark">
                有效分红权总额
              </AppText>
              <View style={styles.total}>
                <Money size="l" color="onAccent" value={count('total_active_amount')} />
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
              <Count label="总订单" value={summary?.total_orders} />
              <View style={styles.line} />
              <Count label="已分完" value={summary?.completed_orders} />
              <View style={styles.line} />
              <Count label="已过期" value={summary?.expired_orders} />
            </View>
            {active > 0 && (
              <AppText kind="small" color="onDark" center style={styles.foot}>
                还有{active}个订单正在分红中
              </AppText>
            )}
          </>
        ) : (
          <AppText color="onDark" center style={styles.none}>
            暂无分红权，去消费获取分红
          </AppText>
        )}
      </CyanCard>
    </Touchable>
  );
}

const Count = ({ label, value }: { label: string; value: number | undefined }) => (
  <View style={styles.fill}>
    <AppText kind="caption" color="onDark">
      {label}
    </AppText>
    <Figure color="onAccent">{readText(value) || '—'}</Figure>
  </View>
);

const styles = StyleSheet.create({
  card: { gap: space.l, paddingBottom: space.l },
  fill: { flex: 1 },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.xs },
  pill: {
    paddingVertical: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.cyanShade,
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
  counts: { flexDirection: 'row', alignItems: 'center', gap: space.l },
  line: { width: 1, height: 32, backgroundColor: colors.onCyanFaint },
  foot: { paddingTop: space.m, borderTopWidth: 1, borderTopColor: colors.onCyanFaint },
  none: { paddingVertical: space.xl },
});
