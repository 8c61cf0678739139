/*
 * Draws one counter payment in the list, with its receipt above the divider and its dividends and
 * refund below. The upper part is a single touch target that opens the order, while the lower part
 * has separate controls for the schedule and the refund. The card keeps no state: it derives what
 * to show from `order`, and `isRefunding` comes from the list. Refunded orders stay visible, but
 * with a muted amount and without progress or a link to the schedule.
 */
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readFlag, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Card } from '../../components/base/Card';
import { NumberText } from '../../components/base/NumberText';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { TextLink } from '../../components/controls/TextLink';
import { Amount } from '../../components/figures/Amount';
import { DividendProgress } from '../../components/figures/DividendProgress';
import { TicketDivider } from '../../components/lists/TicketDivider';
import { colors, space } from '../../components/tokens';
import { ReceiptRow } from '../../domains/money/ReceiptRow';
import {
  consumerDividendRightYuan,
  formatDividendFormula,
  getPaidInstalmentCount,
  getProfitRatioOrDefault,
  hasDividendEnded,
} from '../../services/wallet/offlineDividend';
import { getPaymentMethodLabel } from '../../services/wallet/orderTexts';
import { ConsumerInfo } from './ConsumerInfo';
import { canShowDividendDetail, hybridPayComposeLine } from './offlineOrderFormats';
import { OrderStatus } from './OrderStatus';

/**
 * The callbacks take no arguments, so the list has to bind them to the order of this row.
 */
interface Props {
  order: ShopOfflineOrder;
  /**
   * Makes the refund button busy and changes its label. It has no effect when `canRefund` is not
   * set, as there is no button then.
   */
  isRefunding: boolean;
  onPress: () => void;
  onOpenSchedule: () => void;
  onRefund: () => void;
}

/**
 * A payment at the counter, drawn like a receipt: the payment is in the upper part, the dividends from it in the lower
 * part.
 */
export function ShopOfflineOrderCard({ order, isRefunding, onPress, onOpenSchedule, onRefund }: Props) {
  // Decides the colour of the amount and whether the sentence about unmet refund conditions
  // appears. That sentence is for orders that can't be refunded and haven't been refunded yet;
  // `canRefund` is checked first.
  const isRefunded = readFlag(order.isRefunded);
  // An empty text means there is no split to show, and the row is left out rather than drawn
  // blank.
  const parts = hybridPayComposeLine(order);
  return (
    <Card unpadded style={styles.card}>
      <Touchable pressEffect="background" style={styles.order} onPress={onPress}>
        <View style={styles.head}>
          <View>
            <AppText kind="small" color="textSoft">
              订单金额
            </AppText>
            <Amount size="m" color={isRefunded ? 'textSoft' : 'text'} value={order.amount} />
          </View>
          <OrderStatus order={order} fallbackText="状态-" />
        </View>
        <ReceiptRow label="订单号" value={order.orderNumber} />
        <ReceiptRow label="时间" value={order.createdAt} />
        <ReceiptRow label="支付方式" value={getPaymentMethodLabel(order)} />
        <ReceiptRow label="消费者">
          <ConsumerInfo order={order} />
        </ReceiptRow>
        {parts !== '' && <ReceiptRow label="支付构成" value={parts} maxLines={2} />}
        <ReceiptRow label="支付订单号" value={order.paymentOrderNo} />
      </Touchable>
      <TicketDivider />
      <View style={styles.foot}>
        <View style={styles.ratio}>
          <AppText kind="small" color="textSoft">
            积分比 <NumberText size="xs">{getProfitRatioOrDefault(order)}%</NumberText>
          </AppText>
          {canShowDividendDetail(order) && (
            <View style={styles.right}>
              <AppText kind="small" color="textSoft">
                分红权
              </AppText>
              <Amount value={consumerDividendRightYuan(order)} />
            </View>
          )}
        </View>
        {canShowDividendDetail(order) && <Dividends order={order} onOpenSchedule={onOpenSchedule} />}
        {readFlag(order.canRefund) ? (
          <Button
            kind="danger"
            size="medium"
            label={isRefunding ? '退款处理中...' : '申请退款'}
            labelSuffix={getAccessibleName(order)}
            busy={isRefunding}
            onPress={onRefund}
          />
        ) : (
          !isRefunded && (
            <AppText kind="small" color="textFaint">
              当前订单不满足退款条件
            </AppText>
          )
        )}
      </View>
    </Card>
  );
}

/**
 * Added to the labels of the refund button and the schedule link, which would otherwise sound the
 * same on every card. An amount of 50 and order number 123 give "50 元，订单 123".
 */
const getAccessibleName = ({ orderNumber, amount }: ShopOfflineOrder) => `${readText(amount)} 元，订单 ${orderNumber}`;

/**
 * Rendered only when `canShowDividendDetail` holds, so it doesn't check this itself. It returns a
 * fragment, which makes its parts direct children of `foot` and spaces them by that style's gap.
 */
function Dividends({ order, onOpenSchedule }: Pick<Props, 'order' | 'onOpenSchedule'>) {
  // Comes before `isOver` in the status text: a refunded order reads "已退款" even if its dividends
  // have also ended.
  const isRefunded = readFlag(order.isRefunded);
  const isOver = hasDividendEnded(order);
  // Can be empty, in which case the line is dropped. The yen sign is added in the markup, so the
  // formula shouldn't bring its own.
  const formula = formatDividendFormula(order);
  return (
    <>
      {formula !== '' && (
        <AppText kind="caption" color="textFaint" style={styles.formula}>
          ¥{formula}
        </AppText>
      )}
      {!isRefunded && <DividendProgress paid={getPaidInstalmentCount(order)} />}
      <View style={styles.state}>
        <AppText kind="small" color="textSoft">
          分红状态{' '}
          <AppText kind="small" strong color={isOver ? 'success' : 'accentText'}>
            {isRefunded ? '已退款' : isOver ? '已结束' : '进行中'}
          </AppText>
        </AppText>
        {!isRefunded && (
          <TextLink hasArrow label="订单分红详细" labelSuffix={getAccessibleName(order)} onPress={onOpenSchedule} />
        )}
      </View>
    </>
  );
}

/**
 * The negative margin of `formula` equals the gap of `foot`, which cancels it and puts the formula
 * right below the dividend right it explains. Change the two together. `overflow: 'hidden'` clips
 * the pressed background of the upper part to the card's outline.
 */
const styles = StyleSheet.create({
  card: { overflow: 'hidden' },
  order: { gap: 6, paddingTop: space.l, paddingHorizontal: space.l, paddingBottom: space.xxs },
  head: {
    flexDirection: 'row',
    alignItems: 'flex-end',
    justifyContent: 'space-between',
    marginBottom: space.s,
    paddingBottom: space.m,
    borderBottomWidth: 1,
    borderBottomColor: colors.line,
  },
  foot: { gap: space.s, paddingHorizontal: space.l, paddingBottom: space.l },
  ratio: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', justifyContent: 'space-between' },
  right: { flexDirection: 'row', alignItems: 'baseline', gap: space.s },
  formula: { marginTop: -space.s, textAlign: 'right', fontVariant: ['tabular-nums'] },
  state: { minHeight: 34, flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
});
