/*
 * Draws a summary card for a list of orders: the period, the total amount, the number of orders
 * and the total of the dividends. The sums and the count come from the same `orders` array, so
 * they agree with each other. The filter supplies just the words for the period and doesn't narrow
 * the orders here. When `isPart` is set, the card adds a note and passes the flag on to the words
 * in front of the count.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Amount } from '../../components/figures/Amount';
import { colors, space } from '../../components/tokens';
import { InkCard } from '../common/InkCard';
import { countedAs, PartlySummed } from '../common/ListHead';
import { sumsOf } from './shopOrderWords';
import { daysText, type OrderFilter } from './useOrderFilter';

/**
 * The caller has to pass orders that already match `filter`, because the card names that period
 * above their sums.
 */
interface Props {
  filter: OrderFilter;
  orders: ShopOfflineOrder[];
  /** There are others, which have not come yet. */
  isPart: boolean;
}

/** What the listed orders come to. */
export function OrderSums({ filter: { period, periodName }, orders, isPart }: Props) {
  // Computed anew on each render, so the sums follow as soon as a longer list is passed in.
  const { amount, dividends } = sumsOf(orders);
  // A range without a first day is shown as "不限". The range is left out altogether when the user
  // has picked custom days.
  const days = period.days();
  return (
    <InkCard>
      <View style={styles.line}>
        <AppText kind="small" color="onInkSoft">
          统计期间{' '}
          <AppText kind="small" strong color="onInk">
            {periodName}
          </AppText>
        </AppText>
        {!period.customDays && (
          <AppText kind="small" color="onInkSoft" style={styles.days}>
            {days.first ? daysText(days) : '不限'}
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
          {countedAs(isPart)}{' '}
          <NumberText size="m" color="onInk">
            {orders.length}
          </NumberText>{' '}
          笔
        </AppText>
      </View>
      {isPart && <PartlySummed color="onInkSoft" />}
      <View style={[styles.line, styles.dividends]}>
        <AppText kind="small" color="onInkSoft">
          分红权合计
        </AppText>
        <Amount color="onInk" value={dividends} />
      </View>
    </InkCard>
  );
}

/**
 * `line` is shared by the three rows. It lets long amounts wrap below their neighbours on a narrow
 * screen instead of squeezing them.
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
