import { nameDialogOrigin, type DialogOrigin } from '../../platform/alerts/dialogOrigin';
import { isAppInForeground, onForeground } from '../../platform/device/foreground';
import { createSerialQueue } from '../exactlyOnce/createSerialQueue';
import {
  msSinceSent,
  wasPaymentResent,
  type createUnconfirmedStore,
  type Unconfirmed,
} from '../exactlyOnce/unconfirmed';
import { sessionState } from '../session/session';
import { showToast } from '../toast';
import { OFFLINE_PAY_POLL_INTERVAL_MS, pause, pollInForeground } from './pollInForeground';

/**
 * The status of a payment on the server:
 * - `paid`: the money has arrived, and the purchase is complete
 * - `owed`: the money has arrived, but the purchase isn't complete, for example because its order is missing
 * - `closed`: nothing was paid, and nothing can be paid any more. Also for an old payment whose group buy has failed
 * - `open`: the user can still pay, or the money is on its way
 * - `none`: the server knows of no such payment. It may still appear, but it needn't block another payment for long
 * - `unknown`: the server didn't answer
 */
export type PaymentStatus = 'paid' | 'owed' | 'closed' | 'open' | 'none' | 'unknown';

/** The status of a payment, and the record that the server returned for it, such as the order. */
export interface PaymentStatusResult<Facts = undefined> {
  status: Exclude<PaymentStatus, 'owed'>;
  details?: Facts;
}

/** What the tracker itself stores with each payment. */
export interface TrackedPayment {
  /**
   * The user knows that this payment may still succeed, and wants to make another one all the same. They aren't asked
   * again.
   */
  isAccepted?: boolean;
}

/** What differs between payments at shops, in the mall and for group buys. */
interface TrackerOptions<Info extends TrackedPayment, Facts> {
  /** Keeps the payments on the phone, because the phone may end the app while the user pays in another one. */
  storedPayments: ReturnType<typeof createUnconfirmedStore<Info>>;
  /** Returns the payment's name for dialogs, such as "08:30 向「慢时光咖啡」支付的 ¥25.00". */
  describePayment: (payment: Unconfirmed<Info>) => string;
  loadStatus: (payment: Unconfirmed<Info>) => Promise<PaymentStatusResult<Facts>>;
  /**
   * Returns whether the payment must be kept however old it is, for example because it reserves coupons. Other unpaid
   * payments are removed after a day.
   */
  neverExpires?: (payment: Unconfirmed<Info>, details?: Facts) => boolean;
  /**
   * Completes the purchase once the money has arrived, for example by creating the order. Returns false if this must be
   * tried again. If `isUserWaiting`, it also tells the user what went wrong.
   */
  fulfil?: (
    payment: Unconfirmed<Info>,
    details: Facts | undefined,
    isUserWaiting: boolean,
    origin: DialogOrigin,
  ) => Promise<boolean>;
  /**
   * Tells the user that the payment succeeded, and resolves once they have read it. Resolves with false if a page shows
   * the result instead; that page then removes the payment.
   */
  showPaid: (origin: DialogOrigin, payment: Unconfirmed<Info>, details?: Facts) => Promise<void | false>;
  /** Called if a payment was closed while the user was waiting for it. */
  showClosed?: (origin: DialogOrigin, details?: Facts) => void;
  showTimeout?: (origin: DialogOrigin, payment: Unconfirmed<Info>) => void;
  /**
   * Asks whether the user wants to pay although an earlier payment has succeeded or still may. Returns false if they
   * don't want to or must not. Only needed if `checkEarlierPayments` is used.
   */
  confirmPayAgain?: (
    origin: DialogOrigin,
    payment: Unconfirmed<Info>,
    status: 'owed' | 'open' | 'unknown',
    details: Facts | undefined,
  ) => Promise<boolean>;
}

/** How long after Alipay or WeChat was opened the app still expects the user to return with a payment. */
export const MAX_APP_VISIT_MS = 360_000;

const DAY_MS = 24 * 60 * 60 * 1000;
/** How long a dialog may take to appear: its text may need data from the storage. */
const ALERT_DELAY_MS = 1000;
/**
 * How long the user has to wait for the result after returning from the other app. Most payments are confirmed by then.
 */
const MAX_BLOCKING_MS = 5000;
/** A new payment may take a moment to appear on the server, so check again after these delays. */
const RETRY_DELAYS_MS = [0, 1200, 3500, 7000];

/**
 * Tracks payments that the user makes in another app, such as Alipay or WeChat, until the result is known.
 *
 * The other app may report the result, return without it, or never return. So its report is only a reason to check: the
 * server alone decides.
 *
 * The tracker lives outside the screens, because users leave them while they pay. Each result is shown only once,
 * whichever part of the app finds it first, but again if the user tries to pay once more.
 */
export function createPaymentTracker<Info extends TrackedPayment, Facts = undefined>(
  options: TrackerOptions<Info, Facts>,
) {
  type Payment = Unconfirmed<Info>;
  type Outcome = { status: PaymentStatus; details?: Facts };
  const { storedPayments } = options;
  const runInOrder = createSerialQueue();
  const listeners = new Set<() => void>();
  const endListeners = new Set<(payment: Payment, status: 'paid' | 'closed') => void>();
  /** The latest wait for each payment, by request id. While `isBlocking` is true, the user can't start another payment. */
  const activeWaits = new Map<string, { payment: Payment; isBlocking: boolean }>();
  /** Cached, because `useSyncExternalStore` needs the same array until something changes. */
  let blockingPayments: Payment[] = [];
  /** Request ids of payments whose result is on the screen, but not read yet. */
  const unreadReports = new Set<string>();
  /** When this app instance last showed the result of each payment, by request id. */
  const reportedAt = new Map<string, number>();

  const updateBlockingPayments = () => {
    blockingPayments = [...activeWaits.values()].filter(({ isBlocking }) => isBlocking).map(({ payment }) => payment);
    for (const listener of listeners) listener();
  };
  /**
   * For each payment, by request id: the button press that opened the other app. Later dialogs about the payment belong
   * to this press.
   */
  const dialogOrigins = new Map<string, DialogOrigin>();
  const dialogOriginOf = (payment: Payment, origin = dialogOrigins.get(payment.requestId)) =>
    nameDialogOrigin(options.describePayment(payment), payment.requestId, origin);

  const stopWaiting = ({ requestId }: Payment) => {
    if (activeWaits.delete(requestId)) updateBlockingPayments();
  };
  const findStored = async ({ requestId }: Payment) =>
    (await storedPayments.list()).find((open) => open.requestId === requestId);

  const stopTracking = async (payment: Payment) => {
    stopWaiting(payment);
    return storedPayments.remove(payment);
  };

  /**
   * Loads the payment's status. If the payment succeeded, tells the user, and stops tracking it when they have read
   * that.
   *
   * Also stops tracking a payment that is closed, or still unpaid after a day unless `neverExpires` keeps it.
   */
  const checkAndReport = async (known: Payment, isUserWaiting = false): Promise<Outcome> => {
    // The stored payment may have newer data than the caller's copy.
    const payment = (await findStored(known)) ?? known;
    const response = await options.loadStatus(payment);
    const { status } = response;
    if (status === 'unknown') return response;
    if (status === 'paid' || status === 'closed') return reportEnd(payment, response, isUserWaiting);
    if (Date.now() - payment.begunAt <= DAY_MS || options.neverExpires?.(payment, response.details)) return response;
    await stopTracking(payment);
    return { status: 'closed' };
  };

  /**
   * Shows a result, and removes the payment only when the user has read it. If the app is closed earlier, the result
   * must be shown again, or the user might pay twice.
   */
  const showUntilRead = async (payment: Payment, showMessage: () => Promise<void | false>): Promise<void> => {
    const { requestId, owner } = payment;
    // The user's session has ended: another user must not see this result.
    if (owner !== sessionState().userKey) return;
    unreadReports.add(requestId);
    reportedAt.set(requestId, Date.now());
    if ((await showMessage()) !== false) await storedPayments.markRead(payment);
    unreadReports.delete(requestId);
  };

  /**
   * Reports how a payment has ended. Reports run one at a time, because several callers may find the same result at
   * once.
   */
  const reportEnd = (payment: Payment, firstResult: PaymentStatusResult<Facts>, isUserWaiting: boolean) =>
    runInOrder(async (): Promise<Outcome> => {
      const open = await findStored(payment);
      if (!open || unreadReports.has(open.requestId)) return firstResult;
      // Check a closed payment again, with the latest stored data: another check may have found in the meantime that it
      // was paid. For example, the app itself closes an order in the mall after it was paid.
      const response = firstResult.status === 'closed' ? await options.loadStatus(open) : firstResult;
      const { status, details } = response;
      if (status !== 'paid' && status !== 'closed') return response;
      if (
        status === 'paid' &&
        options.fulfil &&
        !(await options.fulfil(open, details, isUserWaiting, dialogOriginOf(open)))
      )
        return { status: 'owed', details };
      const wasExpected = activeWaits.has(open.requestId);
      if (status === 'paid') stopWaiting(open);
      else if (!(await stopTracking(open))) return response;
      for (const listener of endListeners) listener(open, status);
      if (status === 'paid') void showUntilRead(open, () => options.showPaid(dialogOriginOf(open), open, details));
      else if (wasExpected) options.showClosed?.(dialogOriginOf(open), details);
      return response;
    });

  /**
   * Polls until the payment has ended or all attempts are used up, even if the user leaves the screen. After returning
   * to the app, the user has to wait for the result for a few seconds at most.
   */
  const waitForResult = async (payment: Payment, isScreenVisible = () => false): Promise<void> => {
    const wait = { payment, isBlocking: true };
    activeWaits.set(payment.requestId, wait);
    updateBlockingPayments();
    const isWaiting = () => activeWaits.get(payment.requestId) === wait && sessionState().userKey === payment.owner;
    const unblock = () => {
      if (!isAppInForeground()) return;
      // The payment button comes back now, so tell the user that they may have paid already.
      if (wait.isBlocking && isWaiting() && isScreenVisible())
        showToast('支付结果确认中，已付款请勿重复支付', 'failed');
      wait.isBlocking = false;
      updateBlockingPayments();
    };
    // Start the timer now, because the user may never have left the app. It starts again when they return.
    let timer = setTimeout(unblock, MAX_BLOCKING_MS);
    const stopListening = onForeground(() => {
      clearTimeout(timer);
      timer = setTimeout(unblock, MAX_BLOCKING_MS);
    });

    const checkForEnd = async () => {
      const { status } = await checkAndReport(payment, true);
      return status === 'paid' || status === 'closed' || status === 'owed' ? status : undefined;
    };
    await pause(OFFLINE_PAY_POLL_INTERVAL_MS);
    const end = await pollInForeground(checkForEnd, { isWaiting });
    // Users who have left the screen don't need this message.
    if (!end && isWaiting() && isScreenVisible())
      options.showTimeout?.(dialogOriginOf(payment), (await findStored(payment)) ?? payment);
    clearTimeout(timer);
    stopListening();
    if (activeWaits.get(payment.requestId) === wait) stopWaiting(payment);
  };

  /**
   * Checks an earlier payment after the user has pressed a payment button. If that payment succeeded, always tells the
   * user, so that they know why no new payment starts.
   */
  const checkBeforeNextPayment = async (payment: Payment, origin?: DialogOrigin): Promise<Outcome> => {
    const pressedAt = Date.now();
    const outcome = await checkAndReport(payment, true);
    // Show the result even if it was shown before the press: that dialog is closed by now, since it would have covered
    // the button.
    const isTold = (reportedAt.get(payment.requestId) ?? 0) > pressedAt - ALERT_DELAY_MS;
    if (outcome.status === 'paid' && !isTold)
      void showUntilRead(payment, () => options.showPaid(dialogOriginOf(payment, origin), payment, outcome.details));
    return outcome;
  };

  /** Returns whether the payment succeeded, or its result was shown, while the user was answering a question. */
  const wasPaidMeanwhile = async (payment: Payment, before: PaymentStatus) => {
    const { status } = await checkAndReport(payment);
    if (status === 'paid' || status === 'owed') return status !== before;
    return status !== 'closed' && !(await findStored(payment));
  };

  let runningCheck: Promise<void> | undefined;
  let attempts = 0;
  let skipDelay = () => {};
  const checkAllWithRetries = async () => {
    while (attempts < RETRY_DELAYS_MS.length) {
      const ms = RETRY_DELAYS_MS[attempts]!;
      attempts += 1;
      if (ms > 0) await Promise.race([pause(ms), new Promise<void>((resolve) => (skipDelay = resolve))]);
      if (!sessionState().isLoggedIn) return;
      let mayEndSoon = false;
      for (const payment of await storedPayments.list()) {
        const { status } = await checkAndReport(payment);
        mayEndSoon ||= ['open', 'none', 'unknown'].includes(status) && msSinceSent(payment) < MAX_APP_VISIT_MS;
      }
      if (!mayEndSoon) return;
    }
  };

  return {
    /** Returns the payments that the user has to wait for. Made for `useSyncExternalStore`. */
    getBlockingPayments: () => blockingPayments,
    subscribe: (listener: () => void) => {
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
    onEnd: (listener: (payment: Payment, status: 'paid' | 'closed') => void) => {
      endListeners.add(listener);
      return () => void endListeners.delete(listener);
    },
    checkAndReport,
    checkBeforeNextPayment,
    stopTracking,
    waitForResult,

    /** Checks all tracked payments: when the app starts, when the user returns to it, and when a screen shows them. */
    checkAndReportAll: (): Promise<void> => {
      // Several screens may call this at the same time. A later call ends the current delay, so that a user who comes
      // back or presses a button gets an answer at once.
      attempts = runningCheck ? 1 : 0;
      skipDelay();
      runningCheck ??= checkAllWithRetries().finally(() => (runningCheck = undefined));
      return runningCheck;
    },

    /**
     * Stores the payment, then opens the other app for it. If the other app doesn't open, restores the previous state
     * and throws the reason.
     *
     * With `origin`, the tracker also waits for the result. Leave it out if the payment has a result page of its own.
     */
    payInOtherApp: async (payment: Payment, open: () => Promise<void>, origin?: DialogOrigin): Promise<void> => {
      const before = await findStored(payment);
      // Reset `isAccepted`: this payment may succeed after all, because the other app opens for it again. So the user
      // must be asked again before they start another payment.
      const info = { ...payment.info, isAccepted: undefined };
      const now = Date.now();
      await storedPayments.save({ ...payment, info, begunAt: before?.begunAt ?? now, sentAt: now });
      try {
        await open();
      } catch (error) {
        await (before ? storedPayments.save(before) : storedPayments.remove(payment));
        throw error;
      }
      if (!origin) return;
      dialogOrigins.set(payment.requestId, origin);
      void waitForResult(payment, origin.isPageVisible);
    },

    /** Called when the other app returns and says whether the user has paid. */
    handleReturn: async (payment: Payment, saysPaid: boolean): Promise<void> => {
      const { status } = await checkAndReport(payment);
      // Whether the other app and the server agree that nothing was paid. But the other app only knows the last
      // attempt. So a payment that was sent more than once is kept: an earlier attempt may still succeed.
      const isOver = !saysPaid && (status === 'open' || status === 'none');
      const open = await findStored(payment);
      if (isOver && open && !wasPaymentResent(open)) await stopTracking(open);
    },

    /**
     * Returns whether the user may make a new payment although these earlier ones exist, and asks them if necessary.
     *
     * The user isn't asked about an unpaid payment for which `isSame` returns true: the server then treats the new
     * payment as a repetition of the earlier one, and can't take the money twice.
     */
    checkEarlierPayments: async (
      origin: DialogOrigin,
      earlier: Payment[],
      isSame: (payment: Payment, status: PaymentStatus) => boolean = () => false,
    ): Promise<boolean> => {
      for (const payment of earlier) {
        const { status, details } = await checkBeforeNextPayment(payment, origin);
        if (status === 'paid') return false;
        const { isAccepted } = ((await findStored(payment)) ?? payment).info;
        if (status === 'closed' || status === 'none' || isAccepted) continue;
        if (status !== 'owed' && isSame(payment, status)) continue;
        if (!(await options.confirmPayAgain?.(dialogOriginOf(payment, origin), payment, status, details))) return false;
        if (await wasPaidMeanwhile(payment, status)) return false;
        const known = await findStored(payment);
        if (known) await storedPayments.save({ ...known, info: { ...known.info, isAccepted: true } });
      }
      return true;
    },
  };
}
