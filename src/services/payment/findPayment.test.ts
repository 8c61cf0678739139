import type { CounterOrder } from '../../../sandbox/payment/CounterOrders';
import { counters } from '../../../tests/counters';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { login, logout } from '../session/session';
import { findPayment } from './findPayment';
import { rememberResultShown } from './shownResults';

const sandbox = sandboxForEachTest();
const MINUTE = 60_000;

/** An order made so long ago, in ms. */
const addOrder = (age: number, state: CounterOrder['state'] = 'paid') => {
  const { people, counterOrders } = sandbox.platform;
  const person = people.withPhone('13800000001')!;
  const requestId = `request-${counterOrders.all.length}`;
  const order = counterOrders.open(
    { person, shop: counters.takesCoupons, amount: 20, coupons: 0, method: 'wechat' },
    requestId,
  );
  return Object.assign(order, { state, createdAt: new Date(Date.now() - age) });
};

/** Looks through the list once, for a payment begun two minutes ago. */
const lookOnce = () => {
  const begun = Date.now();
  return findPayment({ since: begun - 2 * MINUTE, isWaiting: () => Date.now() - begun < 1000 });
};

beforeEach(async () => {
  const { people } = sandbox.platform;
  await login(people.signIn(people.withPhone('13800000001')!), { phone: '13800000001' });
});

test('finds the order that was paid since then', async () => {
  const order = addOrder(MINUTE);
  addOrder(30_000, 'closed');
  expect(await lookOnce()).toMatchObject({
    state: 'paid',
    order: { orderNumber: order.orderNo, shopName: '慢时光咖啡' },
  });
});

test('takes a pending order once the platform calls it paid', async () => {
  const order = addOrder(MINUTE, 'pending');
  sandbox.platform.faked.add({
    path: '/api/pay/offline/status',
    body: { success: true, data: { payment_status: 'PAID', status: 0 } },
  });
  expect(await lookOnce()).toMatchObject({ state: 'paid', order: { orderNumber: order.orderNo } });
});

test('asks for nothing once the session has ended', async () => {
  addOrder(MINUTE);
  await logout();
  expect(await lookOnce()).toEqual({ state: 'unknown' });
  expect(sandbox.platform.requests).toEqual([]);
});

test.each([
  [
    'was made before, or whose result was shown already',
    'none',
    async () => {
      addOrder(5 * MINUTE);
      await rememberResultShown(addOrder(MINUTE).orderNo);
    },
  ],
  ['waits to be paid', 'pending', () => addOrder(MINUTE, 'pending')],
  ['was closed', 'closed', () => addOrder(MINUTE, 'closed')],
])('an order that %s counts as %s', async (_, state, prepare) => {
  await prepare();
  expect(await lookOnce()).toMatchObject({ state });
});

test.each([
  ['/user/offline-orders', { status: 500 }],
  ['/user/offline-orders', { body: { success: true, data: null } }],
  ['/api/pay/offline/status', { status: 502 }],
])('without an answer from %s, %j, nobody knows', async (path, answer) => {
  addOrder(MINUTE, 'pending');
  sandbox.platform.faked.add({ path, ...answer });
  expect(await lookOnce()).toEqual({ state: 'unknown' });
});
