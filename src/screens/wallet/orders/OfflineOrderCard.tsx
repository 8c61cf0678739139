/*
 * Turns one order into a card whose layout depends on a single question: whether
 * getUnpaidStatusLabel returns a label. With a label, the card shows it as the status, calls the
 * sum 订单金额, and leaves out the dividend part and the progress word in the foot. Without one, the
 * status comes from ORDER_STATUS_LABELS, the sum is called 支付金额, and the dividend part appears. A
 * refund is a separate matter: such an order keeps its dividend figures but loses the link to the
 * schedule.
 */
import { StyleSheet, View } from 'react-native';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readFlag, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Card } from '../../../components/base/Card';
import { NumberText } from '../../../components/base/NumberText';
import { Touchable } from '../../../components/base/Touchable';
import { TextLink } from '../../../components/controls/TextLink';
import { Amount } from '../../../components/figures/Amount';
import { DividendProgress } from '../../../components/figures/DividendProgress';
import { Icon } from '../../../components/icons/Icon';
import { TicketDivider } from '../../../components/lists/TicketDivider';
import { colors, space } from '../../../components/tokens';
import { ReceiptLabel, ReceiptRow } from '../../../domains/money/ReceiptRow';
import {
  consumerDividendRightYuan,
  formatDividendFormula,
  getPaidInstalmentCount,
  hasDividendEnded,
} from '../../../services/wallet/offlineDividend';
import {
  formatOrderRegion,
  getPaymentMethodLabel,
  getUnpaidStatusLabel,
  ORDER_STATUS_LABELS,
} from '../../../services/wallet/orderTexts';

/**
 * The card holds no state and doesn't navigate. The list that renders it decides what each tap
 * does.
 */
interface Props {
  order: OfflineOrder;
  /**
   * Called from two touch areas, above and below the tear line, so that a tap on either one opens
   * the same order.
   */
  onPress: () => void;
  /**
   * Called only from the link inside the dividend part, so it can't fire for an unpaid or refunded
   * order.
   */
  onOpenSchedule: () => void;
}

/**
 * A payment at a shop's counter, drawn as a ticket. The part below the tear line shows the dividend that the user gets
 * back.
 */
export function OfflineOrderCard({ order, onPress, onOpenSchedule }: Props) {
  const shopName = readText(order.shopName);
  // Unlike the payment number, which falls back to a dash, a missing address or region drops its
  // whole row.
  const shopAddress = readText(order.shopAddress);
  const place = formatOrderRegion(order);
  // One count feeds both the progress bar and the sentence below it, so the two can't disagree.
  const paid = getPaidInstalmentCount(order);
  // Sets the colour of the word in the foot, and the word itself unless the order was refunded.
  // The refund is tested first, so a refunded order reads 已退款 even if its dividend has ended too.
  const hasEnded = hasDividendEnded(order);
  // No label means that the order counts as paid. Every later branch tests this one value, so the
  // wording of the sum and the presence of the dividend part change together.
  const unpaidLabel = getUnpaidStatusLabel(order);
  return (
    <Card unpadded style={styles.card}>
      <Touchable pressEffect="background" style={styles.order} onPress={onPress}>
        <View style={styles.head}>
          <Icon name="xsaoyisao" size={20} />
          <AppText kind="title" numberOfLines={2} style={styles.fill}>
            {shopName}
          </AppText>
          <AppText kind="small" color="textSoft">
            {unpaidLabel ?? ORDER_STATUS_LABELS[order.status]}
          </AppText>
        </View>
        {shopAddress !== '' && <ReceiptRow label="店铺地址" value={shopAddress} maxLines={2} />}
        {place !== '' && <ReceiptRow label="城市/地区" value={place} />}
        <ReceiptRow label="支付订单号" value={readText(order.paymentOrderNo) || '-'} />
        <ReceiptRow label="支付方式" value={getPaymentMethodLabel(order)} />
        <View style={styles.sum}>
          <ReceiptLabel text={unpaidLabel ? '订单金额' : '支付金额'} />
          <Amount size="m" value={order.amount} />
        </View>
      </Touchable>
      {!unpaidLabel && (
        <>
          <TicketDivider />
          {/* Screen readers and the keyboard open the order with the part above. */}
          <Touchable
            accessibilityRole="none"
            accessible={false}
            tabIndex={-1}
            pressEffect="background"
            style={styles.dividend}
            onPress={onPress}
          >
            <View style={styles.sum}>
              <ReceiptLabel text="分红权" />
              <View style={styles.fill}>
                <Amount size="m" color="accentText" value={consumerDividendRightYuan(order)} />
                <AppText kind="small" color="textFaint" style={styles.digits}>
                  {formatDividendFormula(order)}
                </AppText>
              </View>
            </View>
            <DividendProgress paid={paid} />
            <View style={styles.periods}>
              <AppText kind="small" color="textSoft">
                已分红期数 <NumberText size="xs">{paid}</NumberText> 期
              </AppText>
              {!readFlag(order.isRefunded) && <TextLink hasArrow label="查看订单分红" onPress={onOpenSchedule} />}
            </View>
          </Touchable>
        </>
      )}
      <View style={styles.foot}>
        <AppText kind="small" color="textFaint" style={styles.digits}>
          {readText(order.createdAt)}
        </AppText>
        {!unpaidLabel && (
          <AppText kind="small" strong color={hasEnded ? 'success' : 'accentText'}>
            {readFlag(order.isRefunded) ? '已退款' : hasEnded ? '已结束' : '进行中'}
          </AppText>
        )}
      </View>
    </Card>
  );
}

/**
 * The card has no padding of its own, and each section brings its own instead. This lets the
 * pressed background of a section reach the card's edges, where overflow: 'hidden' cuts it to the
 * card's outline. The periods and foot rows have a minimum height and may wrap, so they grow when
 * the text is large. The sum row aligns on the baseline because its label and amount differ in
 * size.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: space.xs, padding: space.l, paddingTop: space.m, paddingBottom: space.s },
  head: { minHeight: 32, flexDirection: 'row', alignItems: 'center', gap: space.s, marginBottom: space.xs },
  fill: { flex: 1 },
  digits: { fontVariant: ['tabular-nums'] },
  sum: { flexDirection: 'row', alignItems: 'baseline', gap: space.m },
  dividend: { gap: space.s, paddingTop: space.xs, paddingHorizontal: space.l, paddingBottom: space.xs },
  periods: {
    minHeight: 40,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
  },
  foot: {
    minHeight: 40,
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    alignContent: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: space.l,
    borderTopWidth: 1,
    borderTopColor: colors.line,
  },
});
