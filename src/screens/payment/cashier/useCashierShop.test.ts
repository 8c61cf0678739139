/*
 * Tests which shop and coupon balance the cashier shows while abandoned orders are being closed
 * and after a payment. The balance is loaded before each test, so the cashier starts with a known
 * one. Faked replies then delay or fail single requests, and the tests compare the balance in the
 * store and count the requests per path. An abandoned order holds 200 in coupons: the balance is
 * 268.5 as long as the old one is kept, and 68.5 once it is loaded again.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

import { CounterOrders } from '../../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../../tests/testShops';
import { apiService } from '../../../api/ApiService';
import { onLastChangeVisible } from '../../../api/core/lastChange';
import { closeAbandonedOrders } from '../../../services/payment/closeOrder';
import { createUnsentPayment, unconfirmedPayments } from '../../../services/payment/unconfirmedPayments';
import { useAuth } from '../../../services/session/AuthContext';
import { refreshConsumerAccount } from '../../../services/session/consumerAccount';
import { login } from '../../../services/session/session';
import { store } from '../../../store/store';
import { useCashierShop } from './useCashierShop';

jest.mock('../../../services/session/AuthContext');

const sandbox = sandboxForEachTest();
const shop = testShops.takesCoupons;
const share = getPayLinkToken(shop);
const CLOSE = '/api/pay/offline/timeout-close';
const BALANCE = '/user/consumer-account';
const SHOP = '/api/public/pay/merchant-by-share';
const NO_COUPONS = { success: true, data: { universal_exchange_coupon_enabled: false } };
const getShownBalance = () => store.getState().user.consumerAccount?.coupon_balance;
const countRequests = (wanted: string) => sandbox.server.requests.filter(({ path }) => path === wanted).length;

const lin = () => sandbox.server.users.findByPhone('13800000001')!;

beforeEach(async () => {
  // Forgets the listeners of earlier tests, which leaveAndReopenApp would otherwise call as well.
  jest.mocked(AppState.addEventListener).mockClear();
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true } as ReturnType<typeof useAuth>);
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
  await refreshConsumerAccount();
});

/** Starts a payment with coupons and Alipay that the user gives up. */
async function abandonPayment() {
  const order = { customer: lin(), shop, amount: 300, coupons: 200, method: 'combined' } as const;
  const { orderNo } = sandbox.server.getState(CounterOrders).create(order, 'combined');
  const payment = createUnsentPayment({ kind: 'combined', share, amount: 300, couponAmount: 200 });
  // The sandbox has the order already; this saves the phone's own record of it, with the order
  // number and the stage that marks it as given up.
  await unconfirmedPayments.save({ ...payment, info: { ...payment.info, orderNo, stage: 'given up' } });
}

async function openCashier() {
  const cashier = renderHook(() => useCashierShop(share));
  await waitFor(() => expect(cashier.result.current.shop).toBeDefined());
  return cashier.result;
}

async function leaveAndReopenApp() {
  // Passes the state to every registered listener, whatever event it was registered for.
  const hearAll = (state: AppStateStatus) =>
    jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear(state));
  await act(async () => hearAll('background'));
  await act(async () => hearAll('active'));
}

test('opens the cashier with the known balance while an abandoned order is being closed', async () => {
  await abandonPayment();
  let answer = () => {};
  // Holds back the reply until `answer` is called, so the closing is still running when the
  // cashier opens.
  sandbox.server.fakeReplies.add({ path: CLOSE, after: new Promise((resolve) => (answer = resolve)) });
  const closed = closeAbandonedOrders();
  // Without this wait, the cashier might open before the closing has reached the server.
  await sandbox.server.waitForRequest(CLOSE);
  await openCashier();
  // A fresh balance would lack the 200 that the order still holds.
  expect(getShownBalance()).toBe(268.5);
  // Lets the closing finish inside this test, so that it doesn't run on into the next.
  answer();
  await closed;
});

test("tries three times to close an order that can't be closed, and then shows the real balance", async () => {
  // The cashier opens before the order exists, so only the return to the app starts the closing.
  await openCashier();
  await abandonPayment();
  // The status request fails too, so the app can't learn the order's state in another way.
  for (const path of [CLOSE, '/api/pay/offline/status']) sandbox.server.fakeReplies.add({ path, status: 502 });
  await leaveAndReopenApp();
  await waitFor(() => expect(countRequests(CLOSE)).toBe(2), { timeout: 5000 });
  // After the second attempt the closing is still going on, and the known balance stays. Once the
  // last one has failed, the next lines expect 268.5 - 200 = 68.5.
  expect(getShownBalance()).toBe(268.5);
  await waitFor(() => expect(getShownBalance()).toBe(68.5), { timeout: 5000 });
  // Each attempt counts as a change, after which the balance is loaded once more.
  await new Promise<void>((resolve) => onLastChangeVisible(resolve));
  const loaded = countRequests(BALANCE);
  await waitFor(() => expect(countRequests(BALANCE)).toBeGreaterThan(loaded));
  // Still three after the extra reload: loading after a change must not start another round of
  // closing.
  expect(countRequests(CLOSE)).toBe(3);
});

test.each([
  ['stops offering coupons after a payment if the shop no longer takes them', { body: NO_COUPONS }, false],
  ['keeps the cashier open after a payment if the shop can’t be loaded again', { status: 502 }, true],
])('%s', async (_, reply, takesCoupons) => {
  const cashier = await openCashier();
  // Added after the cashier has opened, so the first load gets the normal shop and only the reload
  // gets this reply.
  sandbox.server.fakeReplies.add({ path: SHOP, ...reply });
  const loaded = countRequests(SHOP);
  // Serves only as a change that makes the cashier reload; the amount doesn't matter here.
  await apiService.payOfflineWithCoupon(share, 0);
  await waitFor(() => expect(countRequests(SHOP)).toBeGreaterThan(loaded), { timeout: 5000 });
  // The app loads the balance together with the shop.
  await act(() => refreshConsumerAccount());
  expect(cashier.current.shop?.takesCoupons).toBe(takesCoupons);
});
