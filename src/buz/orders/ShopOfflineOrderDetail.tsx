/*
 * Shows one counter payment in full: status, order data, fees, shop and dividends. The order
 * arrives as a route parameter and is combined with the current refund state before `OrderDetails`
 * formats it. `canShowDividendDetail` acts as the test for a paid order, deciding on the payment
 * time, the fees and the whole dividend section. From that section the merchant can go on to the
 * dividend schedule, which receives the same dividend right as is displayed here.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readFlag, readNumber, readText, type Numeric } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { NumberText } from '../../components/base/NumberText';
import { Button } from '../../components/controls/Button';
import { Amount } from '../../components/figures/Amount';
import { CopyableRow } from '../../components/figures/CopyableRow';
import { DetailRow } from '../../components/lists/DetailRow';
import { Section } from '../../components/lists/ListRow';
import { SpacedSections } from '../../components/lists/SpacedSections';
import { EmptyState } from '../../components/page/PageState';
import { Screen } from '../../components/page/Screen';
import { ScreenHeader } from '../../components/page/ScreenHeader';
import { space } from '../../components/tokens';
import { CyanCard } from '../../domains/money/CyanCard';
import { formatYuan } from '../../services/formats/money';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import {
  calcConsumerOfflineDividend,
  createDividendScheduleParams,
  getProfitRatioOrDefault,
  hasDividendEnded,
  round2Consumer,
} from '../../services/wallet/offlineDividend';
import { formatOrderRegion, getPaymentMethodLabel } from '../../services/wallet/orderTexts';
import { DarkCard } from '../common/DarkCard';
import { ConsumerInfo } from './ConsumerInfo';
import { canShowDividendDetail, hybridPayComposeLine, merchantDetailDividendYuan } from './offlineOrderFormats';
import { OrderStatus } from './OrderStatus';
import { markIfRefunded, useRefunds } from './refunds';

/** Details of a payment at the counter. The list passes the whole order, so nothing is loaded here. */
export function ShopOfflineOrderDetail() {
  // `order` may be missing, which gives the empty state. The separate `profitRatio` fills in when
  // the order has none; because of `??`, an order's own ratio of 0 is kept.
  const { order, profitRatio } = useParams('ShopOfflineOrderDetail');
  // The order in the route is a snapshot from the time of navigation. Applying the refund state on
  // each render lets this page take account of a refund the snapshot doesn't contain.
  const refunds = useRefunds();
  return (
    <Screen header={<ScreenHeader title="线下订单详情" />}>
      {order ? (
        <OrderDetails order={{ ...markIfRefunded(order, refunds), profitRatio: order.profitRatio ?? profitRatio }} />
      ) : (
        <EmptyState title="订单信息不存在" />
      )}
    </Screen>
  );
}

/**
 * Expects an order that already has the refund state and fallback ratio applied, as it reads
 * neither the route nor the refunds.
 */
function OrderDetails({ order }: { order: ShopOfflineOrder }) {
  const parts = hybridPayComposeLine(order);
  // A missing subsidy counts as 0. The row appears for amounts above 0 after rounding, so a tiny
  // fraction of a cent doesn't produce a row showing zero.
  const subsidy = round2Consumer(readNumber(order.taxFreeRefundFee) ?? 0);
  // Controls more than the dividend section: an unpaid order also shows a dash as its payment
  // time. A paid one falls back to `createdAt` if `paidAt` is empty.
  const isPaid = canShowDividendDetail(order);
  /** Fees that the server leaves out are 0. An unpaid order has no fees yet. */
  const fee = (yuan: Numeric | null | undefined) => <Amount value={isPaid ? (yuan ?? 0) : null} />;
  // For the coupon row, `??` moves on to `merchantPrincipal` just when `couponPrincipal` is null
  // or undefined. A coupon amount of 0 is a real value and is shown as such.
  return (
    <SpacedSections>
      <DarkCard>
        <View style={styles.head}>
          <AppText color="onInkSoft">订单金额</AppText>
          <OrderStatus order={order} />
        </View>
        <Amount size="l" color="onInk" value={order.amount} />
      </DarkCard>
      <Section title="订单信息">
        <CopyableRow labelAbove label="订单号" value={order.orderNumber} />
        <CopyableRow labelAbove label="支付订单号" value={order.paymentOrderNo} />
        <DetailRow label="支付时间" value={isPaid ? readText(order.paidAt) || order.createdAt : '—'} />
        <DetailRow label="下单时间" value={order.createdAt} />
        <DetailRow label="支付方式" value={getPaymentMethodLabel(order)} />
        {parts !== '' && <DetailRow label="支付构成" value={parts} />}
        <DetailRow label="消费者" value={<ConsumerInfo order={order} />} />
      </Section>
      <Section title="费用信息">
        <DetailRow label="银行扣费" value={fee(order.lianlianFee)} />
        <DetailRow label="平台应付" value={fee(order.refundServiceFee)} />
        {subsidy > 0 && <DetailRow label="免税补贴" value={fee(subsidy)} />}
        <DetailRow label="消费券实收" value={fee(order.couponPrincipal ?? order.merchantPrincipal)} />
        <DetailRow label="聚合支付实收" value={fee(order.channelPrincipal)} />
      </Section>
      <Section title="店铺信息">
        <DetailRow label="店铺名称" value={order.shopName} />
        <DetailRow label="所在地区" value={formatOrderRegion(order)} />
        <DetailRow label="店铺地址" value={order.shopAddress} />
      </Section>
      {isPaid && <DividendSection order={order} />}
    </SpacedSections>
  );
}

/**
 * Rendered for paid orders alone. It is a component of its own, so the navigation hook runs
 * without a condition inside it.
 */
function DividendSection({ order }: { order: ShopOfflineOrder }) {
  const navigation = useAppNavigation();
  // Used for the large figure and again for the schedule's parameters. Computing it separately for
  // each could make the two pages disagree.
  const dividendRight = merchantDetailDividendYuan(order);
  // Takes precedence over the ended or running state, and removes the button to the schedule.
  const isRefunded = readFlag(order.isRefunded);
  return (
    <Section hasNoCard title="分红信息">
      <CyanCard style={styles.dividends}>
        <View style={styles.head}>
          <AppText color="onDark">分红权</AppText>
          <AppText color="onDark">
            积分比 <NumberText color="onAccent">{getProfitRatioOrDefault(order)}%</NumberText>
          </AppText>
        </View>
        <Amount size="m" color="onAccent" value={dividendRight} />
        <AppText kind="small" color="onDark">
          {getDividendNote(order)}
        </AppText>
        <AppText kind="small" color="onDark" style={styles.state}>
          分红状态{' '}
          <AppText kind="small" strong color="onAccent">
            {isRefunded ? '已退款' : hasDividendEnded(order) ? '分红已结束' : '分红进行中'}
          </AppText>
        </AppText>
        {!isRefunded && (
          <Button
            hasArrow
            kind="outline"
            label="查看订单分红详细"
            style={styles.schedule}
            onPress={() =>
              navigation.navigate(
                'OrderDividendSchedule',
                createDividendScheduleParams(order, 'merchant', dividendRight),
              )
            }
          />
        )}
      </CyanCard>
    </Section>
  );
}

/**
 * Explains where the dividend right comes from: the server, or an estimate. The estimate is formatted without rounding it
 * to cents first.
 */
function getDividendNote(order: ShopOfflineOrder): string {
  // Read once here for both the null check and the estimate. It may be null even for a paid order
  // if the field can't be read as a number.
  const amount = readNumber(order.amount);
  // Tests for null rather than for a truthy value, so a total of 0 from the server still counts as
  // the server's figure and no estimate is shown. This check comes before the one on `amount`,
  // which the note doesn't need in this case.
  if (readNumber(order.merchantDividendRightTotal) !== null)
    return '与「分红权明细」一致（已摊通道费；毛估×5 可能多几角）';
  // Without an amount there is nothing to multiply, so the note stays blank.
  if (amount === null) return '';
  // The ratio is a percentage, as the text below spells out: 10% of 200 yuan times 5 comes to 100.
  // `toFixed(2)` keeps two decimals, so a whole number ends in ".00".
  const estimate = calcConsumerOfflineDividend(amount, getProfitRatioOrDefault(order)).toFixed(2);
  return `${getProfitRatioOrDefault(order)}% × ${formatYuan(amount)} × 5 = ¥${estimate}（估算）`;
}

/**
 * `head` is shared by the dark card at the top and the dividend card, so a change to it affects
 * both.
 */
const styles = StyleSheet.create({
  head: { minHeight: 28, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
  dividends: { gap: space.xs },
  state: { marginTop: space.s },
  schedule: { marginTop: space.s },
});
