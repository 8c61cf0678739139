import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { apiService } from '../../api/ApiService';
import { useIsUnmounted } from '../../hooks/useIsUnmounted';
import { useLatest } from '../../hooks/useLatest';
import { useOnAppReturn } from '../../hooks/useOnAppReturn';
import { useOneAtATime } from '../../hooks/useOneAtATime';
import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { showYesNoDialog } from '../../platform/alerts/dialogs';
import { invalidateDialogs } from '../../platform/alerts/dialogValidity';
import { isInFront, onForeground } from '../../platform/device/foreground';
import { formatYuan } from '../../services/formats/money';
import type { Routes } from '../../services/navigation/routes';
import { useAskBeforeLeaving } from '../../services/navigation/useAskBeforeLeaving';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import {
  couponsOf,
  letGo,
  noteLeaving,
  presentOf,
  updatePayment,
  type BegunPayment,
} from '../../services/payment/begunPayments';
import { cancelPayment, isLeftOpen, offerToCancel } from '../../services/payment/closeOrder';
import { called, counterPayments, noteEndRead } from '../../services/payment/counterPayments';
import { findPayment, wasRefunded } from '../../services/payment/findPayment';
import { lookUntilKnown, pause } from '../../services/payment/lookUntilKnown';
import {
  useWeChatMiniProgramReturnWhileFocused,
  WECHAT_MP_SCENE_OFFLINE_CASHIER,
} from '../../services/payment/payMiniProgram';
import { pollOfflinePayUntilSettled, type PayOutcome } from '../../services/payment/pollOfflinePay';
import { requestPayment } from '../../services/payment/requestPayment';
import { useAuth } from '../../services/session/AuthContext';
import { sessionState } from '../../services/session/session';

/** By then most money is there: whoever waits longer may have left the other app without paying. */
const PATIENCE_MS = 5000;
/** What comes up while people are on their way to another page isn't read. */
const READING_MS = 2000;
/** Three minutes: after two, an order that isn't there doesn't come any more. */
const MOST_LOOKS = 90;
/** Some ten seconds. */
const LOOKS_FOR_MONEY = 6;
/** As long as any request may take: nobody has to wait for it to go on. */
const LONGEST_LOOK_MS = 30_000;
const NO_NEWS = '还是没有收到回应，请稍后再试。';

interface End {
  outcome: PayOutcome;
  orderNo?: string;
}

/** Looks how a payment has ended, until somebody says; lets people send it again, and cancel it. */
export function usePayOutcome({
  orderNo = '',
  payMode,
  begun,
  said = '',
}: NonNullable<Routes['OfflineCashierPayResult']>) {
  const { isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { busy, run } = useOneAtATime();
  const { busy: isChecking, run: check } = useOneAtATime();
  const [isLong, setLong] = useState(false);
  const [isGivenUp, setGivenUp] = useState(false);
  const [note, setNote] = useState(said);
  const byCoupons = payMode === 'coupon_only';

  // Coupons are taken within the request that yields the number.
  const known: End | undefined = byCoupons && orderNo.trim() ? { outcome: 'success', orderNo } : undefined;
  const search = useLatest(known ? undefined : { orderNo, begun }, lookForEnd);
  const { outcome, orderNo: found = orderNo } = known ?? (search.loading ? undefined : search.latest) ?? {};
  const isOver = outcome !== undefined && outcome !== 'timeout';

  const isUnmounted = useIsUnmounted();
  const lookAgain = async () => {
    // What was asked before they left doesn't know what they have paid since.
    if (!isOver) void search.run();
    if (outcome !== 'closed' || !begun) return;
    // WeChat still shows where to pay, and the money may take a moment.
    const lookForMoney = async () => {
      const end = await endOf(begun);
      return end?.outcome === 'closed' ? undefined : end;
    };
    const isWaiting = () => !isUnmounted.current && sessionState().isLoggedIn;
    const end = await lookUntilKnown(lookForMoney, { isWaiting, mostQuestions: LOOKS_FOR_MONEY });
    if (end) void search.run(async () => end);
  };
  // They may have paid since.
  useOnAppReturn(lookAgain);
  // Without a session nobody was told anything.
  const onSession = useEffectEvent(() => void (outcome && lookAgain()));
  useEffect(() => {
    if (isLoggedIn) onSession();
  }, [isLoggedIn]);

  useWeChatMiniProgramReturnWhileFocused(({ scene, order_no }) => {
    const told = String(order_no ?? '').trim();
    // It may have come back from the payment of a page above this one.
    if (scene !== WECHAT_MP_SCENE_OFFLINE_CASHIER || !told || begun?.thing.payment.kind !== 'wechat') return;
    if (begun.thing.orderNo || !isScreenVisible) return;
    // Whoever has given it up has paid there after all, or may be about to.
    const takeUp = async () => {
      const present = await presentOf(begun);
      const hadNumber = Boolean(present?.thing.orderNo);
      // They have paid that one, and may have read so; they only looked into WeChat once more.
      if (outcome === 'success' && (hadNumber || !present)) return;
      await updatePayment(begun, { orderNo: told, stage: 'open' });
      // What was asked without its number may find the money of another one.
      if (!hadNumber) looks.delete(begun);
      search.retry();
    };
    void takeUp();
  });

  useEffect(() => {
    // Nobody can mean to cancel it any more.
    if (isOver && begun) invalidateDialogs(begun.requestId);
  }, [isOver, begun]);

  // Without a session nobody can do anything about it.
  useAskBeforeLeaving(!isOver && isLoggedIn && !byCoupons && begun !== undefined, async () => {
    // Whoever has just cancelled it waits for nothing.
    let mayLeave = busy;
    await run(async (origin) => void (mayLeave = await askWhetherPaid(origin, begun!)));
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

  const hasRead = useRef<PayOutcome>(undefined);
  // A question lies over the page: on a phone it stays there, whatever has been learnt since.
  const readable = isScreenVisible && !busy && isOver ? outcome : undefined;
  /** Until people have read how it ended, they are reminded. */
  const settle = () => {
    if (!readable || !isInFront() || !begun || hasRead.current === readable) return;
    hasRead.current = readable;
    void noteEndRead(begun, found, readable === 'closed');
  };
  const onRead = useEffectEvent(settle);
  useEffect(() => {
    if (!readable) return undefined;
    let timer = setTimeout(() => onRead(), READING_MS);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      timer = setTimeout(() => onRead(), READING_MS);
    });
    return () => {
      clearTimeout(timer);
      stopListening();
    };
  }, [readable]);

  const onGone = useEffectEvent(() => {
    if (begun && !(isOver && hasRead.current === outcome)) void counterPayments.waitFor(begun);
  });
  useEffect(() => () => onGone(), []);

  return {
    outcome,
    orderNo: found,
    /** There must be a way on, though nobody knows yet. */
    isLong,
    /** People have said that they haven't paid, and can go on, whether or not it is closed yet. */
    isGivenUp,
    busy,
    /** What was heard of the last try, and says nothing of its end. */
    note,
    settle,

    isChecking,
    checkAgain: () =>
      check(async () => {
        setNote('');
        const end = begun && (await endOf(begun));
        if (end) return search.run(async () => end);
        setNote(NO_NEWS);
        search.retry();
      }),

    /** Closes the order, so that its coupons come back. */
    cancel: () =>
      run(async (origin) => {
        if (!begun || !(await offerToCancel(origin, begun, '取消支付'))) return;
        setGivenUp(true);
        // What was found meanwhile stays in sight.
        void search.run();
      }),

    /** The very same once more: the platform takes it once. True, since the page tells how that went. */
    sendAgain: async (smsCode?: string): Promise<true> => {
      await run(async () => {
        if (!begun) return;
        const leaving = await noteLeaving(begun);
        const answer = await requestPayment(leaving, smsCode).finally(() => letGo(leaving));
        if (answer.orderNo) return search.run(async () => ({ outcome: 'success', orderNo: answer.orderNo }));
        if (!answer.requiresLogin) setNote(answer.serverText || (!answer.outcomeUnknown && answer.message) || NO_NEWS);
        // It may have been taken only now.
        search.retry();
      });
      return true;
    },
  };
}

interface Question {
  orderNo: string;
  begun?: BegunPayment;
}

/** By the payment: the latest look for its end. People begin one with each return to its page. */
const looks = new WeakMap<BegunPayment, { tell: (end: End) => void }>();

async function lookForEnd({ orderNo, begun }: Question, isWaiting: () => boolean): Promise<End> {
  if (!begun) return pollOfflinePayUntilSettled(orderNo, apiService.getOfflinePayStatus, { isWaiting });
  return new Promise((resolve) => {
    let end: End | undefined;
    const know = (found: End) => {
      end = found;
      resolve(found);
    };
    const latest = Object.assign(looks.get(begun) ?? {}, { tell: know });
    looks.set(begun, latest);
    // One that hangs keeps no other waiting. What it finds counts whenever it comes, and money also for later looks.
    const ask = async () => {
      const found = await endOf(begun, LONGEST_LOOK_MS);
      if (found) know(found);
      if (found && found.outcome !== 'closed') latest.tell(found);
    };
    const look = () => Promise.race([ask(), pause(PATIENCE_MS)]).then(() => end);
    // Without a session each question would open the sign-in once more.
    const mayAsk = () => !end && isWaiting() && sessionState().isLoggedIn;
    // An order that nobody has told the number of may take its time to appear.
    const mostQuestions = orderNo ? undefined : MOST_LOOKS;
    void lookUntilKnown(look, { isWaiting: mayAsk, mostQuestions }).then(() => resolve(end ?? { outcome: 'timeout' }));
  });
}

async function endOf(begun: BegunPayment, limitMs?: number): Promise<End | undefined> {
  // More may have been learnt of it, such as its number.
  const present = (await presentOf(begun)) ?? begun;
  const { standing, facts } = await findPayment(present, limitMs);
  if (standing === 'paid')
    return { outcome: wasRefunded(facts!) ? 'refunded' : 'success', orderNo: facts!.orderNumber };
  if (standing === 'closed') return { outcome: 'closed', orderNo: facts?.orderNumber };
  const { stage, orderNo } = present.thing;
  // Nothing is left to be closed. An order that nobody knew of then is being paid.
  const isCancelled = stage === 'given up' && standing !== 'unknown' && (!facts || (orderNo && isLeftOpen(present)));
  return isCancelled ? { outcome: 'closed' } : undefined;
}

/** Whoever comes back from another app knows whether they have paid there. False when they stay. */
async function askWhetherPaid(dialogOrigin: DialogOrigin, begun: BegunPayment): Promise<boolean> {
  // They have said so before, or have read how it ended.
  if ((await presentOf(begun))?.thing.stage !== 'open') return true;
  const coupons = couponsOf(begun);
  const text = `如果没有付款，${coupons > 0 ? `取消后立即退回消费券 ${formatYuan(coupons)}` : '取消后不会再扣款'}。`;
  const origin = nameDialogOrigin(called(begun), begun.requestId, dialogOrigin);
  const hasPaid = await showYesNoDialog(origin, '这笔付款还没有结果', text, {
    yes: '已经付款',
    no: '没有付款，取消订单',
  });
  // They go on at once: what can't be closed now is closed later, by the platform itself where WeChat has made it, and money
  // that is there is told wherever they are.
  if (hasPaid) await updatePayment(begun, { stage: 'said paid' });
  else if (hasPaid === false) void cancelPayment(begun);
  return hasPaid !== undefined;
}
