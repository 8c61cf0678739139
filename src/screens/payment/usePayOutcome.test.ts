/*
 * Runs the payment-result hook against a sandbox server and checks which outcome it settles on
 * when replies are slow, missing or out of order, when several orders share a shop and an amount,
 * and when the user cancels, pays late or leaves the app. Tests create orders with `orderOf`,
 * render the hook with `openPage`, then drive it through the mocked WeChat listeners, the recorded
 * AppState handlers or the state of the sandbox orders. Fake replies are registered before the
 * page opens, because the hook starts polling as soon as it mounts.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';
import { AppState, type AppStateStatus } from 'react-native';

import { CounterOrders, type CounterOrder } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { apiService } from '../../api/ApiService';
import type { WeChatResponse } from '../../platform/otherApps/wechat';
import { counterPayments } from '../../services/payment/counterPayments';
import {
  createUnsentPayment,
  unconfirmedPayments,
  type UnconfirmedPayment,
} from '../../services/payment/unconfirmedPayments';
import { useAuth } from '../../services/session/AuthContext';
import { login } from '../../services/session/session';
import { usePayOutcome } from './usePayOutcome';

/**
 * Jest moves `jest.mock` calls above the other code and lets their factories use outer variables
 * only if the name starts with `mock`. The set is read only when the hook subscribes, so it exists
 * by then.
 */
const mockListeners = new Set<(response: WeChatResponse) => void>();
jest.mock('../../platform/otherApps/wechat', () => ({
  getWechatBridge: () => ({
    launchMiniProgram: () => {},
    addListener: (_event: string, listener: (response: WeChatResponse) => void) => {
      mockListeners.add(listener);
      return { remove: () => mockListeners.delete(listener) };
    },
  }),
}));
// A poll that outlives its screen would otherwise wait for the foreground after the test has ended.
jest.mock('../../platform/device/waitForForeground', () => ({ waitForForeground: async () => {} }));
jest.mock('../../services/navigation/useConfirmBeforeLeaving');
jest.mock('../../services/session/AuthContext');

const sandbox = sandboxForEachTest();
const shop = testShops.takesCoupons;
const lin = () => sandbox.server.users.findByPhone('13800000001')!;

beforeEach(async () => {
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true } as ReturnType<typeof useAuth>);
  // After unmount, the hook keeps polling in the background, which would outlive the test.
  jest.spyOn(counterPayments, 'waitForResult').mockResolvedValue();
  // The mocked `useAuth` isn't enough: the polling loop also stops when `sessionState()` reports
  // no login, so a real session is needed.
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
});

/**
 * These orders have the same customer, shop and amount as the payment in `openPage`, so a lookup
 * without an order number can mistake one for another.
 */
const orderOf = (method: 'coupon' | 'wechat' | 'alipay') =>
  sandbox.server.getState(CounterOrders).create({ customer: lin(), shop, amount: 25, coupons: 0, method }, method);

/** Renders the hook of the result page, which polls for the payment's outcome. */
async function openPage(kind: 'coupon' | 'wechat' | 'aggregate', known: Partial<UnconfirmedPayment['info']> = {}) {
  const payment = createUnsentPayment(
    { kind, share: getPayLinkToken(shop), amount: 25 },
    { shop: '慢时光咖啡', ordersBefore: [] },
  );
  // `known` overrides the stored details, for example with an order number or the stage 'given
  // up'.
  const attempt = { ...payment, info: { ...payment.info, ...known } };
  // Save before rendering: the hook reads the stored payment in its first lookup, and updates it
  // when WeChat reports a number.
  await unconfirmedPayments.save(attempt);
  const payMode = kind === 'coupon' ? 'coupon_only' : 'channel';
  return renderHook(() => usePayOutcome({ attempt, payMode, orderNo: known.orderNo })).result;
}

/**
 * Simulates a return by WeChat's own button, which reports the order number. A return by the phone's app switcher
 * doesn't.
 */
async function returnWithOrderNumber({ orderNo }: CounterOrder) {
  // The hook ignores a return with another scene or a blank order number.
  const extMsg = JSON.stringify({ scene: 'offline_cashier_pay', order_no: orderNo });
  await act(async () => mockListeners.forEach((hear) => hear({ type: 'miniProgram', errCode: 0, extMsg })));
}

test('shows a coupon payment as successful although WeChat reports the number of another order', async () => {
  const page = await openPage('coupon');
  // This order is never paid. The hook must ignore its number because the payment's kind isn't
  // 'wechat'.
  await returnWithOrderNumber(orderOf('wechat'));
  sandbox.server.getState(CounterOrders).pay(orderOf('coupon'));
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 10_000 });
});

test('shows a successful payment although the list of orders loads slowly', async () => {
  // 5500 ms is longer than the 5000 ms that the hook waits before its next attempt, so the reply
  // arrives when that attempt is already due. It must still count.
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', delayMs: 5500 });
  sandbox.server.getState(CounterOrders).pay(orderOf('wechat'));
  const page = await openPage('wechat');
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 10_000 });
});

test.each([
  ['WeChat', '/user/offline-orders'],
  ['Alipay', '/api/pay/offline/status'],
])('shows a successful payment although one request gets no response: %s', async (app, path) => {
  // Only the first request hangs. The hook stops waiting for it after five seconds and asks again,
  // which is why the test allows ten.
  sandbox.server.fakeReplies.add({ path, silent: true, times: 1 });
  const order = orderOf(app === 'WeChat' ? 'wechat' : 'alipay');
  sandbox.server.getState(CounterOrders).pay(order);
  // Without an order number, the lookup searches the list of orders. With one, it asks for the
  // status of that order, so each case reaches the path that hangs.
  const page = await (app === 'WeChat' ? openPage('wechat') : openPage('aggregate', { orderNo: order.orderNo }));
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 10_000 });
});

test('shows a payment as successful if the user first cancelled it and then paid it in WeChat', async () => {
  const page = await openPage('wechat', { stage: 'given up' });
  // No order exists yet, so a payment that was given up counts as closed.
  await waitFor(() => expect(page.current.outcome).toBe('closed'), { timeout: 10_000 });
  const order = orderOf('wechat');
  await returnWithOrderNumber(order);
  // Pay only after the hook has asked about the reported order. This shows that it follows the
  // order again while it is still unpaid.
  await sandbox.server.waitForRequest('/api/pay/offline/status');
  sandbox.server.getState(CounterOrders).pay(order);
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 10_000 });
});

test('shows a cancelled payment as closed although the user has paid the same amount on another phone', async () => {
  const list = jest.spyOn(apiService, 'getMyOfflineOrders');
  const [path, status] = ['/user/offline-orders', '/api/pay/offline/status'];
  // Promise executors run at once, so `answers[0]` releases the list and `answers[1]` the status.
  const answers: (() => void)[] = [];
  for (const each of [path, status])
    sandbox.server.fakeReplies.add({ path: each, times: 1, after: new Promise((resolve) => answers.push(resolve)) });
  // The same user pays this order on another phone.
  sandbox.server.getState(CounterOrders).pay(orderOf('wechat'));
  const page = await openPage('wechat');
  await sandbox.server.waitForRequest(path);
  // Only the order number distinguishes this order from the paid one: customer, shop, amount and
  // method are the same.
  const order = sandbox.server
    .getState(CounterOrders)
    .create({ customer: lin(), shop, amount: 25, coupons: 0, method: 'wechat' }, 'own');
  sandbox.server.getState(CounterOrders).close(order);
  await returnWithOrderNumber(order);
  await sandbox.server.waitForRequest(status);
  // Let the outdated list lookup finish first, with the other phone's paid order. If the status
  // arrived before it, the test couldn't show that the hook ignores this result.
  await act(async () => {
    answers[0]!();
    await list.mock.results[0]!.value;
  });
  answers[1]!();
  await waitFor(() => expect(page.current.outcome).toBe('closed'), { timeout: 5000 });
});

test('shows the first payment as successful if the user cancels a second one before its result arrives', async () => {
  const path = '/api/pay/offline/status';
  // The executor below replaces this function at once, so calling `answer` later releases the held
  // reply.
  let answer = () => {};
  sandbox.server.fakeReplies.add({ path, times: 1, after: new Promise((resolve) => (answer = resolve)) });
  const page = await openPage('wechat');
  const [paid, cancelled] = [orderOf('wechat'), orderOf('alipay')];
  sandbox.server.getState(CounterOrders).pay(paid);
  sandbox.server.getState(CounterOrders).close(cancelled);
  await returnWithOrderNumber(paid);
  await sandbox.server.waitForRequest(path);
  // The number of the cancelled order now replaces the paid one in the stored payment, while the
  // reply about the paid order is still held.
  await returnWithOrderNumber(cancelled);
  // An older lookup that finds a payment passes it to the newest lookup through their shared entry
  // in `latestLookups`.
  answer();
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 5000 });
});

test.each([
  ['result not read yet', false],
  ['result already read', true],
])('still shows the first payment as successful after the user has cancelled a second one: %s', async (_, isRead) => {
  const page = await openPage('wechat');
  const [paid, cancelled] = [orderOf('wechat'), orderOf('alipay')];
  sandbox.server.getState(CounterOrders).pay(paid);
  sandbox.server.getState(CounterOrders).close(cancelled);
  await returnWithOrderNumber(paid);
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 5000 });
  // The hook marks the outcome as read after it was visible for two seconds, and the stored
  // payment then disappears. Without this step, the payment is still stored with its order number.
  // The hook must keep the success in both cases.
  if (isRead) await waitFor(async () => expect(await unconfirmedPayments.list()).toEqual([]), { timeout: 5000 });
  // Collects the outcome after each step, so a change to 'closed' or a hidden outcome
  // (`undefined`) would add a second entry.
  const outcomes = new Set<string | undefined>();
  await returnWithOrderNumber(cancelled);
  outcomes.add(page.current.outcome);
  await act(async () => page.current.checkAgain());
  outcomes.add(page.current.outcome);
  expect([...outcomes]).toEqual(['success']);
});

async function leaveAndReopenApp() {
  // Calls every handler registered since the last `mockClear`, including removed ones. Tests
  // therefore clear the mock first, or handlers from earlier tests would run too.
  const hearAll = (state: AppStateStatus) =>
    jest.mocked(AppState.addEventListener).mock.calls.forEach(([, hear]) => hear(state));
  await act(async () => hearAll('background'));
  await act(async () => hearAll('active'));
}

test('shows a successful payment when the user returns to the app, even if an older request hangs', async () => {
  jest.mocked(AppState.addEventListener).mockClear();
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', silent: true, times: 1 });
  const page = await openPage('wechat');
  await sandbox.server.waitForRequest('/user/offline-orders');
  sandbox.server.getState(CounterOrders).pay(orderOf('wechat'));
  await leaveAndReopenApp();
  // The hanging request holds up its own polling loop for five seconds, so this success has to
  // come from the lookup that started on the return.
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 5000 });
});

test('shows a successful payment when the user returns to the app, even if the new request hangs', async () => {
  jest.mocked(AppState.addEventListener).mockClear();
  sandbox.server.getState(CounterOrders).pay(orderOf('wechat'));
  let answer = () => {};
  const path = '/user/offline-orders';
  // The first list request waits for `answer` and later ones get no reply, so only the older
  // lookup can find the payment.
  sandbox.server.fakeReplies.add({ path, times: 1, after: new Promise((resolve) => (answer = resolve)) });
  sandbox.server.fakeReplies.add({ path, silent: true });
  const page = await openPage('wechat');
  await sandbox.server.waitForRequest(path);
  await leaveAndReopenApp();
  answer();
  await waitFor(() => expect(page.current.outcome).toBe('success'), { timeout: 5000 });
});
