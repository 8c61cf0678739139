/*
 * Checks the payment tracker from the outside: which results it shows, how often, what stays
 * stored and when the user may pay again. A shared tracker gets small fakes that read `status` and
 * append to `shownMessages`. A test saves a payment or sends it through `payInOtherApp`, sets
 * `status` to the server's answer, moves the fake clock if needed, and then compares the messages
 * or the stored list. One test builds trackers of its own to imitate a restart of the app.
 */
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { createUnconfirmedRequest, createUnconfirmedStore } from '../exactlyOnce/unconfirmed';
import { login, logout } from '../session/session';
import { currentToast } from '../toast';
import { createPaymentTracker, type PaymentStatusResult, type TrackedPayment } from './paymentTracker';

const DAY_MS = 86_400_000;
interface Bought extends TrackedPayment {
  what: string;
}

const createPayment = (what: string) => createUnconfirmedRequest<Bought>({ what });
const storedPayments = createUnconfirmedStore<Bought>('@test:payments');
const shownMessages: string[] = [];
/**
 * Read again on each default `loadStatus` call, so changing it in the middle of a test changes
 * what the next check finds.
 */
let status: PaymentStatusResult['status'] = 'open';
const loadStatus = jest.fn(async (): Promise<PaymentStatusResult> => ({ status }));
const confirmPayAgain = jest.fn(async () => true);
const payments = createPaymentTracker<Bought>({
  storedPayments,
  describePayment: ({ info }) => info.what,
  loadStatus,
  neverExpires: ({ info }) => info.what.includes('coupons'),
  // Resolves at once, which the tracker takes as the user having read the message. So a paid
  // payment leaves the store without a further step.
  showPaid: async () => void shownMessages.push('paid'),
  showClosed: () => shownMessages.push('closed'),
  showTimeout: () => shownMessages.push('late'),
  confirmPayAgain,
});
const isStored = async () => (await storedPayments.list()).length > 0;
const openApp = async () => {};
const pressOrigin = createDialogOrigin();

beforeEach(async () => {
  // Also freezes `Date.now()`, so ages and the tracker's `reportedAt` times change only when a
  // test advances the clock.
  jest.useFakeTimers();
  await storage.clear();
  // The tracker needs a session: `checkAndReportAll` stops early without one, and a paid result is
  // shown only to the payment's owner.
  await login('token', { phone: '13800000001' });
  shownMessages.length = 0;
  currentToast.setState(undefined, true);
  status = 'open';
  // `mockClear` forgets the recorded calls but keeps the implementation, so `loadStatus` still
  // returns `status`.
  loadStatus.mockClear();
  confirmPayAgain.mockClear();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['paid', ['paid']],
  ['closed', ['closed']],
] as const)('shows the result only once when the user returns from the payment app: %s', async (end, words) => {
  const payment = createPayment('coffee');
  await payments.payInOtherApp(payment, openApp, pressOrigin);
  expect(payments.getBlockingPayments()).toEqual([payment]);
  status = end;
  // The first poll comes 2000 ms after the other app was opened. It reports the end while the wait
  // is still active, which `showClosed` depends on: a closed payment nobody waits for ends
  // silently.
  await jest.advanceTimersByTimeAsync(2000);
  await Promise.all([
    payments.checkAndReport(payment),
    payments.checkAndReportAll(),
    payments.handleReturn(payment, true),
  ]);
  expect(shownMessages).toEqual(words);
  expect(payments.getBlockingPayments()).toEqual([]);
  expect(await isStored()).toBe(false);
});

test('shows the success of a payment only once if the user quickly starts the next one', async () => {
  const payment = createPayment('coffee');
  await storedPayments.save(payment);
  status = 'paid';
  // The reports queue up, and the later ones find the payment unread or gone.
  // `checkBeforeNextPayment` could still show it by itself, but `reportedAt` is within a second of
  // the press, so it counts as told.
  await Promise.all([
    payments.checkAndReport(payment),
    payments.checkBeforeNextPayment(payment),
    payments.checkAndReportAll(),
  ]);
  expect(shownMessages).toEqual(['paid']);
});

test('shows the success message again if the user closed the app before reading it', async () => {
  let read = () => {};
  // Each run has its own `unreadReports` and `reportedAt`, as after a restart. Only the stored
  // payments carry over.
  const newRun = () =>
    createPaymentTracker<Bought>({
      storedPayments,
      describePayment: ({ info }) => info.what,
      loadStatus,
      showPaid: () => new Promise<void>((resolve) => (read = resolve)).then(() => void shownMessages.push('read')),
      confirmPayAgain,
    });
  const payment = createPayment('coffee');
  await storedPayments.save(payment);
  status = 'paid';
  await newRun().checkAndReportAll();
  expect(await isStored()).toBe(true);
  const next = newRun();
  await next.checkAndReportAll();
  // The second run's message is still unread, so this check must neither show another one nor
  // allow a new payment.
  expect(await next.checkEarlierPayments(pressOrigin, [payment])).toBe(false);
  // `read` now belongs to the second run's message. The first one stays unread for good, hence a
  // single 'read' below.
  read();
  await jest.advanceTimersByTimeAsync(0);
  expect(shownMessages).toEqual(['read']);
  expect(await isStored()).toBe(false);
});

test("reports a successful payment although the phone's storage is full", async () => {
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  jest.spyOn(storage, 'setItem').mockRejectedValueOnce(new Error('QuotaExceededError'));
  await payments.payInOtherApp(createPayment('coffee'), openApp, pressOrigin);
  status = 'paid';
  await jest.advanceTimersByTimeAsync(2000);
  // `reportEnd` shows nothing for a payment that the store doesn't list. So this also requires the
  // store to keep listing the payment after the failed write.
  expect(shownMessages).toEqual(['paid']);
  expect(await isStored()).toBe(false);
});

test("keeps a payment that may already be paid if Alipay or WeChat can't be opened a second time", async () => {
  const fail = async () => {
    throw new Error('not installed');
  };
  const payment = createPayment('coffee');
  // Nothing was stored before, so the failed opening removes the new entry. In the second attempt
  // below, the earlier entry is put back instead.
  await expect(payments.payInOtherApp(payment, fail, pressOrigin)).rejects.toThrow('not installed');
  expect(await isStored()).toBe(false);
  // The user may have paid when the other app was opened the last time.
  await storedPayments.save(payment);
  await expect(payments.payInOtherApp(payment, fail, pressOrigin)).rejects.toThrow('not installed');
  expect(await isStored()).toBe(true);
});

test.each([
  ['paid', 'unknown', true],
  ['paid', 'open', true],
  ['not paid', 'unknown', true],
  ['not paid', 'open', false],
] as const)(
  'forgets a payment only if it is certainly unpaid: payment app "%s", server "%s"',
  async (word, says, stays) => {
    const payment = createPayment('coffee');
    await storedPayments.save(payment);
    status = says;
    // Only "not paid" together with 'open' proves that nothing was paid. With 'unknown' the server
    // hasn't confirmed it, and if the other app says "paid", the money may be on its way.
    await payments.handleReturn(payment, word === 'paid');
    expect(await isStored()).toBe(stays);
    expect(shownMessages).toEqual([]);
  },
);

test.each([
  [true, ['late']],
  [false, []],
])('shows that a payment takes too long only if its page is still open: %s', async (isHere, words) => {
  await payments.payInOtherApp(createPayment('coffee'), openApp, { ...pressOrigin, isPageVisible: () => isHere });
  // Polling starts after 2000 ms and makes 45 attempts with 44 pauses between them, so the last is
  // at 2000 + 44 × 2000 = 90,000 ms. Running out of attempts ends the wait but keeps the payment
  // stored.
  await jest.advanceTimersByTimeAsync(120_000);
  expect(loadStatus).toHaveBeenCalledTimes(45);
  expect(shownMessages).toEqual(words);
  expect(payments.getBlockingPayments()).toEqual([]);
  expect(await isStored()).toBe(true);
});

test('lets the user continue after five seconds without a payment result', async () => {
  await payments.payInOtherApp(createPayment('coffee'), openApp, pressOrigin);
  await jest.advanceTimersByTimeAsync(5000);
  expect(payments.getBlockingPayments()).toEqual([]);
  status = 'paid';
  // Unblocking doesn't end the polling: after the polls at 2000 and 4000 ms, the one at 6000 ms
  // finds the payment.
  await jest.advanceTimersByTimeAsync(2000);
  expect(shownMessages).toEqual(['paid']);
});

test('checks a payment at once when the user returns to the app', async () => {
  await storedPayments.save(createPayment('coffee'));
  void payments.checkAndReportAll();
  await jest.advanceTimersByTimeAsync(5000);
  // The delays add up: checks run at 0, 1200 and 4700 ms, and the next would be due at 11,700 ms.
  expect(loadStatus).toHaveBeenCalledTimes(3);
  void payments.checkAndReportAll();
  await jest.advanceTimersByTimeAsync(0);
  // The second call joins the running check and cuts its 7000 ms delay short. It also sets
  // `attempts` back to 1, so the delays of 1200, 3500 and 7000 ms follow again: 4 + 3 = 7 checks.
  expect(loadStatus).toHaveBeenCalledTimes(4);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(loadStatus).toHaveBeenCalledTimes(7);
});

test.each([
  ['is still on the page', pressOrigin, '支付结果确认中，已付款请勿重复支付'],
  ['has left the page', { ...pressOrigin, isPageVisible: () => false }, undefined],
])('warns against paying twice when the payment button comes back: the user %s', async (_, origin, text) => {
  await payments.payInOtherApp(createPayment('coffee'), openApp, origin);
  await jest.advanceTimersByTimeAsync(4900);
  expect(currentToast.getState()).toBeUndefined();
  // Crosses the 5000 ms limit. The button comes back in both cases, but the toast depends on the
  // page being visible.
  await jest.advanceTimersByTimeAsync(200);
  expect(payments.getBlockingPayments()).toEqual([]);
  expect(currentToast.getState()?.text).toBe(text);
});

test('stops checking a payment when the user signs out', async () => {
  await payments.payInOtherApp(createPayment('coffee'), openApp, pressOrigin);
  await logout();
  await jest.advanceTimersByTimeAsync(120_000);
  // `isWaiting` compares the session's user with the payment's owner before the first load, so not
  // even one request is sent.
  expect(loadStatus).not.toHaveBeenCalled();
  expect(shownMessages).toEqual([]);
});

test('shows no payment result if the user signs out while the app is loading it', async () => {
  const payment = createPayment('tea');
  await storedPayments.save(payment);
  loadStatus.mockImplementationOnce(async () => {
    await logout();
    return { status: 'paid' };
  });
  // This method shows a paid result itself if it wasn't reported yet, so the owner check in
  // `showUntilRead` has to stop it.
  await payments.checkBeforeNextPayment(payment);
  expect(shownMessages).toEqual([]);
});

test('asks only once whether to pay again while an earlier payment is open', async () => {
  const payment = createPayment('coffee');
  await storedPayments.save(payment);
  const mayPayAgain = async () => payments.checkEarlierPayments(pressOrigin, await storedPayments.list());
  // `isSame` returns true, so the open payment needs no question.
  expect(await payments.checkEarlierPayments(pressOrigin, [payment], () => true)).toBe(true);
  expect(confirmPayAgain).not.toHaveBeenCalled();
  confirmPayAgain.mockResolvedValueOnce(false);
  expect(await mayPayAgain()).toBe(false);
  // The refusal above stored nothing, so the user is asked again. This yes is saved as
  // `isAccepted`, and the next call skips the question.
  expect(await mayPayAgain()).toBe(true);
  expect(await mayPayAgain()).toBe(true);
  expect(confirmPayAgain).toHaveBeenCalledTimes(2);
  // Opening the other app again resets `isAccepted`, because this payment may now succeed after
  // all. That causes the third question.
  await payments.payInOtherApp(payment, openApp, pressOrigin);
  await mayPayAgain();
  expect(confirmPayAgain).toHaveBeenCalledTimes(3);
  status = 'paid';
  // A paid status is looked at before `isAccepted`, so an earlier yes can't let a second payment
  // through.
  expect(await mayPayAgain()).toBe(false);
});

const removeAll = async () => void (await Promise.all((await storedPayments.list()).map(storedPayments.remove)));

test.each([
  ['found by this check', 'paid', async () => {}, ['paid']],
  ['reported by another dialog', 'paid', removeAll, []],
  ['no longer stored', 'open', removeAll, []],
] as const)(
  "doesn't pay again if the first payment succeeds while the app asks about a second one: %s",
  async (_how, end, goOn, words) => {
    const payment = createPayment('coffee');
    await storedPayments.save(payment);
    // Changes the status while the question is open: the check before it still sees 'open', and
    // `wasPaidMeanwhile` sees the new state. A payment that is still 'open' but no longer stored
    // also counts as dealt with elsewhere.
    confirmPayAgain.mockImplementationOnce(async () => {
      status = end;
      await goOn();
      return true;
    });
    expect(await payments.checkEarlierPayments(pressOrigin, [payment])).toBe(false);
    expect(shownMessages).toEqual(words);
  },
);

test('keeps checking an unpaid payment that reserves coupons, even after 30 days', async () => {
  const payment = { ...createPayment('coffee with coupons'), begunAt: Date.now() - 30 * DAY_MS };
  await storedPayments.save(payment);
  expect(await payments.checkAndReport(payment)).toEqual({ status: 'open' });
  expect(await isStored()).toBe(true);
  // `neverExpires` only protects unpaid payments from their age. A closed one is removed all the
  // same.
  status = 'closed';
  await payments.checkAndReport(payment);
  expect(await isStored()).toBe(false);
});

test('starts a new payment without a question if the unpaid one is a day old', async () => {
  // One millisecond past the limit, since an age of exactly `DAY_MS` still counts as recent. The
  // tracker then removes the payment and returns 'closed', although the server says 'open', so no
  // question follows.
  const payment = { ...createPayment('coffee'), begunAt: Date.now() - DAY_MS - 1 };
  await storedPayments.save(payment);
  expect(await payments.checkEarlierPayments(pressOrigin, [payment])).toBe(true);
  expect(confirmPayAgain).not.toHaveBeenCalled();
  expect(await isStored()).toBe(false);
});
