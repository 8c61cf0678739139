/*
 * Checks what the user sees after `startPayment`: the result page, or an alert with the reason.
 * The payment runs against a sandbox server, while alerts, navigation and the opening of Alipay
 * are mocked, so that their calls can be checked. A test that needs a failure or a hidden cashier
 * sets it up first, and then `pay` stores a payment and starts it.
 */
import { waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { openAlipay } from '../../platform/otherApps/alipay';
import { openRoute } from '../navigation/openRoute';
import { login } from '../session/session';
import { startPayment } from './startPayment';
import { createUnsentPayment, saveAsSending, type CounterPayment } from './unconfirmedPayments';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../navigation/openRoute', () => ({ openRoute: jest.fn() }));
jest.mock('../../platform/otherApps/alipay', () => ({ openAlipay: jest.fn(async () => {}) }));

const sandbox = sandboxForEachTest();
const share = getPayLinkToken(testShops.takesCoupons);
const isCashierVisible = jest.fn(() => true);
/**
 * Keeps only the title and the text of the last alert. The result is undefined if there was none.
 */
const getLastAlert = () => jest.mocked(presentAlert).mock.lastCall?.slice(0, 2);
const pay = async (kind: 'coupon' | 'aggregate') => {
  const payment: CounterPayment = { kind, share, amount: 20 };
  const attempt = await saveAsSending(createUnsentPayment(payment, { shop: '慢时光咖啡', ordersBefore: [] }));
  return startPayment(attempt, { origin: createDialogOrigin(), isCashierVisible, amountText: '20' });
};
const orders = () => sandbox.server.getState(CounterOrders).newOrders;

beforeEach(async () => {
  jest.clearAllMocks();
  // `clearAllMocks` forgets the calls but keeps return values, so a `false` from an earlier test
  // would otherwise last.
  isCashierVisible.mockReturnValue(true);
  const { users } = sandbox.server;
  await login(users.createToken(users.findByPhone('13800000001')!), { phone: '13800000001' });
});

/** Expects that the app asks the server to close the order. */
const expectOrderClosed = async () => {
  // Waits for the request, since it may only be sent after `startPayment` has returned.
  const { body } = await sandbox.server.waitForRequest('/api/pay/offline/timeout-close');
  expect(body).toEqual({ order_no: orders()[0]!.orderNo, reason: 'user_leave_cashier', force: true });
};

// Nothing can be paid before Alipay is open, so even a lost response is a plain failure here. The
// app has its own words for that case, and shows the server's message in the other rows.
test.each([
  ['lost response', { lost: true }, '没有收到回应，请重试'],
  ['refusal', { body: { success: false, message: '支付宝通道维护中' } }, '支付宝通道维护中'],
  ['server error', { status: 500, body: { success: false, message: '支付宝通道维护中' } }, '支付宝通道维护中'],
])('shows a failure if the order for Alipay could not be created: %s', async (_how, response, words) => {
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/aggregate', ...response, times: 1 });
  expect(await pay('aggregate')).toBe(false);
  expect(getLastAlert()).toEqual(['支付失败', words]);
  expect(openRoute).not.toHaveBeenCalled();
});

test("closes the order at once if Alipay can't be opened", async () => {
  // The server has created the order by then and only the step to Alipay fails, so an order is
  // left to close.
  jest.mocked(openAlipay).mockRejectedValueOnce(new Error('无法打开支付宝，请确认已安装支付宝客户端'));
  expect(await pay('aggregate')).toBe(false);
  expect(getLastAlert()).toEqual(['支付失败', '无法打开支付宝，请确认已安装支付宝客户端']);
  await expectOrderClosed();
  expect(openRoute).not.toHaveBeenCalled();
});

test("doesn't open Alipay if the user has left the cashier", async () => {
  // The order is still created, although the cashier is hidden from the start. It has to be
  // closed, because Alipay won't be opened for it.
  isCashierVisible.mockReturnValue(false);
  await pay('aggregate');
  await expectOrderClosed();
  expect(openAlipay).not.toHaveBeenCalled();
});

test('shows the result page once Alipay was opened', async () => {
  expect(await pay('aggregate')).toBe(true);
  const { orderNo } = orders()[0]!;
  expect(openRoute).toHaveBeenCalledWith(
    'OfflineCashierPayResult',
    expect.objectContaining({ orderNo, payMode: 'channel', merchantName: '慢时光咖啡', amount: 20 }),
  );
  // The exact list of requests also shows that no request to close the order has been sent.
  expect(sandbox.server.requests.map(({ path }) => path)).toEqual(['/api/pay/offline/aggregate']);
});

// Coupons may be taken although no good response arrives, unlike a payment with Alipay. So the
// result page opens and no alert reports a failure.
test.each([
  ['with a response', {}, { orderNo: expect.any(String) }],
  ['without a response', { lost: true }, { orderNo: undefined }],
  [
    'after a server error',
    { status: 500, body: { message: '验证码已过期' } },
    { orderNo: undefined, serverText: '验证码已过期' },
  ],
])('shows the result page of a coupon payment %s', async (_how, response, params) => {
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline/coupon', ...response, times: 1 });
  expect(await pay('coupon')).toBe(true);
  const page = { payMode: 'coupon_only', ...params };
  expect(openRoute).toHaveBeenCalledWith('OfflineCashierPayResult', expect.objectContaining(page));
  expect(presentAlert).not.toHaveBeenCalled();
});

test.each([[{}], [{ lost: true }]])(
  'reports a successful coupon payment after the user has left the cashier: %j',
  async (response) => {
    isCashierVisible.mockReturnValue(false);
    sandbox.server.fakeReplies.add({ path: '/api/pay/offline/coupon', ...response, times: 1 });
    await pay('coupon');
    // After a lost response the app must first find out that the payment succeeded. `waitFor`
    // gives up after one second by default, so the limit is longer.
    await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'), {
      timeout: 4000,
    });
    expect(openRoute).not.toHaveBeenCalled();
  },
);
