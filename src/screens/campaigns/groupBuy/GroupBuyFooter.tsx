import { StyleSheet, View } from 'react-native';

import { AppText } from '../../../components/base/AppText';
import { Button } from '../../../components/controls/Button';
import { styleAmountsInText } from '../../../components/figures/styleAmountsInText';
import { space } from '../../../components/tokens';
import {
  groupBuyHasReceiver,
  isGroupBuyClosed,
  isGroupBuyPayable,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { formatYuan } from '../../../services/formats/money';
import { StepRow } from '../StepRow';
import type { GroupBuy } from './useGroupBuy';

interface Props {
  groupBuy: GroupBuy;
  order: GroupBuyOrder;
  /** Something is being done to the order. */
  busy: boolean;
  /** That is its payment. */
  paying: boolean;
  sharing: boolean;
  onPay: () => void;
  onShare: () => void;
  onJoin: () => void;
  onShowInfo: () => void;
}

/** The one next step for the group, and for this person in it. */
export function GroupBuyFooter(props: Props) {
  const { groupBuy, order, busy, paying, sharing, onPay, onShare, onJoin, onShowInfo } = props;
  const { asParticipant, mayJoin, isOwnLoading } = groupBuy;

  if (!asParticipant && isGroupBuyPayable(order)) {
    const amount = formatYuan(order.payAmount ?? order.currentPrice);
    return (
      <View style={styles.pay}>
        <AppText kind="small" color="textSoft" center>
          {styleAmountsInText(
            groupBuyHasReceiver(order) ? `支付 ${amount} 后拼团正式发起` : '请先选择收货地址，再完成支付',
          )}
        </AppText>
        <Button label={paying ? '处理中…' : '去支付'} busy={paying} disabled={busy} onPress={onPay} />
      </View>
    );
  }
  if (isGroupBuyClosed(order)) return <Button disabled kind="ink" label="订单已关闭" />;
  if (order.status === 'success') return <Button label="查看订单信息" busy={busy} onPress={onShowInfo} />;
  if (mayJoin)
    return (
      <StepRow
        step={{ label: '选择地址并参团', disabled: busy || isOwnLoading, onPress: onJoin }}
        share={{ label: '分享拼单', busy: sharing, onPress: onShare }}
      />
    );
  return <Button label="分享拼单" busy={sharing} onPress={onShare} />;
}

const styles = StyleSheet.create({ pay: { gap: space.s } });
