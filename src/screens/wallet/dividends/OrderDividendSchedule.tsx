/*
 * Shows the dividend of one order: a card with its totals and progress, and a table of its
 * instalments. If the server returns rows, the total, the table and the paid count come from them.
 * Otherwise they are estimated from the route parameters, and the text below the table says so.
 * The screen serves customers and merchants, whose roles differ in the endpoint, the tip and the
 * target of the detail button.
 */
import { StyleSheet, View } from 'react-native';

import { apiService } from '../../../api/ApiService';
import { readNumber, readRows, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { Amount } from '../../../components/figures/Amount';
import { DividendProgress } from '../../../components/figures/DividendProgress';
import { Icon } from '../../../components/icons/Icon';
import { ErrorCard, SignedOutState } from '../../../components/page/PageState';
import { Screen } from '../../../components/page/Screen';
import { ScreenHeader } from '../../../components/page/ScreenHeader';
import { ListSkeleton } from '../../../components/page/Skeleton';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { CyanCard } from '../../../domains/money/CyanCard';
import { useScreenData } from '../../../hooks/useScreenData';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useParams } from '../../../services/navigation/useParams';
import { estimateInstalments, toInstalments } from '../../../services/wallet/instalments';
import { calcConsumerOfflineDividend, round2Consumer } from '../../../services/wallet/offlineDividend';
import { InstalmentTable } from './InstalmentTable';

/** Shows in which instalments the dividend of an order is paid, to the customer or to the merchant. */
export function OrderDividendSchedule() {
  const params = useParams('OrderDividendSchedule');
  const orderId = readText(params.orderId);
  // Any other value, or none, means the customer's view.
  const isMerchant = params.fromRole === 'merchant';
  // The loader works with the `order` it is given, not with the variables outside, so an answer
  // belongs to the order and role it was asked for.
  const schedule = useScreenData({ orderId, isMerchant }, async (order) => {
    // Without an order id there is nothing to ask for. An empty success leads to the estimate
    // instead of an error.
    if (!order.orderId) return { success: true, data: { list: [] } };
    // The method is picked here and called below without `apiService` in front, so it has to work
    // without that object as its `this`.
    const load = order.isMerchant
      ? apiService.getBuzDividendRightInstallments
      : apiService.getDividendRightInstallments;
    return load(order.orderId);
  });

  // Null if it can't be read. The card then leaves out the order amount, while the estimate
  // reckons with 0.
  const amount = readNumber(params.amount);
  const rows = readRows(schedule.data?.list);
  // Also false while loading and after a failure without data, so the card at the top shows
  // estimated figures in the meantime.
  const hasSchedule = rows.length > 0;
  // Takes the first source available: the sum of the rows, the total from the route, or a
  // calculation from amount and ratio, with 15 as default ratio. Rows of 1.5, an unreadable amount
  // and 2.25 add up to 3.75. Since `??` tests for null and undefined, a given total of 0 is kept
  // and not recalculated.
  const total = hasSchedule
    ? round2Consumer(rows.reduce((sum, row) => sum + (readNumber(row.period_amount) ?? 0), 0))
    : round2Consumer(
        readNumber(params.dividendRightTotal) ??
          calcConsumerOfflineDividend(amount ?? 0, readNumber(params.profitRatio) ?? 15),
      );
  // Matters for the estimate alone; real rows tell for themselves what has been paid.
  const paidPeriods = readNumber(params.dividendPaidPeriods) ?? 0;
  const instalments = hasSchedule ? toInstalments(rows) : estimateInstalments(total, paidPeriods);
  // Uses the same test as the table, so the progress and the number of lines shown as paid agree.
  const paid = instalments.filter(({ actual }) => actual !== undefined).length;

  // The order of the cases counts: being signed out comes first, then the skeleton, as long as
  // there is neither data nor a failure. After a failure, the error card stands above the table,
  // which is still drawn from earlier rows or from the estimate.
  return (
    <Screen header={<ScreenHeader title="订单分红" />}>
      <CyanCard>
        {readText(params.orderNumber) !== '' && (
          <AppText kind="small" color="onDark" selectable>
            订单号 {readText(params.orderNumber)}
          </AppText>
        )}
        {readText(params.shopName) !== '' && (
          <AppText kind="title" color="onAccent" numberOfLines={1}>
            {readText(params.shopName)}
          </AppText>
        )}
        <View style={styles.sums}>
          <View>
            <AppText kind="small" color="onDark">
              分红权合计
            </AppText>
            <Amount size="l" color="onAccent" value={total} />
          </View>
          {amount !== null && (
            <View style={styles.amount}>
              <AppText kind="small" color="onDark">
                订单金额
              </AppText>
              <Amount color="onAccent" value={amount} />
            </View>
          )}
        </View>
        <DividendProgress onCyan paid={paid} total={instalments.length} />
        {orderId !== '' && (
          <OrderDetailButton
            orderId={orderId}
            orderNumber={readText(params.orderNumber)}
            isMerchant={isMerchant}
            isOrderBelow={params.fromOrderDetail === true}
          />
        )}
      </CyanCard>
      <AppText kind="small" color="textSoft" style={styles.tip}>
        {isMerchant ? '设置的线下订单积分比越高，分红金额越高' : '在Lumora合作商家扫码买单都有订单分红权限'}
      </AppText>
      {schedule.isSignedOut ? (
        <SignedOutState />
      ) : schedule.data === undefined && !schedule.failure ? (
        <ListSkeleton />
      ) : (
        <>
          {schedule.failure && <ErrorCard message={schedule.failure} onRetry={() => void schedule.reload()} />}
          <InstalmentTable instalments={instalments} />
          <AppText kind="small" color="textSoft" style={styles.tip}>
            共{instalments.length}期，已发放{paid}期。
            {hasSchedule
              ? ' 实际到账为地区分红池分账后进入消费券的金额，可与理论期额不同。数据与分红权明细一致。'
              : ' 暂无分期接口数据，以下为按分红权均摊的估算。'}
          </AppText>
        </>
      )}
    </Screen>
  );
}

interface OrderDetailButtonProps {
  orderId: string;
  orderNumber: string;
  isMerchant: boolean;
  /** Whether the page of this order is open below. The button then goes back to it. */
  isOrderBelow: boolean;
}

/**
 * The button to the goods of the order. It is rendered only with a non-empty order id, so the id
 * needs no check here.
 */
function OrderDetailButton({ orderId, orderNumber, isMerchant, isOrderBelow }: OrderDetailButtonProps) {
  const navigation = useAppNavigation();
  // `popTo` returns to the page already in the stack, where `navigate` could put a second copy on
  // top. The merchant's branch below doesn't use this choice.
  const openOrder = isOrderBelow ? navigation.popTo : navigation.navigate;
  // A merchant lands in the list of offline orders, with this order's id and number handed over as
  // the initial ones. A customer goes to the page of the order itself.
  const openOrderGoodsDetail = () =>
    isMerchant
      ? navigation.navigate('ShopOfflineOrders', { initialOrderId: orderId, initialOrderNo: orderNumber })
      : openOrder('OfflineOrderDetail', { orderId });
  return (
    <Touchable accessibilityLabel="查看商品详情" style={styles.goods} onPress={openOrderGoodsDetail}>
      <AppText strong color="onAccent">
        查看商品详情
      </AppText>
      <Icon name="xyoujiantou" size={18} color="onAccent" />
    </Touchable>
  );
}

/**
 * The two sums align at their lower edge, because their amounts differ in size, and wrap if they
 * don't fit side by side. The negative margin of `tip` draws the hints closer to the blocks they
 * explain.
 */
const styles = StyleSheet.create({
  sums: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    gap: space.m,
    marginTop: space.m,
    marginBottom: space.l,
  },
  amount: { alignItems: 'flex-end' },
  goods: {
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    marginTop: space.l,
    borderRadius: radius.full,
    backgroundColor: colors.onCyanOverlay,
  },
  tip: { marginVertical: -space.xs, marginHorizontal: space.xs },
});
