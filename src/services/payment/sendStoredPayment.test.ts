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

const signIn = async (phone = '13800000001') => {
  const user = sandbox.server.users.findByPhone(phone)!;
  await login(sandbox.server.users.createToken(user), { phone });
  return user;
};

const send = async (begun: UnconfirmedPayment) => sendStoredPayment(await saveAsSending(begun));
const pay = (payment: CounterPayment) => send(createUnsentPayment(payment));

/** Returns the payments without a known order number. The others are only kept until the user has read the result. */
const unanswered = async (payment: CounterPayment) =>
  (await findUnconfirmedPaymentsAt(payment)).filter(({ info }) => !info.orderNo);

/** The server takes the next payment, but its response gets lost. */
const loseNextAnswer = () => sandbox.server.fakeReplies.add({ path: '/api/pay/offline', lost: true, times: 1 });

test('a payment whose answer was lost is taken once, however often it is sent', async () => {
  const lin = await signIn();
  const begun = createUnsentPayment(coffee);
  loseNextAnswer();
  expect(await send(begun)).toMatchObject({ success: false, message: NO_ANSWER_MESSAGE });
  loseNextAnswer();
  await send(begun);

  const { newOrders } = sandbox.server.getState(CounterOrders);
  expect(await send(begun)).toMatchObject({ success: true, orderNo: newOrders[0]!.orderNo });
  expect(newOrders).toHaveLength(1);
  expect(lin.account.coupon_balance).toBe(230);
});

test('a payment that is answered when somebody else has signed in is no news for them, and is looked for by its own person', async () => {
  await signIn();
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', delayMs: 50, times: 1 });
  const paying = pay(coffee);
  await sandbox.server.waitForRequest('/api/pay/offline/coupon');
  await signIn('13800000002');
  const told = await paying;
  expect(told).toMatchObject({ message: SESSION_ENDED_MESSAGE, requiresLogin: true, isRefused: false });
  expect(told.outcomeUnknown).toBeUndefined();
  await signIn();
  expect(await unanswered(coffee)).toHaveLength(1);
});

test('a payment that was sent twice is looked for from its first sending on', async () => {
  await signIn();
  const first = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(first);
  const begun = createUnsentPayment(coffee);
  loseNextAnswer();
  await send(begun);
  clock.mockReturnValue(first + 5 * 60 * 1000);
  loseNextAnswer();
  await send(begun);
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ begunAt: first }]);
  clock.mockRestore();
});

test('a second coffee is a payment of its own, also after a lost answer', async () => {
  await signIn();
  loseNextAnswer();
  await pay(coffee);
  await pay(coffee);
  expect(sandbox.server.getState(CounterOrders).newOrders).toHaveLength(2);
});

const ORDERS = '/user/offline-orders';
const BROKE = '消费券余额不足';
const REPEAT = '支付处理中，请勿重复提交';

/**
 * Simulates a browser that has sent a request twice by itself. The app only gets the response to the second one, which
 * is a refusal.
 */
async function payTwice(message: string, order?: { afterMs: number }) {
  const lin = await signIn();
  const begun = await saveAsSending(createUnsentPayment(coffee, { shop: '慢时光咖啡', ordersBefore: [] }));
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
    counterOrders.pay(counterOrders.create(bill, begun.requestId));
  };
  if (order?.afterMs) setTimeout(take, order.afterMs);
  else if (order) take();
  return sendStoredPayment(begun);
}

test.each([
  ['at once', BROKE, 0],
  ['a moment later', REPEAT, 500],
])('whoever is refused has paid all the same where the orders show it %s', async (_when, words, afterMs) => {
  const answer = await payTwice(words, { afterMs });
  const [order] = sandbox.server.getState(CounterOrders).newOrders;
  expect(answer).toMatchObject({ success: true, orderNo: order!.orderNo, isRefused: false });
});

test.each([BROKE, REPEAT])('%s: where no order shows it, nothing was taken', async (message) => {
  expect(await payTwice(message)).toMatchObject({ message, isRefused: true });
  expect(await findUnconfirmedPaymentsAt(coffee)).toEqual([]);
});

test('where nobody tells the orders, a refused repeat may have been paid', async () => {
  sandbox.server.fakeReplies.add({ path: ORDERS, status: 504 });
  expect(await payTwice(REPEAT)).toMatchObject({ serverText: REPEAT, isRefused: false });
  expect(await unanswered(coffee)).toHaveLength(1);
});

test('that a repeat is refused says nothing of the first one', async () => {
  await signIn();
  const begun = createUnsentPayment(coffee);
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', status: 504, times: 1 });
  await send(begun);
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', body: { success: false, message: BROKE }, times: 1 });
  expect(await send(begun)).toMatchObject({ message: BROKE, isRefused: false });
  expect(await unanswered(coffee)).toHaveLength(1);
});

test('a refusal that comes after it was sent again says nothing of that', async () => {
  await signIn();
  const begun = createUnsentPayment({ ...coffee, kind: 'aggregate' });
  const body = { success: false, message: '支付宝通道维护中' };
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', delayMs: 100, body, times: 1 });
  const first = send(begun);
  await sandbox.server.waitForRequest('/api/pay/offline/aggregate');
  const { orderNo } = await send(begun);
  expect(await first).toMatchObject({ message: '支付宝通道维护中', isRefused: false });
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ info: { orderNo } }]);
});

test('a lost payment is remembered, however many follow elsewhere, until its own outcome is known', async () => {
  await signIn();
  const begun = createUnsentPayment(coffee);
  loseNextAnswer();
  await send(begun);
  loseNextAnswer();
  const elsewhere: CounterPayment = { ...coffee, kind: 'aggregate', share: getPayLinkToken(testShops.takesNoCoupons) };
  await pay(elsewhere);
  expect(await findUnconfirmedPaymentsAt(coffee)).toMatchObject([{ info: { payment: coffee } }]);

  await signIn('13800000002');
  expect(await findUnconfirmedPaymentsAt(coffee)).toEqual([]);
  await signIn();
  await send(begun);
  expect(await unanswered(coffee)).toEqual([]);
  expect(await unanswered(elsewhere)).toHaveLength(1);
});
