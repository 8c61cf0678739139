/*
 * Puts the order, the payment, the delivery and the member list of a group buy into one sheet.
 * Values that differ from person to person, such as the receiver and the parcel, are read from
 * `part`; product, price and status always come from the order. The amount is worked out
 * separately, because the two records name it differently. Nothing is loaded here: all data
 * arrives through `groupBuy` and `order`.
 */
import { StyleSheet, View } from 'react-native';

import { readNumber, readText } from '../../../api/core/fields';
import { AppText } from '../../../components/base/AppText';
import { Sheet } from '../../../components/layers/Sheet';
import { CopyableText } from '../../../components/lists/CopyableText';
import { DetailRow } from '../../../components/lists/DetailRow';
import { Section } from '../../../components/lists/ListRow';
import { SpacedSections } from '../../../components/lists/SpacedSections';
import { colors, space } from '../../../components/tokens';
import type { GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import {
  formatDateTimeMs,
  formatPaymentChannelLabel,
  getGroupBuyStatusLabel,
} from '../../../services/campaigns/groupBuyTexts';
import { formatYuan } from '../../../services/formats/money';
import { getMemberCounts, type GroupBuy } from './useGroupBuy';

interface Props {
  visible: boolean;
  onClose: () => void;
  groupBuy: GroupBuy;
  /**
   * Needed next to `groupBuy`, whose own `order` may be undefined.
   */
  order: GroupBuyOrder;
}

/** Shows the details of a complete group buy: payment, shipping address and delivery. */
export function GroupBuyOrderInfoSheet({ visible, onClose, groupBuy, order }: Props) {
  const { isParticipant, participation, roster } = groupBuy;
  /**
   * A user who has joined has their own payment, shipping address and parcel. Show these instead of the ones in the
   * order.
   */
  const part = isParticipant && participation ? participation : order;
  // The amount is called `joinPayAmount` in a participation and `payAmount` in an order, so it
  // can't be read through `part`. If there is no readable number, the current price is shown: a
  // missing amount with a price of 99 gives 99. An amount of 0 is kept, because `??` replaces only
  // null and undefined.
  const paid = readNumber(isParticipant ? participation?.joinPayAmount : order.payAmount) ?? order.currentPrice;
  const receiver = [
    `${readText(part.receiverName)}\u3000${readText(part.receiverPhone)}`,
    readText(part.receiverAddress),
  ]
    .map((line) => line.trim())
    .filter(Boolean)
    .join('\n');
  // Any status other than exactly `shipped`, a missing one included, counts as not shipped and
  // hides carrier, tracking number and shipping time.
  const isShipped = readText(part.deliveryStatus) === 'shipped';
  // Prefers the roster's count and falls back to the order's. The row below sets it beside the
  // order's `groupCount`, raised to at least 1, so a `groupCount` of 0 reads 1 人.
  const { joined } = getMemberCounts(order, roster);

  return (
    <Sheet visible={visible} title="订单信息" onClose={onClose}>
      <AppText color="textSoft">{isParticipant ? '参团用户' : '发起人'}</AppText>
      <View style={styles.parts}>
        <SpacedSections>
          <Section title="订单概要">
            <DetailRow label="订单编号" value={<CopyableText value={order.id || ''} copiedMessage="订单号已复制" />} />
            <DetailRow label="拼单状态" value={getGroupBuyStatusLabel(order)} />
            <DetailRow label="成团人数 / 当前参团" value={`${Math.max(1, order.groupCount)} 人 / ${joined} 人`} />
            <DetailRow label="商品" value={order.title || '—'} />
          </Section>
          <Section title="规格与金额">
            <DetailRow label="规格" value={order.specLabel ?? '默认规格'} />
            <DetailRow label="拼团价" value={formatYuan(order.currentPrice)} />
            <DetailRow label="原价参考" value={formatYuan(order.originalPrice)} />
          </Section>
          <Section title="支付信息">
            <DetailRow label="应付金额" value={formatYuan(paid)} />
            <DetailRow
              label="支付单号"
              value={<CopyableText value={part.payTxnSeqno} copiedMessage="支付单号已复制" />}
            />
            <DetailRow label="支付完成时间" value={formatDateTimeMs(part.paidAt)} />
            <DetailRow label="支付渠道" value={formatPaymentChannelLabel(part.paymentChannel)} />
          </Section>
          <Section title="收货信息">
            <AppText color={receiver ? 'text' : 'textFaint'} style={styles.words}>
              {receiver || '暂无收货信息'}
            </AppText>
          </Section>
          <Section title="物流信息">
            <AppText strong style={styles.words}>
              {isShipped ? '已发货' : '待发货'}
            </AppText>
            {isShipped && part.shippingCompany && <DetailRow label="物流公司" value={part.shippingCompany} />}
            {isShipped && part.trackingNo && (
              <DetailRow
                label="物流单号"
                value={<CopyableText value={part.trackingNo} copiedMessage="物流单号已复制" />}
              />
            )}
            {isShipped && <DetailRow label="发货时间" value={formatDateTimeMs(part.shippedAt)} />}
          </Section>
          {roster && roster.members.length > 0 && (
            <Section title="成员">
              {roster.members.map(({ recordId, tag, nameMasked, payAmount }, index) => {
                // A null amount turns into false in the list below, and `filter(Boolean)` drops it
                // together with an empty tag or name, so no stray separator remains.
                const amount = readNumber(payAmount);
                return (
                  <AppText key={recordId ?? index} style={styles.words}>
                    {[tag, nameMasked, amount !== null && formatYuan(amount)].filter(Boolean).join(' · ')}
                  </AppText>
                );
              })}
            </Section>
          )}
        </SpacedSections>
      </View>
    </Sheet>
  );
}

/**
 * The negative margins stretch the coloured background by `space.xl` to the left and right and
 * pull in the space below it; the padding then insets the sections again.
 */
const styles = StyleSheet.create({
  parts: {
    marginHorizontal: -space.xl,
    marginBottom: -space.xl,
    padding: space.l,
    backgroundColor: colors.background,
  },
  words: { paddingVertical: space.m, paddingHorizontal: space.l },
});
