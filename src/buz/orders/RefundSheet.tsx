/*
 * Lets the merchant refund an order in two steps: choose a reason in the sheet, then confirm in a
 * dialog. "下一步" closes the sheet with the confirmation as a pending action, and the sheet's
 * `onClosed` runs it. After a yes, the order number and reason go to `refundAndShowResult`.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { readNumber, readText } from '../../api/core/fields';
import { AppText } from '../../components/base/AppText';
import { Button, ButtonRow } from '../../components/controls/Button';
import { ChoiceCard } from '../../components/controls/ChoiceCard';
import { Sheet } from '../../components/layers/Sheet';
import { usePendingAction } from '../../components/layers/usePendingAction';
import { space } from '../../components/tokens';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showConfirm } from '../../platform/alerts/dialogs';
import { formatYuan } from '../../services/formats/money';
import { getConsumerNameOrEmpty } from './ConsumerInfo';
import { refundAndShowResult } from './refunds';

/**
 * The first entry is preselected. The chosen text itself is shown in the dialog and passed on as
 * the reason, so rewording an entry changes what is submitted.
 */
const REASONS = ['用户要求退款', '商品/服务未履约', '下单信息有误', '其他协商退款'] as const;

interface Props {
  /** The order to refund. The sheet is open as long as this is set. */
  order?: ShopOfflineOrder;
  /**
   * Has to clear `order` in the parent, since the sheet's visibility depends on it alone.
   */
  onClose: () => void;
}

/** Asks for the reason of a refund, then asks the merchant to confirm it, since a refund can't be undone. */
export function RefundSheet({ order, onClose }: Props) {
  const [reason, setReason] = useState<(typeof REASONS)[number]>(REASONS[0]);
  // The component stays mounted between refunds, so without this reset the next order would start
  // with the reason chosen for the last one.
  const close = () => {
    setReason(REASONS[0]);
    onClose();
  };
  const { closeAndRun, runPendingAction } = usePendingAction(close);

  // Takes the order as an argument because `order` is cleared when the sheet closes. `reason` is
  // likewise the value from the render in which the button was pressed, so the reset in `close`
  // doesn't change it.
  const confirm = async (paid: ShopOfflineOrder) => {
    const number = readText(paid.orderNumber);
    // An amount that can't be read gives null, and the dialog then says "所付金额" instead of a
    // figure. An amount of 0 is still formatted.
    const amount = readNumber(paid.amount);
    const back = `${amount === null ? '所付金额' : formatYuan(amount)} 将退还给消费者${getConsumerNameOrEmpty(paid)}`;
    const message = `退款原因：${reason}\n确认对订单 ${number} 发起退款吗？\n\n${back}`;
    // Created before the first dialog and handed on, so that the confirmation and the result share
    // one origin.
    const origin = createDialogOrigin();
    if (await showConfirm(origin, '确认退款', message, { yes: '确认退款', no: '取消', isDestructive: true }))
      await refundAndShowResult(origin, number, reason);
  };

  return (
    <Sheet
      label="选择退款原因"
      visible={order !== undefined}
      onClose={close}
      onClosed={runPendingAction}
      footer={
        <ButtonRow>
          <Button label="取消" kind="outline" onPress={close} />
          <Button label="下一步" onPress={() => order && closeAndRun(() => void confirm(order))} />
        </ButtonRow>
      }
    >
      <View style={styles.head}>
        <AppText kind="title" accessibilityRole="header">
          选择退款原因
        </AppText>
        <AppText color="textSoft">请商家选择最符合实际情况的原因</AppText>
      </View>
      <View accessibilityRole="radiogroup" aria-label="退款原因" style={styles.reasons}>
        {REASONS.map((each) => (
          <ChoiceCard
            key={each}
            label={each}
            selected={each === reason}
            style={styles.reason}
            onPress={() => setReason(each)}
          >
            <AppText kind={each === reason ? 'title' : 'lead'}>{each}</AppText>
          </ChoiceCard>
        ))}
      </View>
    </Sheet>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.s, paddingTop: space.l },
  reasons: { gap: space.s },
  reason: { minHeight: 60 },
});
