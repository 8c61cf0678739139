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

interface Made {
  state?: CounterOrder['state'];
  amount?: number;
  at?: typeof shop;
  method?: CounterOrder['method'];
}

const addOrder = ({ state = 'paid', amount = 20, at = shop, method = 'wechat' }: Made = {}) => {
  const { users } = sandbox.server;
  const counterOrders = sandbox.server.getState(CounterOrders);
  const customer = users.findByPhone('13800000001')!;
  const requestId = `request-${counterOrders.newOrders.length}`;
  const order = counterOrders.create({ customer, shop: at, amount, coupons: 0, method }, requestId);
  return Object.assign(order, { state });
};

/** Creates a payment that was sent so long ago that the server can't still be processing it. */
const leave = async (orderNo?: string, what: CounterPayment = payment) => {
  const begun = createUnsentPayment(what, { shop: '慢时光咖啡', ordersBefore: await loadOrderNumbers() });
  return { ...begun, sentAt: begun.sentAt - MAX_PROCESSING_MS, info: { ...begun.info, orderNo } };
};

beforeEach(async () => {
  const { users } = sandbox.server;
  await login(users.createToken(users.findByPhone('13800000001')!), { phone: '13800000001' });
});

test.each([-10, 0, 10])(
  'finds the order that came after it, with the clock of the phone %i hours off',
  async (hours) => {
    const now = Date.now();
    const clock = jest.spyOn(Date, 'now').mockReturnValue(now + hours * 3600_000);
    addOrder();
    const open = await leave();
    expect(await loadPaymentStatus(open)).toEqual({ status: 'none' });
    const order = addOrder();
    addOrder({ state: 'closed' });
    expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: order.orderNo } });
    clock.mockRestore();
  },
);

test('takes a pending order once the platform calls it paid', async () => {
  const open = await leave();
  const order = addOrder({ state: 'pending' });
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/status',
    body: { success: true, data: { payment_status: 'PAID', status: 0 } },
  });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: order.orderNo } });
});

test('is found wherever it stands in the list', async () => {
  const open = await leave();
  const { orderNo } = addOrder();
  for (let more = 0; more < 30; more += 1) addOrder({ amount: 9 });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each(['toShip', 'toReceive', 'toRate', 'finished'])('an order that is called %s is paid', async (status) => {
  expect(await loadOrderStatus({ orderNumber: 'LM1', status })).toMatchObject({ status: 'paid' });
});

test('what any other word means, only the status of the order tells', async () => {
  const { orderNo } = addOrder({ state: 'paid' });
  expect(await loadOrderStatus({ orderNumber: orderNo, status: 'closing' })).toMatchObject({ status: 'paid' });
});

test.each([
  ['of another amount', 'none', () => addOrder({ amount: 9 })],
  ['of another payment that has ended', 'none', async () => recordEndedPayment(await leave(), addOrder().orderNo)],
  [
    'that is being paid in Alipay',
    'none',
    async () => unconfirmedPayments.save(await leave(addOrder({ state: 'pending' }).orderNo)),
  ],
  ['that waits to be paid', 'open', () => addOrder({ state: 'pending' })],
  ['that was closed', 'closed', () => addOrder({ state: 'closed' })],
  ['that was paid, and refunded since', 'paid', () => addOrder({ state: 'refunded' })],
])('an order %s counts as %s', async (_, status, happen) => {
  const open = await leave();
  await happen();
  expect(await loadPaymentStatus(open)).toMatchObject({ status });
});

test.each([
  ['ignores an order at another shop', 'as in the cashier', testShops.takesNoCoupons, 'none'],
  ['finds an order although the list names the shop differently', 'with the branch', shop, 'paid'],
] as const)('%s', async (_, shopNamesInOrderList, at, status) => {
  Object.assign(sandbox.server.behaviour, { shopNamesInOrderList });
  addOrder();
  const open = await leave();
  addOrder({ at });
  expect(await loadPaymentStatus(open)).toMatchObject({ status });
});

test('a result that was shown still belongs to its own payment', async () => {
  const open = await leave();
  const another = await leave();
  const { orderNo } = addOrder();
  await recordEndedPayment(open, orderNo);
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(another)).toEqual({ status: 'none' });
});

test("where nobody told what was there before, what was made since then by the platform's times is the one", async () => {
  const former = addOrder();
  former.createdAt = new Date(Date.now() - 60_000);
  const open = createUnsentPayment(payment, { shop: '慢时光咖啡' });
  expect(await loadPaymentStatus(open)).toEqual({ status: 'open' });
  const { orderNo } = addOrder();
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each([
  ['in WeChat once more', 'wechat'],
  ['with coupons', 'coupon'],
] as const)('each order stands for one payment: what is then paid %s is not taken for the first', async (_, then) => {
  const open = await leave(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(open);
  const turnedBack = addOrder({ state: 'pending', method: 'combined' });
  const another = await leave(undefined, { ...payment, kind: then });
  await unconfirmedPayments.save(another);
  const { orderNo } = addOrder({ method: then });
  expect(await loadPaymentStatus(another)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'open', details: { orderNumber: turnedBack.orderNo } });
});

test.each<[string, string, { ageMs?: number; hasOrder?: boolean } | undefined]>([
  ['no other payment was begun', 'paid', undefined],
  ['another one was begun before', 'paid', { ageMs: 60_000, hasOrder: true }],
  ['another one is being paid', 'open', {}],
  ['another one with an order came later', 'open', { hasOrder: true }],
])('where %s, money for a second order leaves what was given up or said paid %s', async (_, status, other) => {
  const leaveWithOrder = async () => {
    const begun = await leave();
    const { orderNo } = addOrder({ state: 'pending' });
    return { ...begun, info: { ...begun.info, orderNo, stage: 'given up' as const } };
  };
  const open = await leaveWithOrder();
  const rival = other && (await (other.hasOrder ? leaveWithOrder() : leave()));
  if (rival) await unconfirmedPayments.save({ ...rival, begunAt: open.begunAt + 1 - (other.ageMs ?? 0) });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'open' });
  const { orderNo } = addOrder();
  const details = { orderNumber: status === 'paid' ? orderNo : open.info.orderNo };
  const inStage = (stage: 'given up' | 'user says paid' | 'open') => ({ ...open, info: { ...open.info, stage } });
  expect(await loadPaymentStatus(inStage('given up'))).toMatchObject({ status, details });
  expect(await loadPaymentStatus(inStage('user says paid'))).toMatchObject({ status, details });
  // A user who is still paying the first order waits for that order only.
  expect(await loadPaymentStatus(inStage('open'))).toMatchObject({ status: 'open' });
});

test('money for a second order leaves the first one known until that keeps no coupons', async () => {
  const first = addOrder({ state: 'pending', method: 'combined' });
  const begun = await leave(first.orderNo, { ...payment, kind: 'wechat', couponAmount: 5 });
  const second = addOrder({ method: 'combined' });
  const saidPaid = { ...begun, info: { ...begun.info, stage: 'user says paid' as const } };
  expect(await loadPaymentStatus(saidPaid)).toMatchObject({ status: 'open', details: { orderNumber: first.orderNo } });
  first.state = 'closed';
  expect(await loadPaymentStatus(saidPaid)).toMatchObject({ status: 'paid', details: { orderNumber: second.orderNo } });
});

test('what was given up claims an order last, also one that may have taken no coupons', async () => {
  const former = await leave();
  const givenUp = { ...former, info: { ...former.info, stage: 'given up' as const } };
  await unconfirmedPayments.save(givenUp);
  const next = await leave(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(next);
  const { orderNo } = addOrder();
  expect(await loadPaymentStatus(next)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
  expect(await loadPaymentStatus(givenUp)).toEqual({ status: 'none' });
});

test('what was paid in WeChat is not taken for an order that Alipay was never opened for', async () => {
  const open = await leave(undefined, { ...payment, kind: 'wechat', couponAmount: 5 });
  await unconfirmedPayments.save(open);
  await unconfirmedPayments.save(await leave(undefined, { ...payment, kind: 'combined', couponAmount: 5 }));
  addOrder({ state: 'pending', method: 'combined' });
  const { orderNo } = addOrder({ method: 'combined' });
  expect(await loadPaymentStatus(open)).toMatchObject({ status: 'paid', details: { orderNumber: orderNo } });
});

test.each([
  ['/user/offline-orders', { status: 500 }],
  ['/user/offline-orders', { body: '' }],
  ['/api/pay/offline/status', { status: 502 }],
])('without an answer from %s, %j, nobody knows', async (path, answer) => {
  const open = await leave();
  addOrder({ state: 'pending' });
  sandbox.server.fakeReplies.add({ path, ...answer });
  expect(await loadPaymentStatus(open)).toEqual({ status: 'unknown' });
});

test('a slow platform may still be at it; later on, coupons that no order shows were not taken', async () => {
  const begun = createUnsentPayment({ ...payment, kind: 'coupon' }, { shop: '慢时光咖啡', ordersBefore: [] });
  expect(await loadPaymentStatus(begun)).toEqual({ status: 'open' });
  expect(await loadPaymentStatus({ ...begun, sentAt: Date.now() - 3 * 60_000 })).toEqual({ status: 'closed' });
});

test.each([
  ['a clock ten minutes fast', -600_000, '慢时光咖啡', 'open'],
  ['a clock ten minutes slow', 600_000, '慢时光咖啡', 'paid'],
  ['a new name of the shop', 0, '慢时光咖啡（花果园店）', 'paid'],
])('despite %s, a coupon payment that succeeded still blocks the next one', async (_, awayMs, shopThen, status) => {
  addOrder({ method: 'coupon' }).createdAt = new Date(Date.now() - 3 * 60_000 + awayMs);
  const begun = createUnsentPayment({ ...payment, kind: 'coupon' }, { shop: shopThen });
  const sentAt = Date.now() - 3 * 60_000;
  expect(await loadPaymentStatus({ ...begun, begunAt: sentAt, sentAt })).toMatchObject({ status });
});
