import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/alert';
import { storage } from '../../platform/storage/storage';
import { groupBuyOrderFromApi } from './groupBuyOrder';
import {
  beginGroupBuyPayment,
  checkGroupBuyPayment,
  confirmReturnedPayment,
  followGroupBuyPayment,
  forgetGroupBuyPayments,
  groupBuyPayments,
  hasOpenPayment,
  nothingIsPaid,
  withKnownPayment,
} from './groupBuyPayments';

jest.mock('../../platform/alerts/alert', () => ({ showAlert: jest.fn() }));

const SILENCE = { success: false, unanswered: true };
const platformSays = (answer: object) =>
  jest.spyOn(apiService, 'confirmTalentGroupBuyPay').mockResolvedValue({ success: true, ...answer });
const told = () => jest.mocked(showAlert).mock.calls.map(([title]) => title);

/** What is known of an order outlives a test: each takes another. */
let orderId = 0;
beforeEach(async () => {
  orderId += 1;
  await storage.clear();
  jest.mocked(showAlert).mockClear();
});

test.each([
  [{ paid: true, failed: true }, '支付成功', 'paid'],
  [{ failed: true }, '支付未完成', 'cancelled'],
])('%j is told once, whoever hears of it first, and the order shows it', async (data, title, paymentStatus) => {
  platformSays({ data });
  await beginGroupBuyPayment(orderId);
  await Promise.all([checkGroupBuyPayment(orderId), confirmReturnedPayment(orderId), checkGroupBuyPayment(orderId)]);
  expect(told()).toEqual([title]);
  expect(await hasOpenPayment(orderId)).toBe(false);

  const order = groupBuyOrderFromApi({ orderId, status: 'pending_payment' });
  const payment = groupBuyPayments.of(orderId);
  expect(withKnownPayment(order, payment.toldAt - 5, payment)).toMatchObject({ paymentStatus });
  expect(withKnownPayment(order, payment.toldAt + 5, payment)).toMatchObject({ paymentStatus: 'pending' });
});

test('the word of the mini-program counts while the platform is silent, but the payment stays open until it speaks', async () => {
  await beginGroupBuyPayment(orderId);
  platformSays(SILENCE);
  await Promise.all([confirmReturnedPayment(orderId), confirmReturnedPayment(orderId)]);
  expect(told()).toEqual(['支付成功']);
  expect(await nothingIsPaid(orderId)).toBe(false);
  platformSays({ data: { paid: true } });
  expect(await nothingIsPaid(orderId)).toBe(false);
  expect(told()).toEqual(['支付成功', '确认中']);
  expect(await hasOpenPayment(orderId)).toBe(false);
});

test('a return that belongs to no payment of this order is not believed', async () => {
  platformSays(SILENCE);
  await confirmReturnedPayment(orderId);
  expect(told()).toEqual([]);
});

test('the wait ends after 45 questions; the payment stays open, and the next one begins only when the platform denies it', async () => {
  jest.useFakeTimers();
  const ask = platformSays(SILENCE);
  ask.mockClear();
  await beginGroupBuyPayment(orderId);
  const wait = followGroupBuyPayment(orderId);
  void followGroupBuyPayment(orderId);
  expect(groupBuyPayments.of(orderId).processing).toBe(true);
  await jest.advanceTimersByTimeAsync(90_000);
  await wait;
  jest.useRealTimers();
  expect(ask).toHaveBeenCalledTimes(45);
  expect(groupBuyPayments.of(orderId).processing).toBe(false);
  expect(told()).toEqual(['确认中']);
  platformSays({ data: { paid: false } });
  expect(await nothingIsPaid(orderId)).toBe(true);
  expect(await hasOpenPayment(orderId)).toBe(true);
});

test('a payment that another app was never opened for leaves nothing behind', async () => {
  const wasNeverOpened = await beginGroupBuyPayment(orderId);
  await wasNeverOpened();
  expect(await hasOpenPayment(orderId)).toBe(false);
});

test('whoever has called the order off is not told that its payment failed', async () => {
  await beginGroupBuyPayment(orderId);
  await forgetGroupBuyPayments(orderId);
  platformSays({ data: { failed: true } });
  expect(await checkGroupBuyPayment(orderId)).toBe('closed');
  expect(told()).toEqual([]);
});
