/*
 * Tests how a begun Alipay payment ends when Alipay can't be opened, when the user has left the
 * cashier, and when Alipay opens. Each test begins a real payment record against the sandbox
 * platform, passes it to the hook, and then reads the platform's requests to see whether the order
 * was closed.
 */
import { renderHook } from '@testing-library/react-native';

import { CounterOrders } from '../../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../../tests/counters';
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { showAlert } from '../../../platform/alerts/alert';
import { openAlipay } from '../../../platform/otherApps/alipay';
import { beginPayment, begunPayments, noteLeaving } from '../../../services/payment/begunPayments';
import { closeUnpayable } from '../../../services/payment/heldCoupons';
import { login } from '../../../services/session/session';
import { useAlipayPayment } from './useAlipayPayment';

jest.mock('../../../platform/alerts/alert', () => ({ showAlert: jest.fn() }));
jest.mock('../../../platform/otherApps/alipay', () => ({ openAlipay: jest.fn(async () => {}) }));

const sandbox = sandboxForEachTest();
const begin = () =>
  noteLeaving(
    beginPayment(
      { kind: 'aggregate', share: shareOf(counters.takesCoupons), amount: 20 },
      { shop: '慢时光咖啡', ordersBefore: [] },
    ),
  );
const present = { isHere: jest.fn(() => true), awaitResult: jest.fn() };

beforeEach(async () => {
  const { people } = sandbox.platform;
  await login(people.signIn(people.withPhone('13800000001')!), { phone: '13800000001' });
});
// Clears the recorded calls but keeps the implementations, so isHere goes on answering true.
afterEach(() => jest.clearAllMocks());

/** The order as it stands once the platform has been told that nobody will pay it. */
const closedOrder = async () => {
  // Waits for the request, because the hook doesn't wait for the closing that it starts itself.
  const { body } = await sandbox.platform.requested('/api/pay/offline/timeout-close');
  expect(body).toEqual({
    order_no: sandbox.platform.of(CounterOrders).all[0]!.orderNo,
    reason: 'user_leave_cashier',
    force: true,
  });
};

test('an order that Alipay could not be opened for can be closed', async () => {
  jest.mocked(openAlipay).mockRejectedValueOnce(new Error('无法打开支付宝，请确认已安装支付宝客户端'));
  const cashier = renderHook(() => useAlipayPayment(present));
  expect(await cashier.result.current(await begin())).toBe(false);
  expect(showAlert).toHaveBeenCalledWith('支付失败', '无法打开支付宝，请确认已安装支付宝客户端');
  // A failed launch ends as 'failed', for which the hook closes nothing, so the test asks for the
  // closing itself.
  await closeUnpayable();
  await closedOrder();
  expect(await begunPayments.list()).toEqual([]);
  expect(present.awaitResult).not.toHaveBeenCalled();
});

test('a cashier that was left while the order was made does not open Alipay any more', async () => {
  const cashier = renderHook(() => useAlipayPayment(present));
  // The hook asks isHere once, after the platform has answered. By then the order exists, and the
  // hook has it closed without a call from here.
  present.isHere.mockReturnValueOnce(false);
  await cashier.result.current(await begin());
  await closedOrder();
  expect(openAlipay).not.toHaveBeenCalled();
});

test('once Alipay is open, the order is its own and the result is waited for', async () => {
  const cashier = renderHook(() => useAlipayPayment(present));
  const begun = await begin();
  expect(await cashier.result.current(begun)).toBe(true);
  await closeUnpayable();
  const { orderNo } = sandbox.platform.of(CounterOrders).all[0]!;
  expect(present.awaitResult).toHaveBeenCalledWith(begun, orderNo);
  // The single request shows that closeUnpayable has left the opened order alone.
  expect(sandbox.platform.requests.map(({ path }) => path)).toEqual(['/api/pay/offline/aggregate']);
});
