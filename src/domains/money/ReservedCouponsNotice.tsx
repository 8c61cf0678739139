import { useEffect, useEffectEvent, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Button } from '../../components/controls/Button';
import { styleAmountsInText } from '../../components/figures/styleAmountsInText';
import { colors, radius, space } from '../../components/tokens';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { onForeground } from '../../platform/device/foreground';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { confirmAndCancelPayment } from '../../services/payment/closeOrder';
import { counterPayments } from '../../services/payment/counterPayments';
import { closeAbandonedAndLoadHeldCoupons, type HeldCoupons as Held } from '../../services/payment/heldCoupons';

/**
 * Shows the coupons that unpaid orders reserve. The user can cancel such a payment to get the coupons back. Renders
 * nothing if no coupons are reserved.
 */
export function ReservedCouponsNotice({ onCouponsReturned }: { onCouponsReturned?: () => void }) {
  const isScreenVisible = useIsScreenVisible();
  const [held, setHeld] = useState<Held[]>([]);
  /**
   * Payments that are being cancelled. Hide them at once: if they disappeared later, the layout could shift under the
   * user's next press.
   */
  const [cancellingIds, setCancellingIds] = useState<string[]>([]);

  const handlePaymentEnd = useEffectEvent((requestId: string) => {
    if (!held.some(({ attempt }) => attempt.requestId === requestId)) return;
    setHeld(held.filter(({ attempt }) => attempt.requestId !== requestId));
    onCouponsReturned?.();
  });
  useEffect(() => counterPayments.onEnd(({ requestId }) => handlePaymentEnd(requestId)), []);

  useEffect(() => {
    if (!isScreenVisible) return undefined;
    let isCurrent = true;
    const reload = async () => {
      const found = await closeAbandonedAndLoadHeldCoupons();
      if (isCurrent) setHeld(found);
    };
    void reload();
    const stopListening = onForeground(() => void reload());
    return () => {
      isCurrent = false;
      stopListening();
    };
  }, [isScreenVisible]);

  const cancel = async ({ attempt, text }: Held) => {
    const { requestId } = attempt;
    const hide = () => setCancellingIds((ids) => [...ids, requestId]);
    await confirmAndCancelPayment(createDialogOrigin(), attempt, '上一笔支付尚未完成', text, hide);
    // If the order couldn't be closed, it still reserves its coupons. So show it again.
    setCancellingIds((ids) => ids.filter((id) => id !== requestId));
  };

  const shown = held.filter(({ attempt }) => !cancellingIds.includes(attempt.requestId));
  return shown.map((each) => (
    <View key={each.attempt.requestId} style={styles.held}>
      <AppText kind="small" color="warning">
        {styleAmountsInText(each.text)}
      </AppText>
      <Button size="medium" kind="outline" label="取消支付" onPress={() => void cancel(each)} />
    </View>
  ));
}

const styles = StyleSheet.create({
  held: { gap: space.m, padding: space.l, borderRadius: radius.l, backgroundColor: colors.warningSoft },
});
