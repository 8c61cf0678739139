/*
 * Looks up the status of payments against a sandbox server that each test fills with orders. The
 * sequence of steps matters: `createOldPayment` remembers the numbers of the orders that exist at
 * that moment, so an order counts as new to a payment only if it is added later. Payments that are
 * saved as unconfirmed or recorded as ended compete for the same orders, and many tests check
 * which of them gets one. The customer who is logged in before each test is also the one who owns
 * the added orders.
 */
import { CounterOrders, type CounterOrder } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { MAX_PROCESSING_MS } from '../exactlyOnce/unconfirmed';
import { login } from '../session/session';
import { recordEndedPayment } from './endedPayments';
import { loadOrderNumbers, loadOrderStatus, loadPaymentStatus } from './loadPaymentStatus';
import { createUnsentPayment, unconfirmedPayments, type CounterPayment } from './unconfirmedPayments';

const sandbox = sandboxForEachTest();
const shop = testShops.takesCoupons;
const payment: CounterPayment = { kind: 'wechat', share: getPayLinkToken(shop), amount: 20 };

interface OrderOptions {
  state?: CounterOrder['state'];
  amount?: number;
  at?: typeof shop;
  method?: CounterOrder['method'];
}

/**
 * `create` isn't given a state, so the wanted one is written into the order it returns. The tests
 * rely on the server reading this same object: some change `state` or `createdAt` later and expect
 * its answers to follow.
 */
const addOrder = ({ state = 'paid', amount = 20, at = shop, method = 'wechat' }: OrderOptions = {}) => {
  const { users } = sandbox.server;
  const counterOrders = sandbox.server.getState(CounterOrders);
  const customer = users.findByPhone('13800000001')!;
  const requestId = `request-${counterOrders.newOrders.length}`;
  const order = counterOrders.create({ customer, shop: at, amount, coupons: 0, method }, requestId);
  return Object.assign(order, { state });
};

/** Creates a payment that was sent so long ago that the server can't still be processing it. */
const createOldPayment = async (orderNo?: string, what: CounterPayment = payment) => {
  const attempt = createUnsentPayment(what, { shop: '慢时光咖啡', ordersBefore: await loadOrderNumbers() });
  // Only `sentAt` moves back. `begunAt` keeps its value, because it decides which of several
  // payments gets an order. Without the shift, a lookup that finds no order could answer `open`
  // instead of `none`.
  return { ...attempt, sentAt: attempt.sentAt - MAX_PROCESSING_MS, info: { ...attempt.info, orderNo } };
};

beforeEach(async () => {
  const { users } = sandbox.server;
  await login(users.createToken(users.findByPhone('13800000001')!), { phone: '13800000001' });
});

test.each([-10, 0, 10])("finds the order of a payment whatever the phone's clock says: %i hours off", async (hours) => {
  const now = Date.now();
  const clock = jest.spyOn(Date, 'now').mockReturnValue(now + hours * 3600_000);
  // This order has the same shop and amount as the payment. Only its number, which the payment
  // remembers as an earlier one, keeps it from being matched.
  addOrder();
  const open = await createOldPayment();
  expect(await loadPaymentStatus(open)).toEqual({ status: 'none' });
  const order = addOrder();
  // Both new orders match the payment. `paid` comes before `closed` in the priority list, so the
  // closed order doesn't decide.
  addOrder({ state: 'closed' });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: order.orderNo } });
  clock.mockRestore();
});

test('reports a payment as paid although the list of orders still shows it as pending', async () => {
  const open = await createOldPayment();
  const order = addOrder({ state: 'pending' });
  // "pending" isn't one of the paid statuses in the list, so the lookup also requests the payment
  // status, and this reply decides.
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/status',
    body: { success: true, data: { payment_status: 'PAID', status: 0 } },
  });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: order.orderNo } });
});

test('finds the order of a payment behind 30 newer orders', async () => {
  const open = await createOldPayment();
  const { orderNo } = addOrder();
  // The amount of 9 instead of 20 rules these orders out before the matches are cut to 25. If the
  // list were cut first, the wanted order could be lost behind them.
  for (let more = 0; more < 30; more += 1) addOrder({ amount: 9 });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each(['toShip', 'toReceive', 'toRate', 'finished'])(
  'recognises a paid order by its status: %s',
  async (status) => {
    // No order LM1 exists in the sandbox. These statuses are enough by themselves, so the payment
    // status isn't requested.
    expect(await loadOrderStatus({ orderNumber: 'LM1', status })).toMatchObject({ status: 'paid' });
  },
);

test('recognises a paid order although the list shows an unknown status', async () => {
  const { orderNo } = addOrder({ state: 'paid' });
  expect(await loadOrderStatus({ orderNumber: orderNo, status: 'closing' })).toMatchObject({ status: 'paid' });
});

test.each([
  ['ignores an order of another amount when it looks up a payment', 'none', () => addOrder({ amount: 9 })],
  [
    'ignores the order of a finished payment when it looks up another one',
    'none',
    async () => recordEndedPayment(await createOldPayment(), addOrder().orderNo),
  ],
  [
    'ignores an order that is being paid in Alipay when it looks up a WeChat payment',
    'none',
    async () => unconfirmedPayments.save(await createOldPayment(addOrder({ state: 'pending' }).orderNo)),
  ],
  ['reports a payment as open while its order is unpaid', 'open', () => addOrder({ state: 'pending' })],
  ['reports a payment as closed if its order is closed', 'closed', () => addOrder({ state: 'closed' })],
  ['reports a payment as paid although the shop has refunded it', 'paid', () => addOrder({ state: 'refunded' })],
])('%s', async (_, status, happen) => {
  // The payment has to exist before `happen` runs, or the added order would count as an earlier
  // one. In the two cases with a second payment, the order is left out because its number is
  // already known to belong to that payment.
  const open = await createOldPayment();
  await happen();
  expect(await loadPaymentStatus(open)).toMatchObject({ status });
});

test.each([
  [
    'ignores an order at another shop when it looks up a payment',
    'as in the cashier',
    testShops.takesNoCoupons,
    'none',
  ],
  ['finds the order of a payment although the list names the shop differently', 'with the branch', shop, 'paid'],
] as const)('%s', async (_, shopNamesInOrderList, at, status) => {
  Object.assign(sandbox.server.behaviour, { shopNamesInOrderList });
  // This earlier order puts the name of the payment's own shop into the list. Without it, no row
  // would carry that name, the lookup would skip the comparison of names, and the order at the
  // other shop would match.
  addOrder();
  const open = await createOldPayment();
  addOrder({ at });
  expect(await loadPaymentStatus(open)).toMatchObject({ status });
});

test('still finds the order of a payment after its result was shown', async () => {
  const open = await createOldPayment();
  const another = await createOldPayment();
  const { orderNo } = addOrder();
  // The number is recorded under the request of `open`. A lookup excludes only the numbers of
  // other payments, so `open` still finds the order while `another` doesn't.
  await recordEndedPayment(open, orderNo);
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(another)).toEqual({ status: 'none' });
});

test("recognises a new order by its time if the earlier orders couldn't be loaded", async () => {
  const former = addOrder();
  // Without the earlier numbers, the creation time is compared with the start of the payment minus
  // a tolerance of 10 seconds. An order that is 60 seconds old is too early for that, while the
  // one added below is new enough.
  former.createdAt = new Date(Date.now() - 60_000);
  const open = createUnsentPayment(payment, { shop: '慢时光咖啡' });
  expect(await loadPaymentStatus(open)).toEqual({ status: 'open' });
  const { orderNo } = addOrder();
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each([
  ['in WeChat', 'wechat'],
  ['with coupons', 'coupon'],
] as const)('keeps an unpaid WeChat payment open when the user pays the same amount again: %s', async (_, then) => {
  const open = await createOldPayment(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(open);
  const turnedBack = addOrder({ state: 'pending', method: 'combined' });
  // `turnedBack` already exists here, so it is an earlier order for this payment and stays with
  // `open`. The order added below fits both payments in the "wechat" case and goes to the one
  // begun later. In the "coupon" case, its method rules out `open`.
  const another = await createOldPayment(undefined, { ...payment, kind: then });
  await unconfirmedPayments.save(another);
  const { orderNo } = addOrder({ method: then });
  expect(await loadPaymentStatus(another)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'open', details: { orderNumber: turnedBack.orderNo } });
});

test.each<[string, string, { ageMs?: number; hasOrder?: boolean } | undefined]>([
  ['reports a cancelled WeChat payment as paid if the user then pays another order', 'paid', undefined],
  ['assigns a new WeChat order to the newer of two cancelled payments', 'paid', { ageMs: 60_000, hasOrder: true }],
  ['assigns a new WeChat order to a payment without an order, not to a cancelled one', 'open', {}],
  ["doesn't assign a new WeChat order to the older of two cancelled payments", 'open', { hasOrder: true }],
])('%s', async (_, status, other) => {
  const createCancelledPayment = async () => {
    const attempt = await createOldPayment();
    const { orderNo } = addOrder({ state: 'pending' });
    return { ...attempt, info: { ...attempt.info, orderNo, stage: 'given up' as const } };
  };
  const open = await createCancelledPayment();
  const otherPayment = other && (await (other.hasOrder ? createCancelledPayment() : createOldPayment()));
  // With an `ageMs` of 60_000, the other payment begins 59,999 ms before `open`, otherwise 1 ms
  // after it. The times must differ, because the sort is stable and would put the payment being
  // looked up first if they were equal.
  if (otherPayment) await unconfirmedPayments.save({ ...otherPayment, begunAt: open.begunAt + 1 - (other.ageMs ?? 0) });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'open' });
  const { orderNo } = addOrder();
  const details = { orderNumber: status === 'paid' ? orderNo : open.info.orderNo };
  const inStage = (stage: 'given up' | 'user says paid' | 'open') => ({ ...open, info: { ...open.info, stage } });
  expect(await loadPaymentStatus(inStage('given up'))).toMatchObject({ status, details });
  expect(await loadPaymentStatus(inStage('user says paid'))).toMatchObject({ status, details });
  // A user who is still paying the first order waits for that order only.
  expect(await loadPaymentStatus(inStage('open'))).toMatchObject({ status: 'open' });
});

test('keeps checking a paid WeChat payment while an earlier, unpaid order for it reserves coupons', async () => {
  const first = addOrder({ state: 'pending', method: 'combined' });
  const attempt = await createOldPayment(first.orderNo, { ...payment, kind: 'wechat', couponAmount: 5 });
  const second = addOrder({ method: 'combined' });
  const saidPaid = { ...attempt, info: { ...attempt.info, stage: 'user says paid' as const } };
  // The unpaid first order still reserves the 5 coupons, so its status is reported although the
  // second order is paid. Once the first one is closed below, the second decides.
  expect(await loadPaymentStatus(saidPaid)).toMatchObject({ status: 'open', details: { orderNumber: first.orderNo } });
  first.state = 'closed';
  expect(await loadPaymentStatus(saidPaid)).toMatchObject({ status: 'paid', details: { orderNumber: second.orderNo } });
});

test('assigns a new order without coupons to the current payment, not to a cancelled one', async () => {
  const former = await createOldPayment();
  const givenUp = { ...former, info: { ...former.info, stage: 'given up' as const } };
  await unconfirmedPayments.save(givenUp);
  const next = await createOldPayment(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(next);
  // This order is paid by WeChat alone, although `next` includes coupons. Matching only separates
  // payments by coupons alone from all others, so the order fits both payments, and the one given
  // up ranks last.
  const { orderNo } = addOrder();
  expect(await loadPaymentStatus(next)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(givenUp)).toEqual({ status: 'none' });
});

test('finds a WeChat payment although an equal Alipay payment was started later', async () => {
  const open = await createOldPayment(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(open);
  await unconfirmedPayments.save(await createOldPayment(undefined, { ...payment, kind: 'combined', couponAmount: 5 }));
  // The later Alipay payment can't claim orders from the list, so both of these go to `open`. The
  // paid one outranks the pending one.
  addOrder({ state: 'pending', method: 'combined' });
  const { orderNo } = addOrder({ method: 'combined' });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each([
  ['/user/offline-orders', { status: 500 }],
  ['/user/offline-orders', { body: '' }],
  ['/api/pay/offline/status', { status: 502 }],
])('reports a payment as unknown if a request fails: %s %j', async (path, response) => {
  const open = await createOldPayment();
  addOrder({ state: 'pending' });
  // The failure is set up only now, because `createOldPayment` loads the list of orders itself.
  // The order is pending so that the payment status is requested at all; a paid one would be
  // recognised from the list.
  sandbox.server.fakeReplies.add({ path, ...response });
  expect(await loadPaymentStatus(open)).toEqual({ status: 'unknown' });
});

test('closes a coupon payment if no order appears within two minutes', async () => {
  // An empty `ordersBefore` means that the earlier orders are known and there were none. Only then
  // may a missing order lead to `closed`; if it were undefined, the answer would stay `open`.
  const attempt = createUnsentPayment({ ...payment, kind: 'coupon' }, { shop: '慢时光咖啡', ordersBefore: [] });
  expect(await loadPaymentStatus(attempt)).toEqual({ status: 'open' });
  expect(await loadPaymentStatus({ ...attempt, sentAt: Date.now() - 3 * 60_000 })).toEqual({ status: 'closed' });
});

test.each([
  ["phone's clock ten minutes fast", -600_000, '慢时光咖啡', 'open'],
  ["phone's clock ten minutes slow", 600_000, '慢时光咖啡', 'paid'],
  ['shop renamed', 0, '慢时光咖啡（花果园店）', 'paid'],
])('never reports a successful coupon payment as closed: %s', async (_, awayMs, shopThen, status) => {
  // The payment begins three minutes ago. With -600_000, the order seems to be 13 minutes old and
  // is missed, but the result stays `open` because the earlier orders aren't known. With 600_000,
  // it lies seven minutes ahead and counts as new.
  addOrder({ method: 'coupon' }).createdAt = new Date(Date.now() - 3 * 60_000 + awayMs);
  const attempt = createUnsentPayment({ ...payment, kind: 'coupon' }, { shop: shopThen });
  const sentAt = Date.now() - 3 * 60_000;
  expect(await loadPaymentStatus({ ...attempt, begunAt: sentAt, sentAt })).toMatchObject({ status });
});
