/*
 * Checks against a sandbox server that a payment is taken once and isn't forgotten while its
 * outcome is unknown. The tests store an attempt and send it, often with a faked reply that is
 * lost, late or a refusal. They then look at the result for the caller, the server's orders or the
 * payments still stored in the app. A fake reply must be added before the request that it is meant
 * for.
 */
import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { SESSION_ENDED_MESSAGE } from '../../platform/alerts/sessionEndedMessage';
import { login } from '../session/session';
import { sendStoredPayment } from './sendStoredPayment';
import {
  createUnsentPayment,
  findUnconfirmedPaymentsAt,
  saveAsSending,
  type CounterPayment,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

const sandbox = sandboxForEachTest();
const coffee: CounterPayment = { kind: 'coupon', share: getPayLinkToken(testShops.takesCoupons), amount: 38.5 };

/**
 * Returns the server's own user record, so a test can read the coupon balance after the payment.
 * The phone number must belong to a sandbox user.
 */
const signIn = async (phone = '13800000001') => {
  const user = sandbox.server.users.findByPhone(phone)!;
  await login(sandbox.server.users.createToken(user), { phone });
  return user;
};

/**
 * Stores the attempt before each send. Passing the same attempt again is a retry with the same
 * request id, while `pay` creates a new attempt each time.
 */
const send = async (attempt: UnconfirmedPayment) => sendStoredPayment(await saveAsSending(attempt));
const pay = (payment: CounterPayment) => send(createUnsentPayment(payment));

/** Returns the payments without a known order number. The others are only kept until the user has read the result. */
const findPaymentsWithoutOrder = async (payment: CounterPayment) =>
  (await findUnconfirmedPaymentsAt(payment)).filter(({ info }) => !info.orderNo);

/** The server takes the next payment, but its response gets lost. */
const loseNextResponse = () => sandbox.server.fakeReplies.add({ path: '/api/pay/offline', lost: true, times: 1 });

test('takes the money only once if the user retries after a lost response', async () => {
  const lin = await signIn();
  const attempt = createUnsentPayment(coffee);
  loseNextResponse();
  expect(await send(attempt)).toMatchObject({ success: false, message: NO_ANSWER_MESSAGE });
  loseNextResponse();
  await send(attempt);

  const { newOrders } = sandbox.server.getState(CounterOrders);
  expect(await send(attempt)).toMatchObject({ success: true, orderNo: newOrders[0]!.orderNo });
  expect(newOrders).toHaveLength(1);
  // The balance is 230 after one deduction of 38.5. A second one would leave 191.5.
  expect(lin.account.coupon_balance).toBe(230);
});

test('hides a payment result from another user who signs in before the response', async () => {
  await signIn();
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', delayMs: 50, times: 1 });
  const paying = pay(coffee);
  // Makes sure that the request has left under the first user before the second one signs in.
  await sandbox.server.waitForRequest('/api/pay/offline/coupon');
  await signIn('13800000002');
  const result = await paying;
  expect(result).toMatchObject({ message: SESSION_ENDED_MESSAGE, requiresLogin: true, isRefused: false });
  expect(result.outcomeUnknown).toBeUndefined();
  // Stored payments are listed per user, so the first user must sign in again to see this one.
  await signIn();
  expect(await findPaymentsWithoutOrder(coffee)).toHaveLength(1);
});

test('keeps the time of the first attempt when a payment is sent again', async () => {
  await signIn();
  const first = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(first);
  const attempt = createUnsentPayment(coffee);
  loseNextResponse();
  await send(attempt);
  clock.mockReturnValue(first + 5 * 60 * 1000);
  loseNextResponse();
  await send(attempt);
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ begunAt: first }]);
  clock.mockRestore();
});

test('pays for a second coffee although the response for the first one was lost', async () => {
  await signIn();
  loseNextResponse();
  await pay(coffee);
  await pay(coffee);
  expect(sandbox.server.getState(CounterOrders).newOrders).toHaveLength(2);
});

const ORDERS = '/user/offline-orders';
const BALANCE_TOO_LOW = '消费券余额不足';
const DUPLICATE = '支付处理中，请勿重复提交';

/**
 * Simulates a browser that has sent a request twice by itself. The app only gets the response to the second one, which
 * is a refusal.
 */
async function payTwice(message: string, order?: { afterMs: number }) {
  const lin = await signIn();
  const attempt = await saveAsSending(createUnsentPayment(coffee, { shop: '慢时光咖啡', ordersBefore: [] }));
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', body: { success: false, message }, times: 1 });
  const counterOrders = sandbox.server.getState(CounterOrders);
  const take = () => {
    const bill = {
      customer: lin,
      shop: testShops.takesCoupons,
      amount: 38.5,
      coupons: 38.5,
      method: 'coupon',
    } as const;
    // Uses the request id of the attempt, as if the first of the two requests had created this
    // order.
    counterOrders.pay(counterOrders.create(bill, attempt.requestId));
  };
  // A delay of 0 creates the order before the request is sent. Without `order`, none is created at
  // all.
  if (order?.afterMs) setTimeout(take, order.afterMs);
  else if (order) take();
  // The attempt was stored once above. Another `saveAsSending` would make it count as a retry, and
  // the refusal of a retry isn't final.
  return sendStoredPayment(attempt);
}

// In the second row the order appears about 500 ms after the send starts, so a single look at the
// orders right after the refusal would miss it.
test.each([
  ['at once', BALANCE_TOO_LOW, 0],
  ['a moment later', DUPLICATE, 500],
])(
  'reports a coupon payment as successful if the server refuses it, but lists its order %s',
  async (_when, words, afterMs) => {
    const response = await payTwice(words, { afterMs });
    const [order] = sandbox.server.getState(CounterOrders).newOrders;
    expect(response).toMatchObject({ success: true, orderNo: order!.orderNo, isRefused: false });
  },
);

test.each([BALANCE_TOO_LOW, DUPLICATE])(
  'reports a refused coupon payment as failed if no order appears: %s',
  async (message) => {
    expect(await payTwice(message)).toMatchObject({ message, isRefused: true });
    // An empty list shows that the payment was removed, not only marked as refused.
    expect(await findUnconfirmedPaymentsAt(coffee)).toEqual([]);
  },
);

test('reports no failure for a payment that the server refused as a duplicate', async () => {
  // The order list can't be loaded, so it stays unknown whether the other request created an
  // order. The payment must then be kept.
  sandbox.server.fakeReplies.add({ path: ORDERS, status: 504 });
  expect(await payTwice(DUPLICATE)).toMatchObject({ serverText: DUPLICATE, isRefused: false });
  expect(await findPaymentsWithoutOrder(coffee)).toHaveLength(1);
});

test('keeps looking for a payment without a response when a retry is refused', async () => {
  await signIn();
  const attempt = createUnsentPayment(coffee);
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', status: 504, times: 1 });
  await send(attempt);
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline',
    body: { success: false, message: BALANCE_TOO_LOW },
    times: 1,
  });
  // The first request got no usable answer and may still be processed, so this refusal settles
  // nothing.
  expect(await send(attempt)).toMatchObject({ message: BALANCE_TOO_LOW, isRefused: false });
  expect(await findPaymentsWithoutOrder(coffee)).toHaveLength(1);
});

test('keeps a payment whose retry succeeded, although the first request is refused later', async () => {
  await signIn();
  const attempt = createUnsentPayment({ ...coffee, kind: 'aggregate' });
  const body = { success: false, message: '支付宝通道维护中' };
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', delayMs: 100, body, times: 1 });
  const first = send(attempt);
  // The first request uses up the delayed refusal, so the second one gets the server's real answer
  // and finishes earlier.
  await sandbox.server.waitForRequest('/api/pay/offline/aggregate');
  const { orderNo } = await send(attempt);
  expect(await first).toMatchObject({ message: '支付宝通道维护中', isRefused: false });
  // `sendStoredPayment` reads the stored payment again after the response, so the first call
  // notices the retry and doesn't remove it. The search goes by shop, so `coffee` also finds this
  // Alipay payment.
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ info: { orderNo } }]);
});

test('remembers a payment without a response while the user pays at another shop', async () => {
  await signIn();
  const attempt = createUnsentPayment(coffee);
  loseNextResponse();
  await send(attempt);
  loseNextResponse();
  const elsewhere: CounterPayment = { ...coffee, kind: 'aggregate', share: getPayLinkToken(testShops.takesNoCoupons) };
  await pay(elsewhere);
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ info: { payment: coffee } }]);

  await signIn('13800000002');
  expect(await findUnconfirmedPaymentsAt(coffee)).toEqual([]);
  await signIn();
  await send(attempt);
  // The retry was answered, so the payment now has an order number and is filtered out. The one at
  // the other shop still has none.
  expect(await findPaymentsWithoutOrder(coffee)).toEqual([]);
  expect(await findPaymentsWithoutOrder(elsewhere)).toHaveLength(1);
});
