/*
 * Runs the steps of a payment at the cashier against a sandbox server and checks when the user is
 * asked, warned or stopped before paying twice. A purchase normally goes through `beginPurchase`,
 * `confirmNoDuplicate` and `savePaymentIfWanted`, in this order, and is sent after that. Two
 * helpers leave an earlier payment behind without a result: one loses the response, the other
 * stops while another app is open. The tests then change the server's orders or replies and begin
 * the next purchase. Alerts are mocked, so an answer must be queued before the call that shows the
 * dialog.
 */
import { waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { apiService } from '../../api/ApiService';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { openRoute } from '../navigation/openRoute';
import { login } from '../session/session';
import { cancelPayment, closeAbandonedOrders } from './closeOrder';
import { counterPayments, markOrderResultsRead, markPaymentResultRead } from './counterPayments';
import { loadPaymentStatus } from './loadPaymentStatus';
import { beginPurchase, confirmNoDuplicate, savePaymentIfWanted, type Purchase } from './purchase';
import { sendStoredPayment } from './sendStoredPayment';
import {
  unconfirmedPayments,
  unmarkAsSending,
  updateStoredPayment,
  type CounterPayment,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../navigation/openRoute', () => ({ openRoute: jest.fn() }));

// Code that imports `pause` goes on at once instead of waiting. The rest of the module stays real.
jest.mock('./pollInForeground', () => ({ ...jest.requireActual('./pollInForeground'), pause: async () => {} }));

/**
 * Filled by `purchaseOf` and emptied after each test, so that no test waits for the purchases of
 * another.
 */
const purchases: Purchase[] = [];
// Wait for requests that a purchase has started: they may outlast the test, but the test's server doesn't.
afterEach(() => Promise.all(purchases.splice(0).map(({ ordersBefore }) => ordersBefore)));
// The server shows changes at once. Real users need a moment before they press again, but these tests don't wait.
const sandbox = sandboxForEachTest({ behaviour: { changesVisible: 'at once' } });
const shop = testShops.takesCoupons;
const share = getPayLinkToken(shop);
const byCoupons: CounterPayment = { kind: 'coupon', share, amount: 25 };
const byWechat: CounterPayment = { kind: 'wechat', share, amount: 25 };
const byAlipay: CounterPayment = { kind: 'aggregate', share, amount: 25 };
/**
 * Coupons cover 268.5 of the 300, which is Lin's whole coupon balance. A second payment like this
 * is therefore refused until the first one has returned its coupons.
 */
const withAlipay: CounterPayment = { kind: 'combined', share, amount: 300, couponAmount: 268.5 };
/**
 * A function, like `orders` below, because each test has its own server and a value read once
 * would belong to the wrong one.
 */
const lin = () => sandbox.server.users.findByPhone('13800000001')!;
const orders = () => sandbox.server.getState(CounterOrders);

function purchaseOf(payment: CounterPayment): Purchase {
  // This already starts loading the earlier orders and closing abandoned ones. A test that needs a
  // slow or failing reply for that has to fake it before this call.
  const purchase = beginPurchase(payment, {
    shopDetails: { shop: '慢时光咖啡' },
    origin: createDialogOrigin(),
    isStillWanted: isCashierVisible,
  });
  purchases.push(purchase);
  return purchase;
}
const isCashierVisible = jest.fn(() => true);
const getAlertTitles = () => jest.mocked(presentAlert).mock.calls.map(([title]) => title);
const QUESTION = '刚才的付款还没有结果';

/**
 * Answers only the next alert. The answer must be queued before the code under test runs.
 */
const pressInDialog = (words?: string) =>
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons, options) => {
    // Without `words`, or with words that are on no button, the dialog is dismissed instead.
    const button = buttons!.find(({ text }) => text === words);
    if (button) button.onPress!();
    else options!.onDismiss!();
  });

/** Sends a payment whose response gets lost, so that nobody knows the result. */
async function payWithLostResponse(payment: CounterPayment): Promise<UnconfirmedPayment> {
  const purchase = purchaseOf(payment);
  await confirmNoDuplicate(purchase);
  const attempt = (await savePaymentIfWanted(purchase))!;
  // The server still handles the request, so the order exists although the app gets no answer. The
  // fake applies to one request, and a later payment is answered normally.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', lost: true, times: 1 });
  await sendStoredPayment(attempt);
  unmarkAsSending(attempt);
  return attempt;
}

/**
 * Stands for what the user does inside WeChat: the app isn't told about this order. It has the
 * amount of `byWechat` and stays unpaid until a test calls `pay`.
 */
const orderInWechat = () =>
  orders().create({ customer: lin(), shop, amount: 25, coupons: 0, method: 'wechat' }, 'in WeChat');

/** Starts a payment for which Alipay or WeChat was opened. */
async function payInOtherApp(payment: CounterPayment): Promise<UnconfirmedPayment> {
  const purchase = purchaseOf(payment);
  await confirmNoDuplicate(purchase);
  const attempt = (await savePaymentIfWanted(purchase))!;
  // Without this stage the attempt would count as never opened, and `confirmNoDuplicate` would ask
  // nothing about it.
  await updateStoredPayment(attempt, { stage: 'open' });
  unmarkAsSending(attempt);
  return attempt;
}

beforeEach(async () => {
  // A full reset also drops answers that were queued but not used, so they can't press a button in
  // the next test.
  jest.mocked(presentAlert).mockReset();
  jest.mocked(openRoute).mockClear();
  isCashierVisible.mockReset().mockReturnValue(true);
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
});

test('refuses a payment if the phone can’t read whether an earlier one is still without a result', async () => {
  const purchase = purchaseOf(byCoupons);
  // Only the next call fails. After that the spy passes calls on to the real method.
  jest.spyOn(unconfirmedPayments, 'list').mockRejectedValueOnce(new Error('database is locked'));
  expect(await confirmNoDuplicate(purchase)).toBe(false);
  expect(getAlertTitles()).toEqual(['支付失败']);
});

test.each([
  ['coupons, then coupons', byCoupons, byCoupons],
  ['coupons, then Alipay', byCoupons, byAlipay],
  ['WeChat, then coupons', byWechat, byCoupons],
])('asks before a second payment while the first one has no result: %s', async (_by, first, next) => {
  // A coupon payment is sent by the app itself, so only its response can get lost. The other kinds
  // wait for another app.
  const begin = first.kind === 'coupon' ? payWithLostResponse : payInOtherApp;
  const former = await begin(first);
  // Without the list of orders the app can't find out how the first payment ended, so the question
  // comes up each time. The fake has no `times` and lasts for the whole test.
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', status: 504 });
  pressInDialog('另一笔新消费');
  const purchase = purchaseOf(next);
  expect(await confirmNoDuplicate(purchase)).toBe(true);
  const attempt = await savePaymentIfWanted(purchase);
  expect(attempt!.requestId).not.toBe(former.requestId);
  expect(getAlertTitles()).toEqual([QUESTION]);

  pressInDialog('查看刚才那笔');
  expect(await confirmNoDuplicate(purchaseOf(next))).toBe(false);
  // The dialog opens the latest payment that may have succeeded. If the newest one is for Alipay, it can't have,
  // because Alipay hasn't been opened yet.
  const latest = next.kind === 'coupon' ? attempt! : former;
  expect(jest.mocked(openRoute).mock.lastCall![1]).toMatchObject({ attempt: { requestId: latest.requestId } });
  // Only a clear yes counts as a new purchase, so dismissing the dialog stops the payment as well.
  pressInDialog(undefined);
  expect(await confirmNoDuplicate(purchaseOf(next))).toBe(false);
  expect(getAlertTitles()).toEqual([QUESTION, QUESTION, QUESTION]);
});

test('counts a late WeChat payment for the first purchase, not for the next one', async () => {
  const former = await payInOtherApp(byWechat);
  // The first order appears and is paid while the question is on the screen, after the next
  // purchase has loaded its list of earlier orders. `confirmNoDuplicate` loads the list again
  // after the answer. With the old list, this order would look new and could be taken for the
  // second purchase.
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => {
    orders().pay(orderInWechat());
    buttons!.find(({ text }) => text === '另一笔新消费')!.onPress!();
  });
  const next = await payInOtherApp(byWechat);
  expect(await loadPaymentStatus(next)).toEqual({ status: 'open' });
  expect(await loadPaymentStatus(former)).toMatchObject({ status: 'paid' });
});

test('asks before a second payment if the user says that they have already paid in WeChat', async () => {
  const attempt = await payInOtherApp(byWechat);
  // Moves the sending time three minutes back and keeps the other details. The server knows of no
  // order here, yet the user's own word is enough for the question.
  await unconfirmedPayments.save({
    ...attempt,
    sentAt: Date.now() - 3 * 60_000,
    info: { ...attempt.info, stage: 'user says paid' },
  });
  pressInDialog('查看刚才那笔');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(getAlertTitles()).toEqual([QUESTION]);
});

// Age matters only while the server knows of no order: after 180 minutes such an attempt is
// dropped, after 4 it still leads to the question. With an unpaid order on the server, even 180
// minutes don't help.
test.each([
  ['asks nothing about a WeChat payment from hours ago that created no order', 180, false, []],
  ['asks before a new payment if a WeChat order from hours ago is still unpaid', 180, true, [QUESTION]],
  ['asks before a new payment if WeChat was opened a few minutes ago', 4, false, [QUESTION]],
])('%s', async (_, minutes, hasOrder, questions) => {
  await payInOtherApp(byWechat);
  // Reads the stored copy, which has the stage that `payInOtherApp` has set, so that only the
  // sending time changes.
  const [attempt] = await unconfirmedPayments.list();
  await unconfirmedPayments.save({ ...attempt!, sentAt: Date.now() - minutes * 60_000 });
  if (hasOrder) orderInWechat();
  // The first case shows no dialog and leaves this answer unused.
  pressInDialog('另一笔新消费');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  expect(getAlertTitles()).toEqual(questions);
});

test('asks before a new payment if the user still pays the last one in WeChat after cancelling it', async () => {
  const attempt = await payInOtherApp(byWechat);
  await cancelPayment(attempt);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  expect(getAlertTitles()).toEqual([]);
  // Until now the attempt counted as given up. The order brings it back, because `mayStillBePaid`
  // reads the stored attempt again after the status check instead of using the copy from before.
  orderInWechat();
  pressInDialog('查看刚才那笔');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(getAlertTitles()).toEqual([QUESTION]);
});

// The number 7 and the text '7' are the same shop. Two missing ids are not: otherwise all shops
// without an id would count as one.
test.each([
  ['another code', 7, '7', [QUESTION]],
  ['another shop', 7, 8, []],
  ['a shop without an id', undefined, undefined, []],
])(
  'asks about an earlier payment without a result only at the same shop: %s',
  async (_, paid, merchantId, questions) => {
    await payInOtherApp({ ...byWechat, merchantId: paid });
    pressInDialog('另一笔新消费');
    // The share differs from that of the earlier payment, so only `merchantId` can show that it is
    // the same shop.
    expect(await confirmNoDuplicate(purchaseOf({ ...byWechat, share: 'on the phone', merchantId }))).toBe(true);
    expect(getAlertTitles()).toEqual(questions);
  },
);

test('reports a cancelled payment as successful if the user pays it in WeChat after all', async () => {
  const attempt = await payInOtherApp(byWechat);
  await cancelPayment(attempt);
  // The attempt is cancelled and its result read before the money moves, and it must still be
  // found afterwards.
  await markPaymentResultRead(attempt, undefined, true);
  orders().pay(orderInWechat());
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  // The alert may appear after `confirmNoDuplicate` has returned, so wait for it.
  await waitFor(() => expect(getAlertTitles()).toEqual(['上一笔付款已成功']));
});

test.each([byAlipay, byWechat])(
  "doesn't count a closed payment as paid when an earlier one succeeds: $kind",
  async (payment) => {
    await payInOtherApp(byWechat);
    pressInDialog('另一笔新消费');
    const purchase = purchaseOf(payment);
    await confirmNoDuplicate(purchase);
    const next = (await savePaymentIfWanted(purchase))!;
    unmarkAsSending(next);
    await markPaymentResultRead(next, 'LM1', true);
    orders().pay(orderInWechat());
    await counterPayments.checkAndReportAll();
    await waitFor(() => expect(getAlertTitles()).toEqual([QUESTION, '上一笔付款已成功']));
    // `next` took no money, so the text must still warn against paying again. It would be
    // different for a second payment that the user has confirmed and that may have gone through.
    expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('请勿重复付款');
  },
);

test('marks a payment result as read without waiting for the coupon balance', async () => {
  const attempt = await payInOtherApp(withAlipay);
  // If the call waited for this reply, the test would take a minute.
  sandbox.server.fakeReplies.add({ path: '/user/consumer-account', delayMs: 60_000 });
  await markPaymentResultRead(attempt, 'LM1');
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test('reports that the earlier payment succeeded instead of starting a new one', async () => {
  await payWithLostResponse(byCoupons);
  // The server took the coupons although the response got lost. The earlier payment therefore
  // counts as paid, which stops the next one without a question, even with another way to pay.
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  await waitFor(() => expect(getAlertTitles()).toEqual(['上一笔付款已成功']));
  expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('已付成功，请勿重复付款');
});

test('returns the coupons of a failed Alipay payment before the user pays again', async () => {
  await payWithLostResponse(withAlipay);
  const next = purchaseOf(withAlipay);
  expect(await confirmNoDuplicate(next)).toBe(true);
  // The lost order still holds the coupons. For a payment with coupons, this call waits up to
  // three seconds for abandoned orders to close, so the balance is whole again before anything is
  // sent.
  await savePaymentIfWanted(next);
  expect(lin().account.coupon_balance).toBe(268.5);
  // There is one order only, because `next` is stored but not sent here.
  expect(orders().newOrders.map(({ state }) => state)).toEqual(['closed']);
  expect(getAlertTitles()).toEqual([]);
});

test('keeps an order open that the user is paying in Alipay on another phone', async () => {
  // Created before the purchase begins, so its number is among the orders that exist already. That
  // is how the app can tell it from an order of its own, although shop, amount and coupons are the
  // same.
  const other = orders().create(
    { customer: lin(), shop, amount: 300, coupons: 268.5, method: 'combined' },
    'another phone',
  );
  const attempt = (await savePaymentIfWanted(purchaseOf(withAlipay)))!;
  expect(await sendStoredPayment(attempt)).toMatchObject({
    success: false,
    message: expect.stringContaining('余额不足'),
  });
  unmarkAsSending(attempt);
  await closeAbandonedOrders();
  expect(other).toMatchObject({ state: 'pending' });
});

test('starts a new payment without a question if WeChat was never opened for the first', async () => {
  // Stored, but still without the stage `open`: nobody can have paid it.
  const first = await savePaymentIfWanted(purchaseOf(byWechat));
  const next = purchaseOf(byWechat);
  expect(await confirmNoDuplicate(next)).toBe(true);
  expect((await savePaymentIfWanted(next))!.requestId).not.toBe(first!.requestId);
  expect(getAlertTitles()).toEqual([]);
});

test('asks nothing about an earlier payment if the user has already left the cashier', async () => {
  await payInOtherApp(byWechat);
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', status: 504 });
  // Set only after the first payment, which wouldn't have been stored with the cashier closed.
  isCashierVisible.mockReturnValue(false);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(getAlertTitles()).toEqual([]);
});

test('starts an Alipay payment without waiting for a slow list of orders', async () => {
  // Three seconds lie between the two limits: too long for Alipay with 1500 ms, but short enough
  // for the 5000 ms of other payments. An undefined list shows that the short limit was used.
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', delayMs: 3000, times: 1 });
  expect((await savePaymentIfWanted(purchaseOf(withAlipay)))!.info.ordersBefore).toBeUndefined();
});

// Having no orders is a final answer and isn't asked for again, while other failures are. In both
// cases the list stays undefined.
test.each([
  ['loads the list of orders only once if the user has never paid', '您还没有订单', 1],
  ['tries three times to load the list of orders before a payment', '获取订单失败', 3],
])('%s', async (_, message, times) => {
  const ask = jest.spyOn(apiService, 'getMyOfflineOrders').mockResolvedValue({ success: false, message });
  expect(await purchaseOf(byWechat).ordersBefore).toBeUndefined();
  expect(ask).toHaveBeenCalledTimes(times);
  // The fake reply has no end, and other tests use the same `apiService`.
  ask.mockRestore();
});

test('cancels a payment if the user leaves the cashier before it is sent', async () => {
  const purchase = purchaseOf(byCoupons);
  await confirmNoDuplicate(purchase);
  // The user leaves between the two steps. `savePaymentIfWanted` asks once more after all its
  // waiting, right before it stores anything.
  isCashierVisible.mockReturnValue(false);
  expect(await savePaymentIfWanted(purchase)).toBeUndefined();
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test("doesn't warn against paying twice if the user has confirmed the second payment", async () => {
  const first = await payInOtherApp(byWechat);
  pressInDialog('另一笔新消费');
  const second = purchaseOf(byWechat);
  await confirmNoDuplicate(second);
  await savePaymentIfWanted(second);
  orders().pay(orderInWechat());
  // Ties the paid order to the first payment. It is the only order, because the second payment was
  // never sent.
  await updateStoredPayment(first, { orderNo: orders().newOrders[0]!.orderNo });
  await counterPayments.checkAndReport(first);
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('也已付成功，两笔是分开的付款。'));
});

test('asks nothing about an earlier payment that the user has seen in their orders', async () => {
  await payInOtherApp(byWechat);
  const order = orderInWechat();
  orders().pay(order);
  // Seeing the order in the list settles the attempt: it neither holds up the next purchase nor
  // gets reported later.
  await markOrderResultsRead([order.orderNo]);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  await counterPayments.checkAndReportAll();
  expect(getAlertTitles()).toEqual([]);
});
