import { waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { apiService } from '../../api/ApiService';
import { waitUntilChangeVisible } from '../../api/core/lastChange';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { login } from '../session/session';
import { cancelPayment, closeAbandonedOrders, confirmAndCancelPayment } from './closeOrder';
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
const COUPONS = 268.5;
const byAlipay: CounterPayment = { kind: 'combined', share, amount: 300, couponAmount: 200 };
const byWechat: CounterPayment = { kind: 'wechat', share, amount: 300 };

const lin = () => sandbox.server.users.findByPhone('13800000001')!;
const orders = () => sandbox.server.getState(CounterOrders);
const states = () => orders().newOrders.map(({ state }) => state);

beforeEach(async () => {
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
});

const begin = async (payment: CounterPayment) =>
  createUnsentPayment(payment, {
    shop: '慢时光咖啡',
    ordersBefore: await loadOrderNumbers(),
  });

/** Creates an order on the server, but the app never gets the response. */
async function loseAnswer(): Promise<UnconfirmedPayment> {
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/combined', lost: true, times: 1 });
  const begun = await saveAsSending(await begin(byAlipay));
  await sendStoredPayment(begun);
  unmarkAsSending(begun);
  expect(lin().account.coupon_balance).toBe(COUPONS - 200);
  return begun;
}

async function openWechat(payment: CounterPayment = byWechat): Promise<UnconfirmedPayment> {
  const begun = await begin(payment);
  await counterPayments.payInOtherApp({ ...begun, info: { ...begun.info, stage: 'open' } }, async () => {});
  return begun;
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

test('an order that nobody can pay is closed, though its answer was lost, and its coupons come back', async () => {
  await loseAnswer();
  await closeAbandonedOrders();
  expect(states()).toEqual(['closed']);
  expect(lin().account.coupon_balance).toBe(COUPONS);
  expect(await unconfirmedPayments.list()).toEqual([]);
});

const refuseRepeats = () =>
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/combined',
    body: { success: false, message: '请勿重复提交' },
  });

test.each([
  ['there is no other payment', () => {}],
  [
    'it was there before WeChat was opened for the same sum',
    async () => {
      await waitUntilChangeVisible();
      await openWechat({ ...byWechat, couponAmount: 200 });
    },
  ],
])('where a repeat is refused, an order is closed if %s', async (_, happen) => {
  await loseAnswer();
  await happen();
  refuseRepeats();
  await closeAbandonedOrders();
  expect(states()).toEqual(['closed']);
});

test('sends a payment that the server has refused only once', async () => {
  sandbox.server.fakeReplies.add({
    path: '/api/pay/offline/combined',
    body: { success: false, message: '短信验证码错误' },
    times: 1,
  });
  const begun = await saveAsSending(await begin(byAlipay));
  await sendStoredPayment(begun, '000000');
  unmarkAsSending(begun);
  await closeAbandonedOrders();
  expect(sandbox.server.requests.filter(({ path }) => path === '/api/pay/offline/combined')).toHaveLength(1);
});

test('what a browser has sent twice, and is refused the second time, gives its coupons back', async () => {
  refuseRepeats();
  const begun = await saveAsSending(await begin(byAlipay));
  orders().create(
    { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons: 200, method: 'combined' },
    begun.requestId,
  );
  expect(await sendStoredPayment(begun)).toMatchObject({ isRefused: true });
  unmarkAsSending(begun);
  await closeAbandonedOrders();
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

test('where a repeat is refused, what may be paid in WeChat is not closed', async () => {
  await loseAnswer();
  const [order] = orders().newOrders;
  orders().close(order!);
  await openWechat({ ...byWechat, couponAmount: 200 });
  orderInWechat(200);
  refuseRepeats();
  await closeAbandonedOrders();
  expect(states()).toEqual(['closed', 'pending']);
});

test('whoever cancels reads first what the platform says, and that nobody knows', async () => {
  const begun = await loseAnswer();
  const body = { success: false, message: '订单正在支付，不能关闭' };
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 500, body });
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => buttons![1]!.onPress!());
  await confirmAndCancelPayment(createDialogOrigin(), begun, '取消支付');
  expect(jest.mocked(presentAlert).mock.lastCall![1]).toBe('订单正在支付，不能关闭\n暂未收到取消结果，请稍后重试。');
});

test('what is being paid in WeChat instead is never closed with it', async () => {
  await loseAnswer();
  await waitUntilChangeVisible();
  const paid = await payInWechat();
  await closeAbandonedOrders();
  expect(states()).toEqual(['closed', 'pending']);
  expect(lin().account.coupon_balance).toBe(COUPONS);
  orders().pay(paid);
  await counterPayments.checkAndReportAll();
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
});

test('a request that never arrived closes no order of another payment', async () => {
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/combined', status: 504, times: 1 });
  const begun = await saveAsSending(await begin(byAlipay));
  await sendStoredPayment(begun);
  unmarkAsSending(begun);
  orders().pay(await payInWechat());
  await closeAbandonedOrders();
  // The app has sent the request again to learn the order number, and has then closed the new order.
  expect(states()).toEqual(['paid', 'closed']);
  expect(await unconfirmedPayments.list()).toMatchObject([{ info: { stage: 'open' } }]);
});

test('an order that Alipay is about to open with is left alone', async () => {
  const begun = await loseAnswer();
  await saveAsSending(begun);
  await closeAbandonedOrders();
  expect(states()).toEqual(['pending']);
  unmarkAsSending(begun);
  await closeAbandonedOrders();
  expect(states()).toEqual(['closed']);
});

test.each([
  ['an earlier payment without a response', loseAnswer],
  ['a WeChat payment', () => openWechat({ ...byWechat, couponAmount: 200 })],
])('after the user has cancelled %s, keeps the order of the next Alipay payment open', async (_, payBefore) => {
  const earlier = await payBefore();
  await waitUntilChangeVisible();
  // The server has created the order of the next payment, but the app doesn't know its number yet.
  const next = await saveAsSending(await begin({ kind: 'aggregate', share, amount: 300 }));
  const order = orders().create(
    { customer: lin(), shop: testShops.takesCoupons, amount: 300, coupons: 0, method: 'alipay' },
    next.requestId,
  );
  refuseRepeats();
  await cancelPayment(earlier);
  expect(order.state).toBe('pending');
  unmarkAsSending(next);
});

test('nobody waits for a payment that can not be closed, and it is closed as soon as it can be', async () => {
  const begun = await loseAnswer();
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/timeout-close', status: 502 });
  expect(await cancelPayment(begun)).toMatchObject({ isOver: false });
  expect(await unconfirmedPayments.list()).toMatchObject([{ info: { stage: 'given up' } }]);
  sandbox.server.fakeReplies.clear();
  await closeAbandonedOrders();
  expect(lin().account.coupon_balance).toBe(COUPONS);
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test.each([
  [200, 'closed'],
  [0, 'paid'],
])('of what WeChat has made, with ¥%d of coupons, whoever has not paid finds it %s', async (coupons, state) => {
  const begun = await openWechat({ ...byWechat, couponAmount: coupons });
  const order = orderInWechat(coupons);
  expect(await cancelPayment(begun)).toMatchObject({ isOver: true });
  // WeChat's page stays open, so the user can still pay there.
  orders().pay(order);
  expect(order.state).toBe(state);
  expect(lin().account.coupon_balance).toBe(COUPONS);
});

test.each([
  ['nothing', false],
  ['an order that is closed', true],
])('what WeChat makes after people have given up %s is never closed, and told when it is paid', async (_, isThere) => {
  const begun = await openWechat({ ...byWechat, couponAmount: 200 });
  if (isThere) orderInWechat(200);
  await cancelPayment(begun);
  const order = orderInWechat(200);
  await closeAbandonedOrders();
  orders().pay(order);
  expect(order.state).toBe('paid');
  await counterPayments.checkAndReportAll();
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
});

test('what people pay in WeChat while it is still being cancelled is no longer given up', async () => {
  const begun = await openWechat();
  orderInWechat();
  const paid = { orderNo: orderInWechat().orderNo, stage: 'open' } as const;
  const look = apiService.getMyOfflineOrders;
  jest.spyOn(apiService, 'getMyOfflineOrders').mockImplementationOnce(async () => {
    await updateStoredPayment(begun, paid);
    return look();
  });
  await cancelPayment(begun);
  expect((await findStoredPayment(begun))?.info).toMatchObject(paid);
});
