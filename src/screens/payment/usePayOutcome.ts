import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useIsUnmounted } from '../../hooks/useIsUnmounted';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useOnAppReturn } from '../../hooks/useOnAppReturn';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { invalidateDialogs } from '../../platform/alerts/dialogValidity';
import { isAppInForeground, onForeground } from '../../platform/device/foreground';
import { formatYuan } from '../../services/formats/money';
import type { Routes } from '../../services/navigation/routes';
import { useConfirmBeforeLeaving } from '../../services/navigation/useConfirmBeforeLeaving';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { cancelInBackground, confirmAndCancelPayment, needsNoClosing } from '../../services/payment/closeOrder';
import { counterPayments, describePayment, markPaymentResultRead } from '../../services/payment/counterPayments';
import { loadPaymentStatus, wasRefunded } from '../../services/payment/loadPaymentStatus';
import {
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MP_SCENE_OFFLINE_CASHIER,
} from '../../services/payment/payMiniProgram';
import { pause, pollInForeground } from '../../services/payment/pollInForeground';
import { pollOfflinePayUntilSettled, type PayOutcome } from '../../services/payment/pollOfflinePay';
import { sendStoredPayment } from '../../services/payment/sendStoredPayment';
import {
  findStoredPayment,
  reservedCouponsOf,
  saveAsSending,
  unmarkAsSending,
  updateStoredPayment,
  type UnconfirmedPayment,
} from '../../services/payment/unconfirmedPayments';
import { useAuth } from '../../services/session/AuthContext';
import { sessionState } from '../../services/session/session';

/**
 * Most payments are confirmed within this time. A user who waits longer may have left the other app without paying, and
 * is offered a way to cancel.
 */
const SLOW_AFTER_MS = 5000;
/** The outcome must be visible this long to count as read: it may appear just when the user is leaving the page. */
const READ_AFTER_MS = 2000;
/** 90 attempts take three minutes. The server needs at most two minutes to create an order, so none appears later. */
const MAX_ATTEMPTS_WITHOUT_NUMBER = 90;
/** After an order was closed, look for a late payment for about ten seconds. */
const MAX_ATTEMPTS_AFTER_CLOSING = 6;
/** Timeout for a single lookup. It can be long, because the next lookup starts without waiting for it. */
const MAX_LOAD_MS = 30_000;
const NO_RESPONSE_MESSAGE = '还是没有收到回应，请稍后再试。';

interface PayResult {
  outcome: PayOutcome;
  orderNo?: string;
}

/**
 * Polls the server until the outcome of a payment is known. Also lets the user send the payment again, or cancel it.
 */
export function usePayOutcome({
  orderNo = '',
  payMode,
  attempt,
  serverText = '',
}: NonNullable<Routes['OfflineCashierPayResult']>) {
  const { isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { busy, run } = useOneAtATime();
  const { busy: isChecking, run: check } = useOneAtATime();
  const [isSlow, setIsSlow] = useState(false);
  const [hasCancelled, setHasCancelled] = useState(false);
  const [message, setMessage] = useState(serverText);
  const usesOnlyCoupons = payMode === 'coupon_only';

  // Coupons are taken by the request that returns the order number, so a number means that the payment succeeded.
  const known: PayResult | undefined = usesOnlyCoupons && orderNo.trim() ? { outcome: 'success', orderNo } : undefined;
  const lookup = useLatestResult(known ? undefined : { orderNo, attempt }, pollOutcome);
  const { outcome, orderNo: foundOrderNo = orderNo } = known ?? (lookup.isLoading ? undefined : lookup.data) ?? {};
  const isOver = outcome !== undefined && outcome !== 'timeout';

  const isUnmounted = useIsUnmounted();
  const reloadOutcome = async () => {
    // Start a new lookup: the running one may miss a payment that the user has made since leaving the app.
    if (!isOver) void lookup.run();
    if (outcome !== 'closed' || !attempt) return;
    // WeChat's payment page stays open after the order was closed, so the user may have paid there. The money may take
    // a moment to appear.
    const loadLateOutcome = async () => {
      const end = await loadOutcome(attempt);
      return end?.outcome === 'closed' ? undefined : end;
    };
    const end = await pollInForeground(loadLateOutcome, {
      isWaiting: () => !isUnmounted.current && sessionState().isLoggedIn,
      maxAttempts: MAX_ATTEMPTS_AFTER_CLOSING,
    });
    if (end) void lookup.run(async () => end);
  };
  // The user may have paid in the other app, so check the outcome again when they return.
  useOnAppReturn(reloadOutcome);
  // While the user was signed out, the outcome couldn't be loaded, so load it after the next login.
  const onSignedIn = useEffectEvent(() => void (outcome && reloadOutcome()));
  useEffect(() => {
    if (isLoggedIn) onSignedIn();
  }, [isLoggedIn]);

  useWeChatMiniProgramReturnWhileFocused(({ scene, order_no }) => {
    const reportedOrderNo = String(order_no ?? '').trim();
    // Every mounted payment page gets this callback, so ignore a return that belongs to another page, such as one that
    // covers this page.
    if (scene !== WECHAT_MP_SCENE_OFFLINE_CASHIER || !reportedOrderNo || attempt?.info.payment.kind !== 'wechat')
      return;
    if (attempt.info.orderNo || !isScreenVisible) return;
    // The user may have cancelled the payment here and then paid it in WeChat after all, so treat it as open again.
    const followReportedOrder = async () => {
      const present = await findStoredPayment(attempt);
      const hadNumber = Boolean(present?.info.orderNo);
      // The user has already paid, and has only opened WeChat again: keep the successful outcome.
      if (outcome === 'success' && (hadNumber || !present)) return;
      await updateStoredPayment(attempt, { orderNo: reportedOrderNo, stage: 'open' });
      // Lookups that started without the order number may find the order of another payment, so ignore their results
      // from now on.
      if (!hadNumber) latestLookups.delete(attempt);
      lookup.reload();
    };
    void followReportedOrder();
  });

  useEffect(() => {
    // The payment has ended, so a dialog that still asks whether to cancel it no longer applies. Browsers close the
    // dialog. On phones it stays open, but its buttons do nothing.
    if (isOver && attempt) invalidateDialogs(attempt.requestId);
  }, [isOver, attempt]);

  // Don't ask signed-out users: they can't cancel or check the payment.
  useConfirmBeforeLeaving(!isOver && isLoggedIn && !usesOnlyCoupons && attempt !== undefined, async () => {
    // `busy` means that the payment is already being cancelled: let the user leave without another question.
    let mayLeave = busy;
    await run(async (origin) => void (mayLeave = await confirmLeaving(origin, attempt!)));
    return mayLeave;
  });

  const isFirstLookup = outcome === undefined;
  useEffect(() => {
    if (!isFirstLookup) return undefined;
    let timer = setTimeout(setIsSlow, SLOW_AFTER_MS, true);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      setIsSlow(false);
      timer = setTimeout(setIsSlow, SLOW_AFTER_MS, true);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
      setIsSlow(false);
    };
  }, [isFirstLookup]);

  const readOutcome = useRef<PayOutcome>(undefined);
  // Treat the outcome as hidden while an action is running: the action's dialog may cover the outcome. On phones, the
  // app can't close such a dialog.
  const visibleOutcome = isScreenVisible && !busy && isOver ? outcome : undefined;
  /** Records that the user has read the outcome. Until then, the app reports it again on other screens. */
  const markResultRead = () => {
    if (!visibleOutcome || !isAppInForeground() || !attempt || readOutcome.current === visibleOutcome) return;
    readOutcome.current = visibleOutcome;
    void markPaymentResultRead(attempt, foundOrderNo, visibleOutcome === 'closed');
  };
  const onRead = useEffectEvent(markResultRead);
  useEffect(() => {
    if (!visibleOutcome) return undefined;
    let timer = setTimeout(() => onRead(), READ_AFTER_MS);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      timer = setTimeout(() => onRead(), READ_AFTER_MS);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [visibleOutcome]);

  const onUnmount = useEffectEvent(() => {
    if (attempt && !(isOver && readOutcome.current === outcome)) void counterPayments.waitForResult(attempt);
  });
  useEffect(() => () => onUnmount(), []);

  return {
    outcome,
    orderNo: foundOrderNo,
    /** Whether the outcome takes so long that the user must be able to leave or cancel. */
    isSlow,
    /**
     * Whether the user has cancelled the payment. They can go back to the cashier even if the order isn't closed yet.
     */
    hasCancelled,
    busy,
    /** What the server said about the last attempt, or that it didn't answer. This says nothing about the outcome. */
    message,
    markResultRead,

    isChecking,
    checkAgain: () =>
      check(async () => {
        setMessage('');
        const end = attempt && (await loadOutcome(attempt));
        if (end) return lookup.run(async () => end);
        setMessage(NO_RESPONSE_MESSAGE);
        lookup.reload();
      }),

    /** Asks for confirmation, then cancels the payment and returns its coupons. */
    cancel: () =>
      run(async (origin) => {
        if (!attempt || !(await confirmAndCancelPayment(origin, attempt, '取消支付'))) return;
        setHasCancelled(true);
        // Use `run`, which keeps the current outcome on the screen during the request. `retry` would hide it.
        void lookup.run();
      }),

    /**
     * Sends the same request again. Its id makes sure that the server takes the money only once. Always returns true,
     * which closes the SMS dialog: the page itself shows the result.
     */
    sendAgain: async (smsCode?: string): Promise<true> => {
      await run(async () => {
        if (!attempt) return;
        const leaving = await saveAsSending(attempt);
        const response = await sendStoredPayment(leaving, smsCode).finally(() => unmarkAsSending(leaving));
        if (response.orderNo) return lookup.run(async () => ({ outcome: 'success', orderNo: response.orderNo }));
        if (!response.requiresLogin)
          setMessage(response.serverText || (!response.outcomeUnknown && response.message) || NO_RESPONSE_MESSAGE);
        // The server may have taken the payment only now, so look for it again.
        lookup.reload();
      });
      return true;
    },
  };
}

interface OutcomeQuery {
  orderNo: string;
  attempt?: UnconfirmedPayment;
}

/** The latest lookup for each payment. A new lookup starts whenever the user returns to the app. */
const latestLookups = new WeakMap<UnconfirmedPayment, { onFound: (end: PayResult) => void }>();

async function pollOutcome({ orderNo, attempt }: OutcomeQuery, isWaiting: () => boolean): Promise<PayResult> {
  if (!attempt) return pollOfflinePayUntilSettled(orderNo, apiService.getOfflinePayStatus, { isWaiting });
  return new Promise((resolve) => {
    let end: PayResult | undefined;
    const finish = (found: PayResult) => {
      end = found;
      resolve(found);
    };
    const latest = Object.assign(latestLookups.get(attempt) ?? {}, { onFound: finish });
    latestLookups.set(attempt, latest);
    // A slow request doesn't delay the next attempt, but its result still counts. If it finds that the user has paid,
    // later lookups get that result, too.
    const loadOnce = async () => {
      const found = await loadOutcome(attempt, MAX_LOAD_MS);
      if (found) finish(found);
      if (found && found.outcome !== 'closed') latest.onFound(found);
    };
    const loadWithinLimit = () => Promise.race([loadOnce(), pause(SLOW_AFTER_MS)]).then(() => end);
    // Without a session, each request would open the login screen again.
    const isStillWaiting = () => !end && isWaiting() && sessionState().isLoggedIn;
    // If the order number is unknown, the order may appear late, so keep trying for longer.
    const maxAttempts = orderNo ? undefined : MAX_ATTEMPTS_WITHOUT_NUMBER;
    void pollInForeground(loadWithinLimit, { isWaiting: isStillWaiting, maxAttempts }).then(() =>
      resolve(end ?? { outcome: 'timeout' }),
    );
  });
}

async function loadOutcome(attempt: UnconfirmedPayment, limitMs?: number): Promise<PayResult | undefined> {
  // The stored payment may have newer data than the page, such as the order number.
  const present = (await findStoredPayment(attempt)) ?? attempt;
  const { status, details } = await loadPaymentStatus(present, limitMs);
  if (status === 'paid')
    return { outcome: wasRefunded(details!) ? 'refunded' : 'success', orderNo: details!.orderNumber };
  if (status === 'closed') return { outcome: 'closed', orderNo: details?.orderNumber };
  const { stage, orderNo } = present.info;
  // A cancelled payment counts as closed if no order is known, or if its known order needn't be closed. But if an order
  // has appeared since the user cancelled, the user is paying it in WeChat, so the payment isn't closed.
  const isCancelled =
    stage === 'given up' && status !== 'unknown' && (!details || (orderNo && needsNoClosing(present)));
  return isCancelled ? { outcome: 'closed' } : undefined;
}

/** Asks users who leave the page whether they have paid in the other app. Returns false if they stay. */
async function confirmLeaving(dialogOrigin: DialogOrigin, attempt: UnconfirmedPayment): Promise<boolean> {
  // The user has already answered this question, or has read the result.
  if ((await findStoredPayment(attempt))?.info.stage !== 'open') return true;
  const coupons = reservedCouponsOf(attempt);
  const text = `如果没有付款，${coupons > 0 ? `取消后立即退回消费券 ${formatYuan(coupons)}` : '取消后不会再扣款'}。`;
  const origin = nameDialogOrigin(describePayment(attempt), attempt.requestId, dialogOrigin);
  const hasPaid = await showYesNoDialog(origin, '这笔付款还没有结果', text, {
    yes: '已经付款',
    no: '没有付款，取消订单',
  });
  if (hasPaid === undefined) return false;
  // Store the answer before the page closes: the cashier below it then knows whether the user may have paid.
  await updateStoredPayment(attempt, { stage: hasPaid ? 'user says paid' : 'given up' });
  // Don't wait for the server, so that the user can leave at once. If the order can't be closed now, it is closed
  // later: by the server if WeChat created the order, otherwise by the app. If the payment succeeded, a dialog says so
  // on any screen.
  if (!hasPaid) void cancelInBackground(attempt);
  return true;
}
