/*
 * Draws the card with the totals above the list of counter payments. Period, amount, count and
 * dividends are shown from top to bottom, and nothing is loaded or filtered here.
 * `ShopOfflineOrders` renders it once the list is ready, passing the orders it has loaded so far
 * and whether further pages exist. That flag adds the note about a partial sum and also goes into
 * the choice of the words before the count.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Amount } from '../../components/figures/Amount';
import { colors, space } from '../../components/tokens';
import { DarkCard } from '../common/DarkCard';
import { getCountPrefix, PartialSumNote } from '../common/ListHeading';
import { getOrderTotals } from './offlineOrderFormats';
import { formatDayRange, type OrderFilter } from './useOrderFilter';

/**
 * `filter` is needed for the period alone; the search text, payment methods and status in it
 * aren't shown on this card.
 */
interface Props {
  filter: OrderFilter;
  /**
   * Must be the loaded rows, not a single page: with 20 orders from page one and 5 from page two,
   * the count reads 25.
   */
  orders: ShopOfflineOrder[];
  /** Whether more orders can be loaded, so that the totals are incomplete. */
  hasMorePages: boolean;
}

/** The totals include only the orders that have loaded. */
export function OrderTotals({ filter: { period, periodName }, orders, hasMorePages }: Props) {
  // Both totals come from one call over the same array that supplies the count, so the three
  // figures describe the same orders.
  const { amount, dividends } = getOrderTotals(orders);
  // Without a first day the period has no start, and the card shows "不限" in place of dates. Custom
  // days skip this text.
  const days = period.days();
  return (
    <DarkCard>
      <View style={styles.line}>
        <AppText kind="small" color="onInkSoft">
          统计期间{' '}
          <AppText kind="small" strong color="onInk">
            {periodName}
          </AppText>
        </AppText>
        {!period.customDays && (
          <AppText kind="small" color="onInkSoft" style={styles.days}>
            {days.first ? formatDayRange(days) : '不限'}
          </AppText>
        )}
      </View>
      <View style={[styles.line, styles.amount]}>
        <View>
          <AppText kind="small" color="onInkSoft">
            订单金额
          </AppText>
          <Amount size="l" color="onInk" value={amount} />
        </View>
        <AppText color="onInk" style={styles.count}>
          {getCountPrefix(hasMorePages)}{' '}
          <NumberText size="m" color="onInk">
            {orders.length}
          </NumberText>{' '}
          笔
        </AppText>
      </View>
      {hasMorePages && <PartialSumNote color="onInkSoft" />}
      <View style={[styles.line, styles.dividends]}>
        <AppText kind="small" color="onInkSoft">
          分红权合计
        </AppText>
        <Amount color="onInk" value={dividends} />
      </View>
    </DarkCard>
  );
}

/**
 * `tabular-nums` gives the digits of the dates equal width. `columnGap` applies between neighbours
 * in a row, so wrapped parts get no extra space above them.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between', columnGap: space.l },
  days: { fontVariant: ['tabular-nums'] },
  amount: { alignItems: 'flex-end', marginTop: space.m },
  count: { paddingBottom: space.xs },
  dividends: {
    alignItems: 'center',
    marginTop: space.m,
    paddingTop: space.m,
    borderTopWidth: 1,
    borderTopColor: colors.inkPressed,
  },
});
