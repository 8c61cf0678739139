/*
 * Lists unpaid payments that hold coupons, each with a button to cancel it. The list is loaded
 * when the screen becomes visible and again when the app returns to the foreground, and an ended
 * payment is taken out without loading. What is drawn is that list minus the payments being
 * cancelled, so two states decide whether a row shows.
 */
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
import { loadHeldCoupons, type HeldCoupons as Held } from '../../services/payment/heldCoupons';

/** Beside a balance of coupons: what unpaid payments keep of them, and the way to have it back. Mostly nothing. */
export function HeldCoupons({ onReturned }: { onReturned?: () => void }) {
  const isScreenVisible = useIsScreenVisible();
  const [held, setHeld] = useState<Held[]>([]);
  /** They are gone at once: nothing may move under the next press when their orders are closed. */
  const [beingCancelled, setBeingCancelled] = useState<string[]>([]);

  // Ends of payments that aren't in the list are ignored, so `onReturned` runs only for one that
  // was listed here. As an effect event it reads the latest `held`, though the subscription below
  // is made just once.
  const hearEnd = useEffectEvent((requestId: string) => {
    if (!held.some(({ begun }) => begun.requestId === requestId)) return;
    setHeld(held.filter(({ begun }) => begun.requestId !== requestId));
    onReturned?.();
  });
  useEffect(() => counterPayments.onEnd(({ requestId }) => hearEnd(requestId)), []);

  useEffect(() => {
    if (!isScreenVisible) return undefined;
    // An answer that arrives after the screen was hidden or unmounted is dropped, so it can't
    // replace a newer list.
    let isHere = true;
    const lookAround = async () => {
      const found = await loadHeldCoupons();
      if (isHere) setHeld(found);
    };
    void lookAround();
    const stopListening = onForeground(() => void lookAround());
    return () => {
      isHere = false;
      stopListening();
    };
  }, [isScreenVisible]);

  const cancel = async ({ begun, text }: Held) => {
    const { requestId } = begun;
    // Handed over as a callback, so the row doesn't vanish merely because the button was pressed.
    // The updater form keeps the other ids when several payments are cancelled at once.
    const hide = () => setBeingCancelled((ids) => [...ids, requestId]);
    await confirmAndCancelPayment(createDialogOrigin(), begun, '上一笔支付尚未完成', text, hide);
    // What couldn't be closed still keeps its coupons.
    setBeingCancelled((ids) => ids.filter((id) => id !== requestId));
  };

  // With payments A and B held and A being cancelled, only B is drawn; A returns if it is still in
  // `held` once its id is removed.
  const shown = held.filter(({ begun }) => !beingCancelled.includes(begun.requestId));
  return shown.map((each) => (
    <View key={each.begun.requestId} style={styles.held}>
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
