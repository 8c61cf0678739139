/*
 * Picks the button that fits the current state of a group buy and passes each tap to the parent
 * through a callback. The checks run from top to bottom and the first match wins: payment by the
 * starter, closed, complete, joining, and sharing as the rest. It keeps no state, so the running
 * flags must come from the parent.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { styleAmountsInText } from '../../../components/figures/styleAmountsInText';
import { space } from '../../../components/tokens';
import {
  canStarterPayGroupBuy,
  groupBuyHasReceiver,
  isGroupBuyClosed,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { formatYuan } from '../../../services/formats/money';
import { ActionAndShareRow } from '../ActionAndShareRow';
import type { GroupBuy } from './useGroupBuy';

interface Props {
  groupBuy: GroupBuy;
  /**
   * Passed separately because `groupBuy.order` can be undefined, while every check here needs an
   * order.
   */
  order: GroupBuyOrder;
  /** Whether any action on the order is running. */
  busy: boolean;
  isPaying: boolean;
  isSharing: boolean;
  onPay: () => void;
  onShare: () => void;
  onJoin: () => void;
  onShowInfo: () => void;
}

/** Shows the button for the next step, such as paying, joining or sharing. */
export function GroupBuyFooter(props: Props) {
  const { groupBuy, order, busy, isPaying, isSharing, onPay, onShare, onJoin, onShowInfo } = props;
  const { isParticipant, canJoin, isParticipationLoading } = groupBuy;

  if (!isParticipant && canStarterPayGroupBuy(order)) {
    // Only a missing `payAmount` falls back to the current price; an amount of 0 is kept.
    const amount = formatYuan(order.payAmount ?? order.currentPrice);
    return (
      <View style={styles.pay}>
        <AppText kind="small" color="textSoft" center>
          {styleAmountsInText(
            groupBuyHasReceiver(order) ? `支付 ${amount} 后拼团正式发起` : '请先选择收货地址，再完成支付',
          )}
        </AppText>
        <Button label={isPaying ? '处理中…' : '去支付'} busy={isPaying} disabled={busy} onPress={onPay} />
      </View>
    );
  }
  if (isGroupBuyClosed(order)) return <Button disabled kind="ink" label="订单已关闭" />;
  if (order.status === 'success') return <Button label="查看订单信息" busy={busy} onPress={onShowInfo} />;
  // `canJoin` is already true while the participation is still loading, so the join button stays
  // disabled until that answer is in.
  if (canJoin)
    return (
      <ActionAndShareRow
        action={{ label: '选择地址并参团', disabled: busy || isParticipationLoading, onPress: onJoin }}
        share={{ label: '分享拼单', busy: isSharing, onPress: onShare }}
      />
    );
  return <Button label="分享拼单" busy={isSharing} onPress={onShare} />;
}

const styles = StyleSheet.create({ pay: { gap: space.s } });
