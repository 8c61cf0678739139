import { useEffect, useEffectEvent, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useLatest } from '../../hooks/useLatest';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { useOnReturn } from '../../hooks/useOnReturn';
import { ask, decide } from '../../platform/alerts/ask';
import { withdrawQuestions } from '../../platform/alerts/page';
import { onForeground } from '../../platform/device/foreground';
import { formatYuan } from '../../services/formats/money';
import { useAskBeforeLeaving } from '../../services/navigation/useAskBeforeLeaving';
import { couponsOf, paymentOf, updatePayment } from '../../services/payment/begunPayments';
import { cancelOrder } from '../../services/payment/cancelOrder';
import { counterPayments } from '../../services/payment/counterPayments';
import { cancelInSight } from '../../services/payment/heldCoupons';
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

  // Without a session nobody can do anything about it.
  useAskBeforeLeaving(!isOver && isLoggedIn && orderNo !== '', async () => {
    let mayLeave = false;
    await run(async () => void (mayLeave = await askWhetherPaid(orderNo)));
    return mayLeave;
  });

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
    /** A question lies over the page: on a phone it stays there, whatever has been learnt since. */
    isAsking: busy,
    /** Closes the order, so that its coupons come back. The question that is open finds out how that went. */
    cancel: () =>
      run(async () => {
        const text = '如果刚才已经付款，请不要取消，稍后即可看到结果。';
        if (!(await ask('取消支付', text, { yes: '取消支付', no: '继续等待', danger: true }))) return;
        if ((await cancelInSight(orderNo)) && outcome) retry();
      }),
  };
}

/** Whoever comes back from another app knows whether they have paid there. False when they stay. */
async function askWhetherPaid(orderNo: string): Promise<boolean> {
  const begun = await paymentOf(orderNo);
  if (begun?.thing.isSaidPaid || begun?.thing.stage === 'given up') return true;
  const coupons = begun ? couponsOf(begun) : 0;
  const text = `如果没有付款，${coupons > 0 ? `取消后立即退回消费券 ${formatYuan(coupons)}` : '取消后不会再扣款'}。`;
  const hasPaid = await decide('这笔付款还没有结果', text, { yes: '已经付款', no: '没有付款，取消订单' });
  if (hasPaid === undefined) return false;
  const followUp = async () => {
    if (!hasPaid) await cancelOrder(orderNo);
    else if (begun) await updatePayment(begun, { isSaidPaid: true });
    await counterPayments.lookAround();
  };
  // They go on at once: what can't be closed now is closed later, and money that is there is told wherever they are.
  void followUp();
  return true;
}
