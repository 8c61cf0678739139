/*
 * Runs the payment of mall purchases from start to order against a sandbox server, whose mall and
 * payment provider the tests change directly. A test usually stores an open payment, lets it be
 * paid, closed or disturbed by fake replies, and then asks `mallPayments` for its status. What
 * counts is the returned status, the orders that the mall has received, the alerts shown and the
 * payments still stored. The mall, the provider and the initial number of orders are read again
 * before each test, after the login of the merchant.
 */
import { PaymentProvider } from '../../../sandbox/mall/PaymentProvider';
import { TerminalMall } from '../../../sandbox/mall/TerminalMall';
import { findShopByOwner } from '../../../sandbox/shops/shopList';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { emptyPage } from '../../api/mall/mallCall';
import * as merchantMall from '../../api/mall/merchantMall';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { createUnconfirmedRequest } from '../exactlyOnce/unconfirmed';
import { login } from '../session/session';
import { readCartRow } from './terminalGoods';
import { loadMallOrders } from './terminalOrder';
import { findOrCreateWechatPayment, handleMallWechatReturn, mallPayments, retryOrderCreation } from './terminalPayment';
import { buildMallOrderIfValid, type TerminalPurchase } from './terminalPurchase';
import { unconfirmedMallPayments, type MallPayment } from './unconfirmedMallPayments';

// For other titles the mock returns false and presses nothing, so those dialogs stay unanswered. A
// test that needs an answer adds `mockImplementationOnce`.
jest.mock('../../platform/alerts/alert', () => ({
  // Presses the last button of the success alert at once, as a user would.
  presentAlert: jest.fn((title, _message, buttons) => title === '支付成功' && buttons.at(-1).onPress()),
}));

const sandbox = sandboxForEachTest();
const MERCHANT = String(findShopByOwner('person-chen')!.id);
/**
 * The POST path for a new order. With an "s" at the end it becomes the path of the order list,
 * which some tests disturb separately.
 */
const ORDER = '/product/merchant-mall/order';
const QUERY = '/api/pay/lianlian/ipay-orderquery';

let mall: TerminalMall;
let provider: PaymentProvider;
/**
 * The sandbox already has orders at the start, so `getOrderedItems` needs this count to tell the
 * new ones apart.
 */
let ordersBefore: number;
beforeEach(async () => {
  const chen = sandbox.server.users.findByPhone('13800000002')!;
  await login(sandbox.server.users.createToken(chen), { phone: '13800000002' });
  mall = sandbox.server.getState(TerminalMall);
  provider = sandbox.server.getState(PaymentProvider);
  ordersBefore = mall.orders.length;
  // Only forgets the recorded calls. The implementation that presses the button of the success
  // alert stays.
  jest.mocked(presentAlert).mockClear();
});

const getAlertTitles = () => jest.mocked(presentAlert).mock.calls.map(([title]) => title);
/** Returns the alerts that would appear again after the success alert: those that belong to another action. */
const findAlertsOfOtherActions = () => {
  const { calls } = jest.mocked(presentAlert).mock;
  // The fourth argument of `presentAlert` holds the options. Alerts with the same `originId` as
  // the success alert belong to the same action.
  const paid = calls.find(([title]) => title === '支付成功')?.[3]?.originId;
  return calls.filter(([, , , options]) => options?.originId !== paid);
};
/**
 * New orders stand at the front of the list: with 5 orders before and 6 now, `slice(0, 1)` returns
 * the new one. This doesn't work in tests that empty `mall.orders`, which therefore check the
 * status or the alerts instead.
 */
const getOrderedItems = () =>
  mall.orders
    .slice(0, mall.orders.length - ordersBefore)
    .map(({ lines }) => lines.map(({ product, quantity }) => [product.id, quantity]));

/**
 * With `true` as second argument, the tests also expect alerts about failures. Without it, a check
 * reports nothing but success.
 */
const loadStatus = async (...look: Parameters<typeof mallPayments.checkAndReport>) =>
  (await mallPayments.checkAndReport(...look)).status;

/**
 * Returns a copy that is 30 days older, which has no effect until it is saved. `sentAt` stays the
 * same.
 */
const makeMonthOld = (payment: MallPayment) => ({ ...payment, begunAt: payment.begunAt - 30 * 86_400_000 });

/** Puts two payment code stands into the cart and returns the purchase. */
function purchase(): TerminalPurchase {
  // The row is also in the cart on the server, so a test can change it there after the payment has
  // begun. Two pieces at 39 give the total of 78 used below.
  mall.addToCart(MERCHANT, { goodsId: 8001, quantity: 2 });
  const [row] = mall.cartOf(MERCHANT);
  return {
    merchantId: MERCHANT,
    cartItems: [readCartRow({ id: row!.id, goods_id: 8001, name: row!.product.name, price: 39, quantity: 2 })],
    receiver: { name: '陈建国', phone: '13800000002', address: '花果街36号' },
    receiverSource: 'shop',
  };
}

/** Creates a payment as it is stored when Alipay opens. */
async function beginPayment(orderNumber = 'ORD1') {
  // The complete order is stored with the payment, under the same number that the provider knows.
  // A later check can thus place it without reading the cart.
  const bought = purchase();
  const created = provider.createPayment({ txn_seqno: orderNumber, order_amount: 78 });
  const payment = createUnconfirmedRequest({
    way: 'alipay' as const,
    orderNumber,
    purchase: bought,
    total: 78,
    payer: 'person-chen',
    order: buildMallOrderIfValid(bought, orderNumber)!,
    link: 'https://qr.example',
    created,
  });
  await unconfirmedMallPayments.save(payment);
  // `atProvider` is the provider's own record. Tests pass it to `pay` or `close` to change what
  // the next status query returns.
  return { payment, atProvider: provider.findOrder(orderNumber)! };
}

test('creates only one mall order if several checks find the payment at once', async () => {
  const { payment, atProvider } = await beginPayment();
  // Nothing is paid yet, so this check must leave the payment stored for the later ones.
  expect(await loadStatus(payment)).toBe('open');
  provider.pay(atProvider);
  // All three checks start before any of them has finished, so each may see the paid payment
  // without an order. One order, one alert and an empty list prove that they don't act separately.
  await Promise.all([mallPayments.checkAndReportAll(), loadStatus(payment, true), mallPayments.checkAndReportAll()]);
  expect(getOrderedItems()).toEqual([[[8001, 2]]]);
  expect(getAlertTitles()).toEqual(['支付成功']);
  expect(await unconfirmedMallPayments.list()).toEqual([]);
});

test('reports success for a mall order whose response was lost', async () => {
  const { payment, atProvider } = await beginPayment();
  provider.pay(atProvider);
  // Only the reply to the first order request is lost. The app can't know whether the order
  // exists, and sending it blindly again could create a second one.
  sandbox.server.fakeReplies.add({ method: 'POST', path: ORDER, lost: true, times: 1 });
  expect(await loadStatus(payment, true)).toBe('paid');
  expect(getOrderedItems()).toHaveLength(1);
  expect(getAlertTitles()).toEqual(['支付成功']);
});

test('waits after a server error before it sends a paid order again', async () => {
  const { fakeReplies, requests } = sandbox.server;
  // A function, because the requests have to be counted at the time of the check.
  const sent = () => requests.filter(({ method, path }) => method === 'POST' && path === ORDER);
  const { payment, atProvider } = await beginPayment();
  provider.pay(atProvider);
  fakeReplies.add({
    method: 'POST',
    path: ORDER,
    status: 500,
    body: { success: false, message: '仓库系统维护中' },
    times: 1,
  });
  // The order list fails too, so the app can't find out whether the failed request has created an
  // order. This reply has no `times` and lasts until `clear`.
  fakeReplies.add({ path: `${ORDER}s`, status: 502 });
  // The name of the round is part of the comparison, so that a failure shows which of the two
  // checks was wrong.
  for (const look of ['first', 'second']) expect([look, await loadStatus(payment, true)]).toEqual([look, 'owed']);
  fakeReplies.clear();
  // The server works again, but the order was sent only a moment ago and might still appear. The
  // status stays "owed", and no second request goes out.
  expect(await loadStatus(payment, true)).toBe('owed');
  expect(sent()).toHaveLength(1);
  expect(getAlertTitles()).toEqual(['暂未收到下单结果', '暂未收到下单结果', '暂未收到下单结果']);
  // The alert has to contain the reason given by the server and, on the next line, that the money
  // has been paid.
  expect(jest.mocked(presentAlert).mock.calls[0]![1]).toMatch('仓库系统维护中\n已付款');

  // Moves the time of sending back by three minutes, which ends the wait. The stored payment has
  // to be changed, since `payment` was created before the order was sent.
  const [open] = await unconfirmedMallPayments.list();
  const longAgo = { ...open!.info, orderSentAt: Date.now() - 180_000 } as MallPayment['info'];
  await unconfirmedMallPayments.save({ ...open!, info: longAgo });
  expect(await loadStatus(payment)).toBe('paid');
  // The request answered with 500 created no order, so the repeated one must be the only one.
  expect(getOrderedItems()).toHaveLength(1);
  expect(getAlertTitles().at(-1)).toBe('支付成功');
  expect(findAlertsOfOtherActions()).toEqual([]);
});

test('places a paid order later if the mall refuses it at first', async () => {
  const { payment, atProvider } = await beginPayment();
  provider.pay(atProvider);
  sandbox.server.fakeReplies.add({
    method: 'POST',
    path: ORDER,
    body: { success: false, message: '维护中' },
    times: 1,
  });
  expect(await loadStatus(payment, true)).toBe('owed');
  expect(getAlertTitles()).toEqual(['下单失败']);
  // The request to close the payment may still be running when the check returns. Waiting for it
  // ensures that the next check meets a payment which the provider calls closed.
  await sandbox.server.waitForRequest('/api/pay/lianlian/ipay-close');
  // The cart has changed since the payment. The order must contain what was paid.
  mall.cartOf(MERCHANT)[0]!.quantity = 9;
  // `payment` is older than the stored one and doesn't know that the money has arrived.
  expect(await loadStatus(payment)).toBe('paid');
  // "CLOSED" must not turn a payment that was already found paid into an unpaid one.
  expect(atProvider.txn_status).toBe('CLOSED');
  expect(getOrderedItems()).toEqual([[[8001, 2]]]);
  expect(getAlertTitles()).toEqual(['下单失败', '支付成功']);
  expect(findAlertsOfOtherActions()).toEqual([]);
});

test('blocks a second payment when the first one succeeds after all', async () => {
  const { atProvider } = await beginPayment();
  // Presses the last button of the warning about the open payment, after which the merchant may go
  // on to a new one.
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  expect(await mallPayments.checkEarlierPayments(createDialogOrigin(), await unconfirmedMallPayments.list())).toBe(
    true,
  );
  // Now the money has arrived, but the mall refuses the order each time. The merchant has paid for
  // goods that aren't ordered yet, so the result must be false.
  provider.pay(atProvider);
  sandbox.server.fakeReplies.add({ method: 'POST', path: ORDER, body: { success: false, message: '维护中' } });
  expect(await mallPayments.checkEarlierPayments(createDialogOrigin(), await unconfirmedMallPayments.list())).toBe(
    false,
  );
  expect(getAlertTitles()).toEqual(['上一笔支付尚未完成', '下单失败']);
});

test('creates no second mall order if the server has already created one', async () => {
  const { payment, atProvider } = await beginPayment();
  // The order is placed directly in the mall, as if an earlier request had succeeded unnoticed. It
  // outweighs the closed payment at the provider.
  mall.placeOrder(MERCHANT, payment.info.order);
  provider.close(atProvider);
  expect(await loadStatus(payment)).toBe('paid');
  expect(getOrderedItems()).toHaveLength(1);
});

// The last two columns are the expected status and the number of payments still stored. A failed
// query proves nothing, so that payment has to stay.
test.each([
  ['forgets a mall payment that was closed unpaid', undefined, 'closed', 0],
  ["keeps checking a mall payment whose status can't be loaded", { path: QUERY, status: 502 }, 'unknown', 1],
])('%s', async (_what, fault, standing, kept) => {
  const { payment, atProvider } = await beginPayment();
  provider.close(atProvider);
  if (fault) sandbox.server.fakeReplies.add(fault);
  expect(await loadStatus(payment)).toBe(standing);
  expect(await unconfirmedMallPayments.list()).toHaveLength(kept);
  expect(getOrderedItems()).toEqual([]);
  expect(getAlertTitles()).toEqual([]);
});

// In the first row, the message says that the transaction succeeded although the status is FAIL.
// Showing it would mislead, so a general text is expected. In the second row, the provider's
// message names the reason and is shown.
test.each([
  ['交易成功', '订单已关闭或取消，请重新下单。'],
  ['余额不足', '余额不足'],
])('shows why a mall payment failed when the provider says %s: %s', async (ret_msg, text) => {
  const { payment } = await beginPayment();
  // The callback does nothing, so no other app opens and the test continues directly with the
  // check.
  await mallPayments.payInOtherApp(payment, async () => {}, createDialogOrigin());
  const data = { ret_code: '0000', ret_msg, txn_status: 'FAIL' };
  sandbox.server.fakeReplies.add({ path: QUERY, body: { success: true, data } });
  expect(await loadStatus(payment, true)).toBe('closed');
  expect(jest.mocked(presentAlert).mock.calls.map(([title, words]) => [title, words])).toEqual([['支付未完成', text]]);
});

test("doesn't warn of a delayed payment if WeChat hasn't reported that the user has paid", async () => {
  const { payment } = await beginPayment();
  const inWechat = await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD2', total: 78, ordersBefore: [] });
  // Both payments are created before the clock is replaced. From here on, time passes only through
  // `advanceTimersByTimeAsync`.
  jest.useFakeTimers();
  const waiting = { success: true, data: { ret_code: '0000', txn_status: 'WAIT' } };
  // The mall lists no orders and the provider keeps answering WAIT, so neither payment can be
  // settled during the test.
  const answers = [
    jest.spyOn(merchantMall, 'getMerchantMallOrders').mockResolvedValue({ success: true, data: emptyPage() }),
    jest.spyOn(apiService, 'queryLianlianIpayOrder').mockResolvedValue(waiting),
  ];
  // WeChat has to come first: the check at the start of the second round then proves that its two
  // minutes passed without an alert. The timeout expected after the loop belongs to Alipay.
  for (const open of [inWechat, payment]) {
    expect(getAlertTitles()).toEqual([]);
    await mallPayments.payInOtherApp(open, async () => {}, createDialogOrigin());
    await jest.advanceTimersByTimeAsync(120_000);
  }
  expect(getAlertTitles()).toEqual(['支付确认超时']);
  await mallPayments.payInOtherApp(inWechat, async () => {}, createDialogOrigin());
  // The same payment again, but now WeChat reports it as paid. A missing order is then worth a
  // warning, so a second timeout alert is expected.
  await handleMallWechatReturn({ scene: 'merchant_mall_terminal_checkout', paid: true, order_no: 'WX2' });
  await jest.advanceTimersByTimeAsync(120_000);
  jest.useRealTimers();
  for (const answer of answers) answer.mockRestore();
  expect(getAlertTitles()).toEqual(['支付确认超时', '支付确认超时']);
});

test('orders what the merchant has paid for although the cart has changed', async () => {
  const { payment, atProvider } = await beginPayment();
  provider.pay(atProvider);
  mall.cartOf(MERCHANT)[0]!.quantity = 5;
  // The cart can't even be loaded. The order still has to contain 2 pieces, not 5, because it
  // comes from the stored payment.
  sandbox.server.fakeReplies.add({ path: '/product/merchant-mall/cart', status: 502 });
  expect(await loadStatus(payment)).toBe('paid');
  expect(getOrderedItems()).toEqual([[[8001, 2]]]);
});

test('a month after the mall refused a paid order, places it only if the merchant asks for it', async () => {
  const { payment, atProvider } = await beginPayment();
  provider.pay(atProvider);
  sandbox.server.fakeReplies.add({
    method: 'POST',
    path: ORDER,
    body: { success: false, message: '维护中' },
    times: 1,
  });
  await loadStatus(payment);
  // Reads the payment back from the store, because only this version contains what the refused
  // attempt has recorded.
  const [open] = await unconfirmedMallPayments.list();
  await unconfirmedMallPayments.save(makeMonthOld(open!));
  // The payment still counts as owed, but at this age a check alone must not place the order.
  expect(await loadStatus(payment)).toBe('owed');
  expect(getOrderedItems()).toEqual([]);
  // After a refund, the user may buy the same again, but has to confirm it.
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => buttons?.at(-1)?.onPress?.());
  expect(await mallPayments.checkEarlierPayments(createDialogOrigin(), await unconfirmedMallPayments.list())).toBe(
    true,
  );
  expect(getAlertTitles()).toEqual(['上一笔付款尚未提交订单']);
  jest.mocked(presentAlert).mockClear();

  // The provider reports a refund for the next two queries. Even an explicit retry must not order
  // goods whose money was returned.
  sandbox.server.fakeReplies.add({
    path: QUERY,
    body: { success: true, data: { ret_code: '0000', txn_status: 'REFUNDED' } },
    times: 2,
  });
  await retryOrderCreation(payment);
  expect(getOrderedItems()).toEqual([]);
  expect(getAlertTitles()).toEqual(['提示']);

  // Stores the old payment once more for the second retry, which finds it paid and places the
  // order.
  await unconfirmedMallPayments.save(makeMonthOld(open!));
  await retryOrderCreation(payment);
  expect(getOrderedItems()).toEqual([[[8001, 2]]]);
});

// The status is 200 unless a row names another one, so the first three failures are recognisable
// only by the body.
test.each([
  ['an error code', { success: true, data: { ret_code: '8901', ret_msg: '没有记录' } }],
  ['a refusal', { success: false, message: '查询失败' }],
  ['no data', { success: true, data: null }],
  ['a server error', { success: false, message: '订单不存在' }, 500],
])(
  'places a paid mall order although the first check of its payment returned %s',
  async (_what, body, status = 200) => {
    const { payment, atProvider } = await beginPayment();
    await unconfirmedMallPayments.save(makeMonthOld(payment));
    sandbox.server.fakeReplies.add({ path: QUERY, body, status });
    // Neither the failed query nor the age of a month may count as proof that nobody has paid. If
    // the payment were dropped here, the money arriving below would lead to no order.
    expect(await loadStatus(payment)).toBe('open');
    sandbox.server.fakeReplies.clear();
    provider.pay(atProvider);
    expect(await loadStatus(payment)).toBe('paid');
    expect(getOrderedItems()).toHaveLength(1);
  },
);

test.each(['pending', 'cancelled'])(
  'treats a closed payment as unpaid although the mall lists its order as %s',
  async (status) => {
    const { payment, atProvider } = await beginPayment();
    // The mall has an order with the number of the payment, but neither status proves that money
    // has arrived. The provider's answer therefore decides.
    const order = mall.placeOrder(MERCHANT, payment.info.order);
    Object.assign(order, { status });
    provider.close(atProvider);
    expect(await loadStatus(payment)).toBe('closed');
  },
);

test('finds the mall order of a WeChat payment by its products and total', async () => {
  const bought = purchase();
  // The ids are compared as text, the form in which `readTerminalOrder` returns them.
  const before = mall.orders.map(({ id }) => String(id));
  const payment = await findOrCreateWechatPayment(bought, { orderNumber: 'ORD2', total: 78, ordersBefore: before });
  await unconfirmedMallPayments.save(payment);
  expect(await loadStatus(payment)).toBe('open');
  // The mall gives the order its own number, WX1 instead of ORD2. Only the products and the total
  // of 2 × 39 = 78 connect it with the payment.
  const made = mall.placeOrder(MERCHANT, {
    ...payment.info.purchase.receiver,
    ...RECEIVER,
    ...ITEMS,
    order_no: 'WX1',
  });
  // `placeOrder` returns a text instead of an order if it refuses. Throwing it shows the reason
  // and leaves `made` as an order for the compiler.
  if (typeof made === 'string') throw new Error(made);
  made.status = 'pending';
  // A second attempt must still find an order from the first one.
  const again = await findOrCreateWechatPayment(bought, {
    orderNumber: 'ORD3',
    total: 78,
    ordersBefore: [String(made.id)],
  });
  // The order exists but is pending, so the payment can still succeed.
  expect(await loadStatus(again)).toBe('open');
  // An order that stays unpaid for days must not block other purchases.
  await unconfirmedMallPayments.save(makeMonthOld(again));
  expect(await loadStatus(again)).toBe('closed');
  // A payment found closed is removed from the store, so it has to be saved again before each
  // further step.
  await unconfirmedMallPayments.save(again);
  made.status = 'cancelled';
  expect(await loadStatus(again)).toBe('closed');

  await unconfirmedMallPayments.save(again);
  made.status = 'shipped';
  // Any status other than pending or cancelled proves the payment. The order is found although the
  // second attempt listed it in `ordersBefore`.
  expect(await loadStatus(again)).toBe('paid');
  expect(getAlertTitles()).toEqual(['支付成功']);
});

test('takes no earlier order for the order of a WeChat payment if a page was missing before the payment', async () => {
  const bought = purchase();
  const earlier = mall.placeOrder(MERCHANT, { ...RECEIVER, ...ITEMS, order_no: 'WX1' });
  if (typeof earlier === 'string') throw new Error(earlier);
  // The earlier order stands on the second page: this server never sends more than 20 rows.
  mall.orders.splice(30, 0, mall.orders.shift()!);
  // Keeps the real function before it is replaced. The mock calls it with a page size of 20, and
  // would call itself otherwise.
  const load = merchantMall.getMerchantMallOrders;
  const loadOrders = jest
    .spyOn(merchantMall, 'getMerchantMallOrders')
    .mockImplementation((query) => load({ ...query, pageSize: 20 }));
  // The connection is lost after the first page.
  const { fakeReplies } = sandbox.server;
  // The order of these two replies matters: the first lets one request through after 1 ms, the
  // second loses all that follow.
  fakeReplies.add({ path: '/product/merchant-mall/orders', delayMs: 1, times: 1 });
  fakeReplies.add({ path: '/product/merchant-mall/orders', lost: true });
  const before = await loadMallOrders(MERCHANT);
  fakeReplies.clear();
  loadOrders.mockRestore();
  // Without the list, the checkout doesn't open WeChat.
  if (before.success) {
    // Reached only if the incomplete list was reported as a success. The earlier order would then
    // be missing from it, and must still not be taken for the new payment. The local name hides
    // the counter of the same name.
    const ordersBefore = before.data!.map(({ id }) => id);
    const payment = await findOrCreateWechatPayment(bought, { orderNumber: 'ORD2', total: 78, ordersBefore });
    await unconfirmedMallPayments.save(payment);
    expect(await loadStatus(payment)).toBe('open');
  }
  expect(getAlertTitles()).toEqual([]);
});

test('ignores an Alipay order when it looks for the order of a WeChat payment', async () => {
  const payment = await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD2', total: 78, ordersBefore: [] });
  await unconfirmedMallPayments.save(payment);
  mall.orders.length = 0;
  // Products and total match the payment. `payment_method` stands after `ITEMS` and so replaces
  // "wechat", which leaves the payment method as the only difference.
  mall.placeOrder(MERCHANT, { ...RECEIVER, ...ITEMS, order_no: 'ORD3', payment_method: 'alipay' });
  expect(await loadStatus(payment)).toBe('open');
  expect(getAlertTitles()).toEqual([]);
});

test.each([
  [true, 1],
  [false, 0],
])(
  'after the return from WeChat, keeps checking a payment only if WeChat reports it as paid: %s',
  async (paid, kept) => {
    await unconfirmedMallPayments.save(
      await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD4', total: 78, ordersBefore: [] }),
    );
    // No order number is reported, so `paid` alone decides whether the payment stays stored.
    await handleMallWechatReturn({ scene: 'merchant_mall_terminal_checkout', paid });
    expect(await unconfirmedMallPayments.list()).toHaveLength(kept);
    expect(getAlertTitles()).toEqual([]);
  },
);

test("doesn't count a payment as failed if the mall can't list the merchant's orders", async () => {
  const { payment, atProvider } = await beginPayment();
  provider.close(atProvider);
  // Without `ordersBefore`, the payment doesn't know which orders are older than itself.
  const inWechat = await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD6', total: 78 });
  await unconfirmedMallPayments.save(inWechat);
  // The first message says that there are no orders, but it comes with a refusal. It must not
  // count as an empty list, or the payments would be given up.
  for (const message of ['暂无订单', '系统繁忙，请稍后再试']) {
    sandbox.server.fakeReplies.add({ path: `${ORDER}s`, body: { success: false, message } });
    expect(await loadStatus(payment)).toBe('open');
    expect(await loadStatus(inWechat)).toBe('open');
    sandbox.server.fakeReplies.clear();
  }
  // It is unknown which orders existed before the payment. A paid order may therefore be this one, even much later.
  mall.orders.length = 0;
  // Three minutes older by `sentAt`, not by `begunAt` as in `makeMonthOld`.
  const late = { ...inWechat, sentAt: inWechat.sentAt - 180_000 };
  await unconfirmedMallPayments.save(late);
  // This time the list loads and is empty, so the status changes from "open" to "none".
  expect(await loadStatus(late)).toBe('none');
  mall.placeOrder(MERCHANT, { ...RECEIVER, ...ITEMS, order_no: 'WX6' });
  // The order matches, but could be an older one. The status is therefore "open" and not "paid".
  expect(await loadStatus(late)).toBe('open');
});

test('accepts the order that WeChat reports although its total differs', async () => {
  await unconfirmedMallPayments.save(
    await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD5', total: 60, ordersBefore: [] }),
  );
  mall.orders.length = 0;
  const made = mall.placeOrder(MERCHANT, { ...RECEIVER, ...ITEMS, order_no: 'WX5' });
  if (typeof made === 'string') throw new Error(made);
  // The order costs 78 and the payment 60, so a search by total would fail. The reported number is
  // enough, and `paid` may also arrive as the text "1".
  await handleMallWechatReturn({ scene: 'merchant_mall_terminal_checkout', paid: '1', order_no: made.orderNo });
  expect(getAlertTitles()).toEqual(['支付成功']);
});

test('finds the mall order by the payment number that WeChat reports', async () => {
  await unconfirmedMallPayments.save(
    await findOrCreateWechatPayment(purchase(), { orderNumber: 'ORD5', total: 60, ordersBefore: [] }),
  );
  // The reported number WX5 stands only in `lianlian_txn_seqno`, while the mall's own number is
  // M2026. The total of 78 differs from 60 here too, so only the payment number can match.
  const made = { id: 5, order_no: 'M2026', lianlian_txn_seqno: 'WX5', status: 'paid', total_amount: '78.00' };
  sandbox.server.fakeReplies.add({ path: `${ORDER}s`, body: { success: true, data: { list: [made], total: 1 } } });
  await handleMallWechatReturn({ scene: 'merchant_mall_terminal_checkout', paid: true, order_no: 'WX5' });
  expect(getAlertTitles()).toEqual(['支付成功']);
});

/**
 * Tests above can use these constants because their bodies run only after the whole file has been
 * loaded.
 */
const RECEIVER = { receiver_name: '陈建国', receiver_phone: '1', receiver_address: '花果街' };
/**
 * The same product and quantity as in `purchase`, so that an order made from it matches a WeChat
 * payment.
 */
const ITEMS = { items: [{ goods_id: 8001, quantity: 2 }], payment_method: 'wechat' };
