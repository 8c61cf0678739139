/*
 * Runs the payment checks for group buys with faked answers from the server, and looks at three
 * results: whether the user may pay, which dialog appears and which payments stay stored. Two
 * answers decide each case: the one about the payment and the order itself. A test first starts a
 * payment if the phone should know one, then fakes the answers, then runs the check.
 */
import { apiService } from '../../api/ApiService';
import { presentAlert } from '../../platform/alerts/alert';
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { DAY_MS, HOUR_MS } from '../formats/clock';
import {
  checkOrderOpenOrShowReason,
  findOrPreparePayment,
  findUnconfirmedPayments,
  groupBuyPayments,
  handleGroupBuyWechatReturn,
  stopTrackingPayments,
} from './groupBuyPayments';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));

/**
 * Stored payments are compared with the order id by `===`, so the tests must use the same number
 * everywhere.
 */
const ORDER = 7;
const GROUP = { id: ORDER, title: '一盏茶饮' };
/**
 * This counts as an unknown result, not as a refusal. A refusal such as the next one leaves the
 * order open for payment.
 */
const NO_ANSWER = { success: false, outcomeUnknown: true };
const REFUSAL = { success: false, message: '未找到支付记录' };
/**
 * An answer with its own `success` overrides the `true`, because it is spread last.
 */
const fakeConfirmation = (answer: object) =>
  jest.spyOn(apiService, 'confirmTalentGroupBuyPay').mockResolvedValue({ success: true, ...answer });
const getShownTitles = () => jest.mocked(presentAlert).mock.calls.map(([title]) => title);
/**
 * Leaves a stored payment behind, as if the user had gone to the other app and not come back. A
 * second call finds that payment and uses it again.
 */
const startPayment = async () => {
  await groupBuyPayments.payInOtherApp(await findOrPreparePayment(GROUP), async () => {}, createDialogOrigin());
};

const fakeOrder = (data: object) =>
  jest.spyOn(apiService, 'getTalentGroupBuyOrderDetail').mockResolvedValue({ success: true, data });

// Without the empty storage, a payment from an earlier test would make "not begun on this phone"
// untrue. The fake timers also replace the clock, which later tests move.
beforeEach(async () => {
  jest.useFakeTimers();
  fakeOrder({ status: 'pending_payment' });
  await storage.clear();
  jest.mocked(presentAlert).mockClear();
});
afterEach(() => jest.useRealTimers());

// `paid` is read before `failed`, so an answer with both counts as paid. Without either flag, the
// order stays open. If the server gives no answer, a started payment blocks the user, but an order
// without one can still be paid.
test.each([
  ['begun', { data: { paid: true, failed: true } }, false, '支付成功'],
  ['begun', NO_ANSWER, false, '确认中'],
  ['begun', { data: {} }, true, undefined],
  ['begun', {}, true, undefined],
  ['begun', REFUSAL, true, undefined],
  ['begun', { success: false, message: '系统繁忙，请稍后再试' }, true, undefined],
  ['not begun on this phone', { data: { paid: true } }, false, '支付成功'],
  ['not begun on this phone', NO_ANSWER, true, undefined],
])("doesn't let the user pay twice for a group buy: payment %s, response %j", async (what, response, may, title) => {
  if (what === 'begun') await startPayment();
  fakeConfirmation(response);
  expect(await checkOrderOpenOrShowReason(createDialogOrigin(), GROUP)).toBe(may);
  expect(getShownTitles()).toEqual(title ? [title] : []);
});

test.each([
  ['begun', 'cancelled', false, '支付未完成'],
  ['not begun on this phone', 'cancelled', false, '支付未完成'],
  ['begun', 'pending_payment', true, undefined],
  ['not begun on this phone', 'pending_payment', true, undefined],
])(
  'after a failed payment, lets the user pay again only if the order is open: %s, %s',
  async (what, status, may, title) => {
    if (what === 'begun') await startPayment();
    fakeConfirmation({ data: { failed: true } });
    fakeOrder({ status });
    expect(await checkOrderOpenOrShowReason(createDialogOrigin(), GROUP)).toBe(may);
    expect(getShownTitles()).toEqual(title ? [title] : []);
    // The money may still arrive, so the payment stays stored. The app then asks the user before they pay again.
    expect(await findUnconfirmedPayments(ORDER)).toHaveLength(what === 'begun' && may ? 1 : 0);
  },
);

// After one attempt, the cancellation removes the payment. After two, the first may still go
// through, so the payment stays stored.
test.each([
  [1, 0],
  [2, 1],
])("cancelling a payment in WeChat doesn't cancel an earlier attempt: attempt %s", async (tries, kept) => {
  for (let tried = 0; tried < tries; tried += 1) {
    await startPayment();
    // Gives the attempts different times.
    jest.setSystemTime(Date.now() + 1000);
  }
  fakeConfirmation({ data: {} });
  await handleGroupBuyWechatReturn(ORDER, false);
  expect(await findUnconfirmedPayments(ORDER)).toHaveLength(kept);
});

// The payment answer says "not paid" here, so the order alone decides. An empty order doesn't
// count as confirmed.
test.each([
  [{ status: 'ongoing', paymentStatus: 'paid' }, '支付成功'],
  [{ status: 'cancelled', paymentStatus: 'paid' }, undefined],
  [{}, undefined],
])('shows 支付成功 only if the order is active and paid: %j', async (order, title) => {
  await startPayment();
  fakeConfirmation({ data: { paid: false } });
  fakeOrder(order);
  expect(await checkOrderOpenOrShowReason(createDialogOrigin(), GROUP)).toBe(!title);
  expect(getShownTitles()).toEqual(title ? [title] : []);
});

test.each([
  ['ongoing', 'an hour later', '拼团已正式发起，可通过分享邀请好友参团。'],
  ['success', 'an hour later', '拼团已正式发起。'],
  ['failed', 'an hour later', '订单已关闭或取消。'],
  ['failed', 'days later', undefined],
])('after a restart, reports a payment according to the state of the group: %s, %s', async (status, when, text) => {
  const payment = await findOrPreparePayment(GROUP);
  await groupBuyPayments.payInOtherApp(payment, async () => {});
  // The limit for a closed group is one day: after an hour the payment is still reported, after
  // two days it isn't.
  jest.setSystemTime(Date.now() + (when === 'days later' ? 2 * DAY_MS : HOUR_MS));
  fakeConfirmation({ data: { paid: true, failed: status === 'failed' } });
  fakeOrder({ status, paymentStatus: 'paid' });
  await groupBuyPayments.checkAndReport(payment);
  expect(getShownTitles()).toEqual(text ? ['支付成功'] : []);
  // The name of the group buy may stand in a line above.
  expect(jest.mocked(presentAlert).mock.calls[0]?.[1]?.split('\n').at(-1)).toBe(text);
});

test('shows no payment error after the user has cancelled the order', async () => {
  await startPayment();
  await stopTrackingPayments(ORDER);
  fakeConfirmation({ data: { failed: true } });
  fakeOrder({ status: 'cancelled' });
  // Runs the checks that may still be waiting. Ten seconds is longer than the timeout of 8 seconds
  // for a status request.
  await jest.advanceTimersByTimeAsync(10_000);
  expect(await findUnconfirmedPayments(ORDER)).toEqual([]);
  expect(getShownTitles()).toEqual([]);
});
