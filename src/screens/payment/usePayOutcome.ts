import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useLatest } from '../../hooks/useLatest';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useOnReturn } from '../../hooks/useOnReturn';
import { ask } from '../../platform/alerts/ask';
import { withdrawQuestions } from '../../platform/alerts/page';
import { onForeground } from '../../platform/device/foreground';
import { cancelOrder, tellNotCancelled } from '../../services/payment/heldCoupons';
import { pollOfflinePayUntilSettled, type PayOutcome } from '../../services/payment/pollOfflinePay';
import { useAuth } from '../../services/session/AuthContext';

/** By then most money is there: whoever waits longer may have left the other app without paying. */
const PATIENCE_MS = 5000;

/** Asks how a payment in another app ended, until somebody says; `known` where that needs no question. */
export function usePayOutcome(orderNo: string, known?: PayOutcome) {
  const { isLoggedIn } = useAuth();
  const { busy, run } = useOneAtATime();
  const [isLong, setLong] = useState(false);
  const { latest, loading, retry } = useLatest(known ? undefined : orderNo, async (wanted, isWaiting) => {
    const { outcome } = await pollOfflinePayUntilSettled(wanted, apiService.getOfflinePayStatus, { isWaiting });
    return outcome;
  });
  const outcome = known ?? (loading ? undefined : latest);

  const lookAgain = () => {
    if (outcome === 'timeout') retry();
  };
  // They may have paid since.
  useOnReturn(lookAgain);
  // Without a session nobody was told anything.
  const onSession = useEffectEvent(lookAgain);
  useEffect(() => {
    if (isLoggedIn) onSession();
  }, [isLoggedIn]);

  const isOver = outcome !== undefined && outcome !== 'timeout';
  useEffect(() => {
    // Nobody can mean to cancel it any more.
    if (isOver) withdrawQuestions();
  }, [isOver]);

  const isWaiting = outcome === undefined;
  useEffect(() => {
    if (!isWaiting) return undefined;
    let timer = setTimeout(setLong, PATIENCE_MS, true);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      setLong(false);
      timer = setTimeout(setLong, PATIENCE_MS, true);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
      setLong(false);
    };
  }, [isWaiting]);

  return {
    outcome,
    /** There must be a way on, though nobody knows yet. */
    isLong,
    checkAgain: retry,
    cancelling: busy,
    /** Closes the order, so that its coupons come back. The question that is open finds out how that went. */
    cancel: () =>
      run(async () => {
        const text = '如果刚才已经付款，请不要取消，稍后即可看到结果。';
        if (!(await ask('取消支付', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
        const standing = await cancelOrder(orderNo);
        if (standing === 'open' || standing === 'unknown') tellNotCancelled();
        else if (outcome) retry();
      }),
  };
}
