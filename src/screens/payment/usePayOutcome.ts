import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useLeft } from '../../hooks/useLeft';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { ask } from '../../platform/alerts/ask';
import { onForeground } from '../../platform/device/foreground';
import { closeOrder } from '../../services/payment/counterPayments';
import { pollOfflinePayUntilSettled, type PayOutcome } from '../../services/payment/pollOfflinePay';

/** By then most money is there: whoever waits longer may have left the other app without paying. */
const PATIENCE_MS = 5000;

/** Asks how a payment in another app ended, until somebody says; `known` where that needs no question. */
export function usePayOutcome(orderNo: string, known?: PayOutcome) {
  const left = useLeft();
  const [outcome, setOutcome] = useState(known);
  const [isLong, setLong] = useState(false);
  const { busy, run } = useOneAtATime();

  const check = () =>
    void pollOfflinePayUntilSettled(orderNo, apiService.getOfflinePayStatus, {
      isWaiting: () => !left.current,
    }).then((answer) => setOutcome(answer.outcome));
  const checkAgain = () => {
    setOutcome(undefined);
    check();
  };
  const begin = useEffectEvent(() => {
    if (!known) check();
  });
  useEffect(() => begin(), []);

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

  const isUnknown = outcome === 'timeout' && !known;
  const lookAgain = useEffectEvent(checkAgain);
  useEffect(() => {
    // The questions may have been used up while people were still paying.
    if (isUnknown) return onForeground(() => lookAgain());
    return undefined;
  }, [isUnknown]);

  return {
    outcome,
    /** There must be a way on, though nobody knows yet. */
    isLong,
    checkAgain,
    cancelling: busy,
    /** Closes the order, so that its coupons come back. The question that is open finds out how that went. */
    cancel: () =>
      run(async () => {
        const text = '如果刚才已经付款，请不要取消，稍后即可看到结果。';
        if (!(await ask('取消支付', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
        await closeOrder(orderNo);
        if (outcome) checkAgain();
      }),
  };
}
