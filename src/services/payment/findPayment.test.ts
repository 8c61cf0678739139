/*
 * Checks which sandbox order `findPayment` takes for a payment, and what it answers when the
 * platform fails or stays silent. `leave` begins a payment together with the order numbers present
 * at that moment, and `addOrder` puts orders on the sandboxed platform. The order of these calls
 * carries the meaning: what is added before `leave` counts as old, and what is added after it may
 * belong to the payment.
 */
import { CounterOrders, type CounterOrder } from '../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../tests/counters';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import * as runs from '../../platform/device/runs';
import { login } from '../session/session';
import { beginPayment, begunPayments, type CounterPayment } from './begunPayments';
import { closeUnopened } from './counterPayments';
import { findPayment, orderNumbersBefore } from './findPayment';
import { rememberResultShown } from './shownResults';

const sandbox = sandboxForEachTest();
const shop = counters.takesCoupons;
const payment: CounterPayment = { kind: 'wechat', share: shareOf(shop), amount: 20 };

/**
 * The defaults match `payment` in shop and sum, so a plain call makes an order that fits it. The
 * state is set on the opened order itself, which lets a test read `state` again later.
 */
const addOrder = (state: CounterOrder['state'] = 'paid', amount = 20, at: typeof shop = shop) => {
  const { people } = sandbox.platform;
  const counterOrders = sandbox.platform.of(CounterOrders);
  const person = people.withPhone('13800000001')!;
  const requestId = `request-${counterOrders.all.length}`;
  const order = counterOrders.open({ person, shop: at, amount, coupons: 0, method: 'wechat' }, requestId);
  return Object.assign(order, { state });
};

/**
 * The shop name has to equal the one the platform lists for `shop`, as `isFor` compares them. A
 * given `orderNo` goes only into the returned copy, so a case that needs other payments to see it
 * calls `begunPayments.keep`.
 */
const leave = async (orderNo?: string) => {
  const begun = await beginPayment(payment, { shop: '慢时光咖啡', ordersBefore: await orderNumbersBefore() });
  return { ...begun, thing: { ...begun.thing, orderNo } };
};

beforeEach(async () => {
  const { people } = sandbox.platform;
  // The same person signs in here and pays in `addOrder`, so these orders are in the list that
  // `findPayment` reads.
  await login(people.signIn(people.withPhone('13800000001')!), { phone: '13800000001' });
});

test.each([-10, 0, 10])(
  'finds the order that came after it, with the clock of the phone %i hours off',
  async (hours) => {
    const now = Date.now();
    // Ten hours are 36,000,000 ms, far beyond the 10,000 ms that `cameAfter` tolerates. It still
    // works because a known `ordersBefore` is compared by number, before any time is read.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(now + hours * 3600_000);
    addOrder();
    const open = await leave();
    expect(await findPayment(open)).toEqual({ standing: 'none' });
    const order = addOrder();
    // Both new orders fit the payment, and `WEIGHTIEST_FIRST` puts paid before closed.
    addOrder('closed');
    expect(await findPayment(open)).toMatchObject({ standing: 'paid', facts: { orderNumber: order.orderNo } });
    clock.mockRestore();
  },
);

test('takes a pending order once the platform calls it paid', async () => {
  const open = await leave();
  // A pending order isn't settled by its list entry, so `standingOf` has to ask for the status,
  // which is faked below.
  const order = addOrder('pending');
  sandbox.platform.faked.add({
    path: '/api/pay/offline/status',
    body: { success: true, data: { payment_status: 'PAID', status: 0 } },
  });
  expect(await findPayment(open)).toMatchObject({ standing: 'paid', facts: { orderNumber: order.orderNo } });
});

test.each([
  ['at another shop', 'none', () => addOrder('paid', 20, counters.takesNoCoupons)],
  ['of another amount', 'none', () => addOrder('paid', 9)],
  ['whose result was shown already', 'none', () => rememberResultShown(addOrder().orderNo)],
  ['that is being paid in Alipay', 'none', async () => begunPayments.keep(await leave(addOrder('pending').orderNo))],
  ['that waits to be paid', 'open', () => addOrder('pending')],
  ['that was closed', 'closed', () => addOrder('closed')],
  ['that was paid, and refunded since', 'paid', () => addOrder('refunded')],
])('an order %s counts as %s', async (_, standing, happen) => {
  const open = await leave();
  // The order must come after `leave`. Otherwise its number would be in `ordersBefore`, and it
  // would be ruled out whatever the case is about.
  await happen();
  expect(await findPayment(open)).toMatchObject({ standing });
});

test('an order that another window is about to open Alipay with is left to it, unless that window has gone', async () => {
  const begun = await beginPayment({ kind: 'aggregate', share: shareOf(shop), amount: 20 }, { shop: '慢时光咖啡' });
  // The empty `ordersBefore` makes any order count as new. A `run` other than this one makes
  // `isInHandElsewhere` depend on `isStillRunning`, which is mocked below.
  await begunPayments.keep({ ...begun, thing: { ...begun.thing, run: 'another window', ordersBefore: [] } });
  const order = addOrder('pending');
  const isOpen = jest.spyOn(runs, 'isStillRunning').mockResolvedValue(true);
  await closeUnopened();
  expect(order.state).toBe('pending');
  isOpen.mockResolvedValue(false);
  await closeUnopened();
  expect(order.state).toBe('closed');
});

test('its own result, seen in another window, is not taken for that of another payment', async () => {
  const open = await leave();
  const another = await leave();
  // Both payments left before this order and match its shop and sum, so only the remembered result
  // keeps it from `another`.
  const { orderNo } = addOrder();
  await rememberResultShown(orderNo, open.requestId);
  // The page that shows it only knows its number.
  await rememberResultShown(orderNo);
  expect(await findPayment(open)).toMatchObject({ standing: 'paid', facts: { orderNumber: orderNo } });
  expect(await findPayment(another)).toEqual({ standing: 'none' });
});

test('where nobody told what was there before, any such order may be the one, and none is told as it', async () => {
  sandbox.platform.faked.add({ path: '/user/offline-orders', status: 500, times: 1 });
  const open = await leave();
  expect(await findPayment(open)).toEqual({ standing: 'none' });
  addOrder();
  expect(await findPayment(open)).toEqual({ standing: 'unknown' });
});

test.each([
  ['/user/offline-orders', { status: 500 }],
  ['/user/offline-orders', { body: { success: true, data: null } }],
  ['/api/pay/offline/status', { status: 502 }],
])('without an answer from %s, %j, nobody knows', async (path, answer) => {
  const open = await leave();
  // It has to be pending: a paid order is settled from the list, and the failing status request
  // would never be made.
  addOrder('pending');
  sandbox.platform.faked.add({ path, ...answer });
  expect(await findPayment(open)).toEqual({ standing: 'unknown' });
});

test('a slow platform may still be at what it takes from coupons', async () => {
  const begun = await beginPayment({ ...payment, kind: 'coupon' }, { shop: '慢时光咖啡', ordersBefore: [] });
  expect(await findPayment(begun)).toEqual({ standing: 'unknown' });
  expect(await findPayment({ ...begun, sentAt: Date.now() - 3 * 60_000 })).toEqual({ standing: 'none' });
});
