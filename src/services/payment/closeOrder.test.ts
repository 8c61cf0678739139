/*
 * Tests how unpaid orders at a shop are closed so that their coupons come back, without closing an
 * order that the user may still be paying. The tests store a payment, let the sandbox server lose,
 * refuse or fail replies through `fakeReplies`, and then cancel the payment directly or through
 * `closeAbandonedOrders`. The results show in the order states, the coupon balance and the stored
 * payments. An Alipay payment is marked as being sent while its request runs, and must be unmarked
 * before `closeAbandonedOrders` will touch it.
 */
import { waitFor } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { apiService } from '../../api/ApiService';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { login } from '../session/session';
import { cancelInBackground, cancelPayment, closeAbandonedOrders, confirmAndCancelPayment } from './closeOrder';
import { counterPayments } from './counterPayments';
import { loadOrderNumbers } from './loadPaymentStatus';
import { sendStoredPayment } from './sendStoredPayment';
import {
  createUnsentPayment,
  findStoredPayment,
  saveAsSending,
  unconfirmedPayments,
  unmarkAsSending,
  updateStoredPayment,
  type CounterPayment,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

const sandbox = sandboxForEachTest();
const share = getPayLinkToken(testShops.takesCoupons);
/**
 * The coupon balance before any payment. `byAlipay` reserves 200 of it, which leaves 68.5, and
 * closing its order must bring back the full 268.5.
 */
const COUPONS = 268.5;
const byAlipay: CounterPayment = { kind: 'combined', share, amount: 300, couponAmount: 200 };
/**
 * Reserves no coupons, so the app would leave its order open. Tests that need a WeChat order to be
 * closed add `couponAmount: 200`.
 */
const byWechat: CounterPayment = { kind: 'wechat', share, amount: 300 };

const lin = () => sandbox.server.users.findByPhone('13800000001')!;
const orders = () => sandbox.server.getState(CounterOrders);
/**
 * Tests with two orders compare the states by position, with the earlier order first.
 */
const getOrderStates = () => orders().newOrders.map(({ state }) => state);

beforeEach(async () => {
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
});

/**
 * Call this before creating the order on the server, because `ordersBefore` records the orders
 * that exist at this moment.
 */
const createPayment = async (payment: CounterPayment) =>
  createUnsentPayment(payment, {
    shop: '慢时光咖啡',
    ordersBefore: await loadOrderNumbers(),
  });

/** Creates an order on the server, but the app never gets the response. */
async function payWithLostResponse(): Promise<UnconfirmedPayment> {
  // The server still carries out the request, as the balance check below proves; just the reply is
  // dropped. `times: 1` lets a repeated request through, so that the app can learn the order
  // number.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/combined', lost: true, times: 1 });
  const attempt = await saveAsSending(await createPayment(byAlipay));
  await sendStoredPayment(attempt);
  // Without this, the payment would still count as being sent, and `closeAbandonedOrders` would
  // skip it.
  unmarkAsSending(attempt);
  expect(lin().account.coupon_balance).toBe(COUPONS - 200);
  return attempt;
}

async function openWechat(payment: CounterPayment = byWechat): Promise<UnconfirmedPayment> {
  const attempt = await createPayment(payment);
  // The callback does nothing where WeChat would be opened. The payment is tracked as open, but
  // has no order until `orderInWechat` creates one.
  await counterPayments.payInOtherApp({ ...attempt, info: { ...attempt.info, stage: 'open' } }, async () => {});
  return attempt;
}

/** Creates an order as WeChat's payment page does when the user presses its pay button. The money is on its way. */
const orderInWechat = (coupons = 0) =>
  orders().create(
    { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons, method: coupons ? 'combined' : 'wechat' },
    'by WeChat',
  );

async function payInWechat() {
  await openWechat();
  return orderInWechat();
}

test('returns the coupons of an Alipay payment whose response was lost', async () => {
  await payWithLostResponse();
  // The stored payment has no order number, so the app sends the same request again, gets the
  // number of the existing order and closes it. The single state below shows that the repeat
  // created no second order.
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed']);
  expect(lin().account.coupon_balance).toBe(COUPONS);
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test('returns the coupons of an Alipay payment although a second response in a row was lost', async () => {
  await payWithLostResponse();
  // The repeated request loses its reply, too. The payment then still counts as possibly holding
  // coupons, so `closeOrder` doesn't report it as over, and `cancelInBackground` tries again.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/combined', lost: true, times: 1 });
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed']);
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

/**
 * Without `times`, the refusal isn't limited to one request. The app can't get the order number
 * from a repeat and has to search the list of orders.
 */
const refuseRepeats = () =>
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/combined',
    body: { success: false, message: '请勿重复提交' },
  });

test.each([
  ['no other payment', () => {}],
  [
    'followed by an equal WeChat payment',
    async () => {
      // Makes sure that the list loaded for the WeChat payment's `ordersBefore` already contains
      // the Alipay order. Otherwise that order could also pass for the WeChat payment's.
      await waitUntilChangeVisible();
      await openWechat({ ...byWechat, couponAmount: 200 });
    },
  ],
])('closes an unpaid Alipay order although the response with its number was lost: %s', async (_, happen) => {
  await payWithLostResponse();
  await happen();
  refuseRepeats();
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed']);
});

async function payWithWrongSmsCode(): Promise<UnconfirmedPayment> {
  // This reply takes the place of the server's work, so no order is created and no coupons are
  // reserved.
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/combined',
    body: { success: false, message: '短信验证码错误' },
    times: 1,
  });
  const attempt = await saveAsSending(await createPayment(byAlipay));
  await sendStoredPayment(attempt, '000000');
  unmarkAsSending(attempt);
  return attempt;
}

test("doesn't send a refused payment again", async () => {
  await payWithWrongSmsCode();
  await closeAbandonedOrders();
  // The one request is the original. For a payment with `isRefused`, `recoverOrderNumber` doesn't
  // send it again, but goes straight to the list of orders.
  expect(sandbox.server.requests.filter(({ path }) => path === '/api/pay/offline/combined')).toHaveLength(1);
});

// A refusal that can't be a duplicate means that no order holds coupons, so the first pass through
// `closeOrder` already finds the payment over.
test('after a wrong SMS code, needs only one attempt to cancel the refused payment', async () => {
  // The next payment with coupons waits until this has succeeded.
  expect(await cancelPayment(await payWithWrongSmsCode())).toMatchObject({ isOver: true });
});

test('returns the coupons if the server reserved them, but refused the payment as a duplicate', async () => {
  refuseRepeats();
  const attempt = await saveAsSending(await createPayment(byAlipay));
  // Uses the request id of the payment that is about to be refused, as if an earlier copy of the
  // request had arrived. The refusal then hides a reservation of 200.
  orders().create(
    { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons: 200, method: 'combined' },
    attempt.requestId,
  );
  expect(await sendStoredPayment(attempt)).toMatchObject({ isRefused: true });
  unmarkAsSending(attempt);
  await closeAbandonedOrders();
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

/**
 * Sets up a payment that is refused as a duplicate. With `createOrder` false, no order exists yet,
 * and the caller uses the returned function to let it appear later.
 */
async function payWithOrderBehindRefusal(createOrder = true) {
  refuseRepeats();
  const attempt = await saveAsSending(await createPayment(byAlipay));
  const create = () =>
    orders().create(
      { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons: 200, method: 'combined' },
      attempt.requestId,
    );
  if (createOrder) create();
  expect(await sendStoredPayment(attempt)).toMatchObject({ isRefused: true });
  unmarkAsSending(attempt);
  return create;
}

test('returns the coupons behind a refusal although the list of orders fails once', async () => {
  await payWithOrderBehindRefusal();
  // As repeats are refused, this list is the only source of the order number. One failure must not
  // be taken to mean that there is no order.
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', status: 502, times: 1 });
  await closeAbandonedOrders();
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

test('returns the coupons if the order behind a refusal appears two seconds later', async () => {
  const create = await payWithOrderBehindRefusal(false);
  setTimeout(create, 2000);
  await closeAbandonedOrders();
  // The order may be closed after `closeAbandonedOrders` has returned, so this allows more time
  // than the two seconds before the order appears.
  await waitFor(() => expect(getOrderStates()).toEqual(['closed']), { timeout: 10_000 });
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

test('keeps a WeChat order open while closing an Alipay order of the same amount', async () => {
  await payWithLostResponse();
  const [order] = orders().newOrders;
  // Closes the order on the server without telling the app. The WeChat order created next has the
  // same amount and coupons and is the only pending one, so a careless search would pick it for
  // the Alipay payment.
  orders().close(order!);
  await openWechat({ ...byWechat, couponAmount: 200 });
  orderInWechat(200);
  refuseRepeats();
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed', 'pending']);
});

test("shows the server's reason when a payment can't be cancelled", async () => {
  const attempt = await payWithLostResponse();
  const body = { success: false, message: '订单正在支付，不能关闭' };
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 500, body });
  // Presses the second button of the confirmation, which agrees to cancel. It answers one dialog
  // only; the next one reports the failure and is read below through `lastCall`.
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => buttons![1]!.onPress!());
  await confirmAndCancelPayment(createDialogOrigin(), attempt, '取消支付');
  expect(jest.mocked(presentAlert).mock.lastCall![1]).toBe('订单正在支付，不能关闭\n暂未收到取消结果，请稍后重试。');
});

test('keeps an order open that the user pays in WeChat instead of Alipay', async () => {
  await payWithLostResponse();
  await waitUntilChangeVisible();
  const paid = await payInWechat();
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed', 'pending']);
  expect(lin().account.coupon_balance).toBe(COUPONS);
  // Paying only now shows that the WeChat payment is still tracked after the Alipay payment was
  // cancelled.
  orders().pay(paid);
  await counterPayments.checkAndReportAll();
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
});

test('keeps a paid WeChat order when it cancels an Alipay payment that never arrived', async () => {
  // Unlike a lost reply, this request creates no order. The app can't tell the two cases apart,
  // because the outcome is unknown in both.
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/combined', status: 504, times: 1 });
  const attempt = await saveAsSending(await createPayment(byAlipay));
  await sendStoredPayment(attempt);
  unmarkAsSending(attempt);
  orders().pay(await payInWechat());
  await closeAbandonedOrders();
  // The app has sent the request again to learn the order number, and has then closed the new order.
  expect(getOrderStates()).toEqual(['paid', 'closed']);
  expect(await unconfirmedPayments.list()).toMatchObject([{ info: { stage: 'open' } }]);
});

test('keeps an order open while Alipay is being opened for it', async () => {
  const attempt = await payWithLostResponse();
  // Marks the stored payment as being sent again, as while Alipay opens. Closing must pass it over
  // until the mark is gone.
  await saveAsSending(attempt);
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['pending']);
  unmarkAsSending(attempt);
  await closeAbandonedOrders();
  expect(getOrderStates()).toEqual(['closed']);
});

test.each([
  ['an earlier Alipay payment', payWithLostResponse],
  ['a WeChat payment', () => openWechat({ ...byWechat, couponAmount: 200 })],
])('keeps the order of the next Alipay payment open after cancelling %s', async (_, payBefore) => {
  const earlier = await payBefore();
  await waitUntilChangeVisible();
  // The server has created the order of the next payment, but the app doesn't know its number yet.
  const next = await saveAsSending(await createPayment({ kind: 'aggregate', share, amount: 300 }));
  const order = orders().create(
    { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons: 0, method: 'alipay' },
    next.requestId,
  );
  // Forces a search in the list of orders, where the next payment's order of the same amount
  // stands as well. Cancelling the earlier payment must not pick it.
  refuseRepeats();
  await cancelPayment(earlier);
  expect(order.state).toBe('pending');
  unmarkAsSending(next);
});

test("returns the coupons later if the server can't cancel a payment at once", async () => {
  const attempt = await payWithLostResponse();
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 502 });
  expect(await cancelPayment(attempt)).toMatchObject({ isOver: false });
  // The failed payment stays stored as given up, which is what lets `closeAbandonedOrders` find it
  // and try again.
  expect(await unconfirmedPayments.list()).toMatchObject([{ info: { stage: 'given up' } }]);
  sandbox.server.fakeReplies.clear();
  await closeAbandonedOrders();
  expect(lin().account.coupon_balance).toBe(COUPONS);
  expect(await unconfirmedPayments.list()).toEqual([]);
});

// The second row calls the listeners registered on the mocked `AppState`, as if the user had
// switched to another app.
test.each([
  ['stays in the app', 'closed', () => {}],
  [
    'goes back to WeChat',
    'pending',
    () => jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear('background')),
  ],
])('after a failed attempt to cancel a WeChat order, tries again only if the user %s', async (_, state, goOn) => {
  const attempt = await openWechat({ ...byWechat, couponAmount: 200 });
  orderInWechat(200);
  const path = '/api/pay/offline/timeout-close';
  sandbox.server.fakeReplies.add({ path, status: 502, times: 1 });
  const cancelled = cancelInBackground(attempt);
  // The user leaves only after the first request to close has reached the server and used up the
  // single 502. A second request would succeed, so an order that is still pending proves that none
  // was sent.
  await sandbox.server.waitForRequest(path);
  goOn();
  await cancelled;
  expect(getOrderStates()).toEqual([state]);
});

// With ¥200 the order is closed, and the later `pay` doesn't change that. With ¥0 `needsNoClosing`
// holds: the app sends no request to close, yet counts the payment as over, and the order can
// still be paid.
test.each([
  [200, 'closed'],
  [0, 'paid'],
])('closes a cancelled WeChat order only if it reserves coupons: ¥%d', async (coupons, state) => {
  const attempt = await openWechat({ ...byWechat, couponAmount: coupons });
  const order = orderInWechat(coupons);
  expect(await cancelPayment(attempt)).toMatchObject({ isOver: true });
  // WeChat's page stays open, so the user can still pay there.
  orders().pay(order);
  expect(order.state).toBe(state);
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

test.each([
  ['no order yet', false],
  ['first order closed', true],
])('reports a WeChat payment that succeeds after the user has cancelled it: %s', async (_, isThere) => {
  const attempt = await openWechat({ ...byWechat, couponAmount: 200 });
  if (isThere) orderInWechat(200);
  await cancelPayment(attempt);
  // WeChat's page can create another order after the cancellation. The payment must stay tracked
  // although it was given up, and the closing run that follows must leave this order open.
  const order = orderInWechat(200);
  await closeAbandonedOrders();
  orders().pay(order);
  expect(order.state).toBe('paid');
  await counterPayments.checkAndReportAll();
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
});

test('keeps checking a payment if the user pays in WeChat while the app is cancelling it', async () => {
  const attempt = await openWechat();
  orderInWechat();
  const paid = { orderNo: orderInWechat().orderNo, stage: 'open' } as const;
  const look = apiService.getMyOfflineOrders;
  // Stores the order number while `closeOrder` is searching the list, after its first look at the
  // stored payment. Its second look must notice the number and not overwrite the payment with
  // `given up`.
  jest.spyOn(apiService, 'getMyOfflineOrders').mockImplementationOnce(async () => {
    await updateStoredPayment(attempt, paid);
    return look();
  });
  await cancelPayment(attempt);
  expect((await findStoredPayment(attempt))?.info).toMatchObject(paid);
});
