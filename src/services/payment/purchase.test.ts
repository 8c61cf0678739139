import { waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../sandbox/payment/CounterOrders';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { getPayLinkToken, testShops } from '../../../tests/testShops';
import { apiService } from '../../api/ApiService';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { openRoute } from '../navigation/openRoute';
import { login } from '../session/session';
import { cancelPayment, closeAbandonedOrders } from './closeOrder';
import { counterPayments, markOrderResultsRead, markPaymentResultRead } from './counterPayments';
import { loadPaymentStatus } from './loadPaymentStatus';
import { beginPurchase, confirmNoDuplicate, savePaymentIfWanted, type Purchase } from './purchase';
import { sendStoredPayment } from './sendStoredPayment';
import {
  unconfirmedPayments,
  unmarkAsSending,
  updateStoredPayment,
  type CounterPayment,
  type UnconfirmedPayment,
} from './unconfirmedPayments';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../navigation/openRoute', () => ({ openRoute: jest.fn() }));

jest.mock('./pollInForeground', () => ({ ...jest.requireActual('./pollInForeground'), pause: async () => {} }));

const purchases: Purchase[] = [];
// Wait for requests that a purchase has started: they may outlast the test, but the test's server doesn't.
afterEach(() => Promise.all(purchases.splice(0).map(({ ordersBefore }) => ordersBefore)));
// The server shows changes at once. Real users need a moment before they press again, but these tests don't wait.
const sandbox = sandboxForEachTest({ behaviour: { changesVisible: 'at once' } });
const shop = testShops.takesCoupons;
const share = getPayLinkToken(shop);
const byCoupons: CounterPayment = { kind: 'coupon', share, amount: 25 };
const byWechat: CounterPayment = { kind: 'wechat', share, amount: 25 };
const byAlipay: CounterPayment = { kind: 'aggregate', share, amount: 25 };
const withAlipay: CounterPayment = { kind: 'combined', share, amount: 300, couponAmount: 268.5 };
const lin = () => sandbox.server.users.findByPhone('13800000001')!;
const orders = () => sandbox.server.getState(CounterOrders);

function purchaseOf(payment: CounterPayment): Purchase {
  const purchase = beginPurchase(payment, {
    shop: '慢时光咖啡',
    origin: createDialogOrigin(),
    isStillWanted: isHere,
  });
  purchases.push(purchase);
  return purchase;
}
const isHere = jest.fn(() => true);
const asked = () => jest.mocked(presentAlert).mock.calls.map(([title]) => title);
const QUESTION = '刚才的付款还没有结果';

const answerWith = (words?: string) =>
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons, options) => {
    const button = buttons!.find(({ text }) => text === words);
    if (button) button.onPress!();
    else options!.onDismiss!();
  });

/** Sends a payment whose response gets lost, so that nobody knows the result. */
async function lose(payment: CounterPayment): Promise<UnconfirmedPayment> {
  const purchase = purchaseOf(payment);
  await confirmNoDuplicate(purchase);
  const begun = (await savePaymentIfWanted(purchase))!;
  sandbox.server.fakeReplies.add({ path: '/api/pay/offline', lost: true, times: 1 });
  await sendStoredPayment(begun);
  unmarkAsSending(begun);
  return begun;
}

const orderInWechat = () =>
  orders().create({ customer: lin(), shop, amount: 25, coupons: 0, method: 'wechat' }, 'in WeChat');

/** Starts a payment for which Alipay or WeChat was opened. */
async function open(payment: CounterPayment): Promise<UnconfirmedPayment> {
  const purchase = purchaseOf(payment);
  await confirmNoDuplicate(purchase);
  const begun = (await savePaymentIfWanted(purchase))!;
  await updateStoredPayment(begun, { stage: 'open' });
  unmarkAsSending(begun);
  return begun;
}

beforeEach(async () => {
  jest.mocked(presentAlert).mockReset();
  jest.mocked(openRoute).mockClear();
  isHere.mockReset().mockReturnValue(true);
  await login(sandbox.server.users.createToken(lin()), { phone: '13800000001' });
});

test.each([
  ['coupons', byCoupons, byCoupons],
  ['coupons', byCoupons, byAlipay],
  ['WeChat', byWechat, byCoupons],
])(
  'after a payment by %s without a known end, any press asks once, for this purchase only',
  async (_by, first, next) => {
    const begin = first.kind === 'coupon' ? lose : open;
    const former = await begin(first);
    sandbox.server.fakeReplies.add({ path: '/user/offline-orders', status: 504 });
    answerWith('另一笔新消费');
    const purchase = purchaseOf(next);
    expect(await confirmNoDuplicate(purchase)).toBe(true);
    const begun = await savePaymentIfWanted(purchase);
    expect(begun!.requestId).not.toBe(former.requestId);
    expect(asked()).toEqual([QUESTION]);

    answerWith('查看刚才那笔');
    expect(await confirmNoDuplicate(purchaseOf(next))).toBe(false);
    // The dialog opens the latest payment that may have succeeded. If the newest one is for Alipay, it can't have,
    // because Alipay hasn't been opened yet.
    const latest = next.kind === 'coupon' ? begun! : former;
    expect(jest.mocked(openRoute).mock.lastCall![1]).toMatchObject({ begun: { requestId: latest.requestId } });
    answerWith(undefined);
    expect(await confirmNoDuplicate(purchaseOf(next))).toBe(false);
    expect(asked()).toEqual([QUESTION, QUESTION, QUESTION]);
  },
);

test('what is paid in WeChat while people are asked is not taken for the next payment', async () => {
  const former = await open(byWechat);
  jest.mocked(presentAlert).mockImplementationOnce((_title, _text, buttons) => {
    orders().pay(orderInWechat());
    buttons!.find(({ text }) => text === '另一笔新消费')!.onPress!();
  });
  const next = await open(byWechat);
  expect(await loadPaymentStatus(next)).toEqual({ status: 'open' });
  expect(await loadPaymentStatus(former)).toMatchObject({ status: 'paid' });
});

test('whoever was in WeChat for long, and says that they have paid, is asked before they pay again', async () => {
  const begun = await open(byWechat);
  await unconfirmedPayments.save({
    ...begun,
    sentAt: Date.now() - 3 * 60_000,
    info: { ...begun.info, stage: 'user says paid' },
  });
  answerWith('查看刚才那笔');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(asked()).toEqual([QUESTION]);
});

test.each([
  ['nobody is asked about one of hours ago without an order', 180, false, []],
  ['people are asked about one of hours ago whose order waits', 180, true, [QUESTION]],
  ['people are asked about one that they may still be paying', 4, false, [QUESTION]],
])('in WeChat: %s', async (_, minutes, hasOrder, questions) => {
  await open(byWechat);
  const [begun] = await unconfirmedPayments.list();
  await unconfirmedPayments.save({ ...begun!, sentAt: Date.now() - minutes * 60_000 });
  if (hasOrder) orderInWechat();
  answerWith('另一笔新消费');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  expect(asked()).toEqual(questions);
});

test('what WeChat makes after people have given it up is being paid: they are asked before they pay again', async () => {
  const begun = await open(byWechat);
  await cancelPayment(begun);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  expect(asked()).toEqual([]);
  orderInWechat();
  answerWith('查看刚才那笔');
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(asked()).toEqual([QUESTION]);
});

test.each([
  ['the same shop', 7, '7', [QUESTION]],
  ['another shop', 7, 8, []],
  ['a shop that nobody names', undefined, undefined, []],
])('after a payment without a known end, another code of %s', async (_, paid, merchantId, questions) => {
  await open({ ...byWechat, merchantId: paid });
  answerWith('另一笔新消费');
  expect(await confirmNoDuplicate(purchaseOf({ ...byWechat, share: 'on the phone', merchantId }))).toBe(true);
  expect(asked()).toEqual(questions);
});

test('what was cancelled before WeChat made an order may be paid there all the same, and is told then', async () => {
  const begun = await open(byWechat);
  await cancelPayment(begun);
  await markPaymentResultRead(begun, undefined, true);
  orders().pay(orderInWechat());
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  await waitFor(() => expect(asked()).toEqual(['上一笔付款已成功']));
});

test.each([byAlipay, byWechat])('a closed payment never counts as paid beside an earlier one: %j', async (payment) => {
  await open(byWechat);
  answerWith('另一笔新消费');
  const purchase = purchaseOf(payment);
  await confirmNoDuplicate(purchase);
  const next = (await savePaymentIfWanted(purchase))!;
  unmarkAsSending(next);
  await markPaymentResultRead(next, 'LM1', true);
  orders().pay(orderInWechat());
  await counterPayments.checkAndReportAll();
  await waitFor(() => expect(asked()).toEqual([QUESTION, '上一笔付款已成功']));
  expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('请勿重复付款');
});

test('what people have read is not told again, though nobody tells their balance', async () => {
  const begun = await open(withAlipay);
  sandbox.server.fakeReplies.add({ path: '/user/consumer-account', delayMs: 60_000 });
  await markPaymentResultRead(begun, 'LM1');
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test('what is found paid is told once, and is not paid again', async () => {
  await lose(byCoupons);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  await waitFor(() => expect(asked()).toEqual(['上一笔付款已成功']));
  expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('如果要付另一笔，请再点一次付款');
});

test('closes an order that Alipay was never opened for before coupons pay again', async () => {
  await lose(withAlipay);
  const next = purchaseOf(withAlipay);
  expect(await confirmNoDuplicate(next)).toBe(true);
  await savePaymentIfWanted(next);
  expect(lin().account.coupon_balance).toBe(268.5);
  expect(orders().newOrders.map(({ state }) => state)).toEqual(['closed']);
  expect(asked()).toEqual([]);
});

test('what another phone is paying in Alipay stays open when this one is refused the same', async () => {
  const other = orders().create(
    { customer: lin(), shop, amount: 300, coupons: 268.5, method: 'combined' },
    'another phone',
  );
  const begun = (await savePaymentIfWanted(purchaseOf(withAlipay)))!;
  expect(await sendStoredPayment(begun)).toMatchObject({
    success: false,
    message: expect.stringContaining('余额不足'),
  });
  unmarkAsSending(begun);
  await closeAbandonedOrders();
  expect(other).toMatchObject({ state: 'pending' });
});

test('what has yet to open WeChat is called off by itself, and never taken up by another press', async () => {
  const first = await savePaymentIfWanted(purchaseOf(byWechat));
  const next = purchaseOf(byWechat);
  expect(await confirmNoDuplicate(next)).toBe(true);
  expect((await savePaymentIfWanted(next))!.requestId).not.toBe(first!.requestId);
  expect(asked()).toEqual([]);
});

test('whoever reads meanwhile that an earlier one is paid is not asked about it any more', async () => {
  await open(byWechat);
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', status: 504 });
  isHere.mockReturnValue(false);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(false);
  expect(asked()).toEqual([]);
});

test('an order for Alipay leaves soon, also where the list is slow from the press on', async () => {
  sandbox.server.fakeReplies.add({ path: '/user/offline-orders', delayMs: 3000, times: 1 });
  expect((await savePaymentIfWanted(purchaseOf(withAlipay)))!.info.ordersBefore).toBeUndefined();
});

test.each([
  ['says that there is none', '您还没有订单', 1],
  ['fails to tell of them', '获取订单失败', 3],
])('the orders of before are asked for until the platform %s', async (_, message, times) => {
  const ask = jest.spyOn(apiService, 'getMyOfflineOrders').mockResolvedValue({ success: false, message });
  expect(await purchaseOf(byWechat).ordersBefore).toBeUndefined();
  expect(ask).toHaveBeenCalledTimes(times);
  ask.mockRestore();
});

test('whoever has gone back has called it off', async () => {
  const purchase = purchaseOf(byCoupons);
  await confirmNoDuplicate(purchase);
  isHere.mockReturnValue(false);
  expect(await savePaymentIfWanted(purchase)).toBeUndefined();
  expect(await unconfirmedPayments.list()).toEqual([]);
});

test('of two payments that people have called separate, the first is told as that', async () => {
  const first = await open(byWechat);
  answerWith('另一笔新消费');
  const second = purchaseOf(byWechat);
  await confirmNoDuplicate(second);
  await savePaymentIfWanted(second);
  orders().pay(orderInWechat());
  await updateStoredPayment(first, { orderNo: orders().newOrders[0]!.orderNo });
  await counterPayments.checkAndReport(first);
  await waitFor(() => expect(jest.mocked(presentAlert).mock.lastCall![1]).toContain('也已付成功，两笔是分开的付款。'));
});

test('asks nothing about a payment that the user has seen among their orders', async () => {
  await open(byWechat);
  const order = orderInWechat();
  orders().pay(order);
  await markOrderResultsRead([order.orderNo]);
  expect(await confirmNoDuplicate(purchaseOf(byWechat))).toBe(true);
  await counterPayments.checkAndReportAll();
  expect(asked()).toEqual([]);
});
