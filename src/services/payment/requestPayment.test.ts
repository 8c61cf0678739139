/*
 * Checks that `requestPayment` repeats a payment whose answer was lost instead of taking the money
 * again, and that it doesn't mistake a new payment for a repeat. The tests lose an answer, call it
 * again with the same or a changed payment, and count the orders on the platform. `unsettledAt`
 * shows which payments are still remembered as having no known outcome.
 */
import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../tests/counters';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { login } from '../session/session';
import { requestPayment } from './requestPayment';
import { unsettledAt, type CounterPayment } from './unsettledPayments';

const sandbox = sandboxForEachTest();
const coffee: CounterPayment = { kind: 'coupon', share: shareOf(counters.takesCoupons), amount: 38.5 };

const signIn = async (phone = '13800000001') => {
  const person = sandbox.platform.people.withPhone(phone)!;
  await login(sandbox.platform.people.signIn(person), { phone });
  return person;
};

/** The platform does its work, and the answer gets lost on the way. */
const loseNextAnswer = () => sandbox.platform.faked.add({ path: '/api/pay/offline', lost: true, times: 1 });

test('a payment whose answer was lost is taken once, however often it is sent', async () => {
  const lin = await signIn();
  loseNextAnswer();
  expect(await requestPayment(coffee)).toMatchObject({ success: false, message: NO_ANSWER_MESSAGE });
  loseNextAnswer();
  await requestPayment(coffee);

  // The third sending gets an answer at last, and it names the order that the first one created.
  const answered = await requestPayment(coffee);
  expect(answered).toMatchObject({
    success: true,
    data: { order_no: sandbox.platform.of(CounterOrders).all[0]!.orderNo },
  });
  expect(sandbox.platform.of(CounterOrders).all).toHaveLength(1);
  // 38.5 has been taken once. A second time would have left 191.5.
  expect(lin.account.coupon_balance).toBe(230);
});

test('a payment that was sent twice is looked for from its first sending on', async () => {
  await signIn();
  const begunAt = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(begunAt);
  loseNextAnswer();
  await requestPayment(coffee);
  // Five minutes later the payment still counts as a repeat, so there is one entry and it keeps
  // the time of the first sending.
  clock.mockReturnValue(begunAt + 5 * 60 * 1000);
  loseNextAnswer();
  await requestPayment(coffee);
  expect(await unsettledAt(coffee.share)).toMatchObject([{ begunAt }]);
  clock.mockRestore();
});

test('a second coffee after an answer is a payment of its own', async () => {
  await signIn();
  await requestPayment(coffee);
  await requestPayment(coffee);
  expect(sandbox.platform.of(CounterOrders).all).toHaveLength(2);
});

/**
 * Each row differs from `coffee` in a way that makes it another purchase, even if only by 0.5 in
 * the amount. The other counter takes no coupons, so that row changes the kind as well.
 */
const other: [string, CounterPayment][] = [
  ['amount', { ...coffee, amount: 38 }],
  ['counter', { ...coffee, share: shareOf(counters.takesNoCoupons), kind: 'aggregate' }],
  ['way to pay', { ...coffee, kind: 'aggregate' }],
  ['coupon share', { ...coffee, kind: 'combined', couponAmount: 10 }],
];
test.each(other)('after a lost answer, another %s makes another payment', async (_what, payment) => {
  await signIn();
  loseNextAnswer();
  await requestPayment(coffee);
  await requestPayment(payment);
  expect(sandbox.platform.of(CounterOrders).all).toHaveLength(2);
});

test('the same payment much later is not taken for a repeat', async () => {
  await signIn();
  loseNextAnswer();
  await requestPayment(coffee);
  const now = Date.now();
  // Eleven minutes are too long for a repeat, so the same coffee is paid for again and there are
  // two orders.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(now + 11 * 60 * 1000);
  await requestPayment(coffee);
  clock.mockRestore();
  expect(sandbox.platform.of(CounterOrders).all).toHaveLength(2);
});

test('a lost payment is remembered, however many follow elsewhere, until its own outcome is known', async () => {
  await signIn();
  loseNextAnswer();
  await requestPayment(coffee);
  loseNextAnswer();
  const elsewhere: CounterPayment = { ...coffee, kind: 'aggregate', share: shareOf(counters.takesNoCoupons) };
  await requestPayment(elsewhere);
  // The lost payment at the other counter hasn't pushed this one out.
  expect(await unsettledAt(coffee.share)).toMatchObject([{ thing: { payment: coffee } }]);

  // What is remembered belongs to one account: another user sees nothing of it, and it is there
  // again when the first one returns.
  await signIn('13800000002');
  expect(await unsettledAt(coffee.share)).toEqual([]);
  await signIn();
  // This repeat is answered, which settles the coffee alone. The payment elsewhere stays on
  // record.
  await requestPayment(coffee);
  expect(await unsettledAt(coffee.share)).toEqual([]);
  expect(await unsettledAt(elsewhere.share)).toHaveLength(1);
});
