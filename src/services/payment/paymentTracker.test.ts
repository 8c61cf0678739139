import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { createUnconfirmedRequest as beginThing, createUnconfirmedStore } from '../exactlyOnce/unconfirmed';
import { login, logout } from '../session/session';
import { createPaymentTracker, type PaymentStatusResult, type TrackedPayment } from './paymentTracker';

const DAY_MS = 86_400_000;
interface Bought extends TrackedPayment {
  what: string;
}

const begin = (what: string) => beginThing<Bought>({ what });
const storedPayments = createUnconfirmedStore<Bought>('@test:payments');
const told: string[] = [];
let status: PaymentStatusResult['status'] = 'open';
const loadStatus = jest.fn(async (): Promise<PaymentStatusResult> => ({ status }));
const confirmPayAgain = jest.fn(async () => true);
const payments = createPaymentTracker<Bought>({
  storedPayments,
  describePayment: ({ info }) => info.what,
  loadStatus,
  neverExpires: ({ info }) => info.what.includes('coupons'),
  showPaid: async () => void told.push('paid'),
  showClosed: () => told.push('closed'),
  showTimeout: () => told.push('late'),
  confirmPayAgain,
});
const isOpen = async () => (await storedPayments.list()).length > 0;
const opens = async () => {};
const here = createDialogOrigin();

beforeEach(async () => {
  jest.useFakeTimers();
  await storage.clear();
  await login('token', { phone: '13800000001' });
  told.length = 0;
  status = 'open';
  loadStatus.mockClear();
  confirmPayAgain.mockClear();
});
afterEach(() => jest.useRealTimers());

test.each([
  ['paid', ['paid']],
  ['closed', ['closed']],
] as const)('a payment that ends as %s is told once, whoever hears of it first', async (end, words) => {
  const payment = begin('coffee');
  await payments.payInOtherApp(payment, opens, here);
  expect(payments.getBlockingPayments()).toEqual([payment]);
  status = end;
  await jest.advanceTimersByTimeAsync(2000);
  await Promise.all([
    payments.checkAndReport(payment),
    payments.checkAndReportAll(),
    payments.handleReturn(payment, true),
  ]);
  expect(told).toEqual(words);
  expect(payments.getBlockingPayments()).toEqual([]);
  expect(await isOpen()).toBe(false);
});

test('what several find to be paid at once is told once', async () => {
  const payment = begin('coffee');
  await storedPayments.save(payment);
  status = 'paid';
  await Promise.all([
    payments.checkAndReport(payment),
    payments.checkBeforeNextPayment(payment),
    payments.checkAndReportAll(),
  ]);
  expect(told).toEqual(['paid']);
});

test('what was paid is kept until people have read of it, and told again to whoever has closed the app before', async () => {
  let read = () => {};
  const newRun = () =>
    createPaymentTracker<Bought>({
      storedPayments,
      describePayment: ({ info }) => info.what,
      loadStatus,
      showPaid: () => new Promise<void>((resolve) => (read = resolve)).then(() => void told.push('read')),
      confirmPayAgain,
    });
  const payment = begin('coffee');
  await storedPayments.save(payment);
  status = 'paid';
  await newRun().checkAndReportAll();
  expect(await isOpen()).toBe(true);
  const next = newRun();
  await next.checkAndReportAll();
  expect(await next.checkEarlierPayments(here, [payment])).toBe(false);
  read();
  await jest.advanceTimersByTimeAsync(0);
  expect(told).toEqual(['read']);
  expect(await isOpen()).toBe(false);
});

test('a phone whose storage is full loses sight of no payment', async () => {
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  jest.spyOn(storage, 'setItem').mockRejectedValueOnce(new Error('QuotaExceededError'));
  await payments.payInOtherApp(begin('coffee'), opens, here);
  status = 'paid';
  await jest.advanceTimersByTimeAsync(2000);
  expect(told).toEqual(['paid']);
  expect(await isOpen()).toBe(false);
});

test('when the other app does not open, all is as before, and the reason is told', async () => {
  const fail = async () => {
    throw new Error('not installed');
  };
  const payment = begin('coffee');
  await expect(payments.payInOtherApp(payment, fail, here)).rejects.toThrow('not installed');
  expect(await isOpen()).toBe(false);
  // The user may have paid when the other app was opened the last time.
  await storedPayments.save(payment);
  await expect(payments.payInOtherApp(payment, fail, here)).rejects.toThrow('not installed');
  expect(await isOpen()).toBe(true);
});

test.each([
  ['paid', 'unknown', true],
  ['paid', 'open', true],
  ['not paid', 'unknown', true],
  ['not paid', 'open', false],
] as const)('the other app says "%s" and the platform "%s"', async (word, says, stays) => {
  const payment = begin('coffee');
  await storedPayments.save(payment);
  status = says;
  await payments.handleReturn(payment, word === 'paid');
  expect(await isOpen()).toBe(stays);
  expect(told).toEqual([]);
});

test.each([
  [true, ['late']],
  [false, []],
])('the wait ends after 45 questions; who is still there (%s) is told so', async (isHere, words) => {
  await payments.payInOtherApp(begin('coffee'), opens, { ...here, isPageVisible: () => isHere });
  await jest.advanceTimersByTimeAsync(120_000);
  expect(loadStatus).toHaveBeenCalledTimes(45);
  expect(told).toEqual(words);
  expect(payments.getBlockingPayments()).toEqual([]);
  expect(await isOpen()).toBe(true);
});

test('people are held up for seconds only, also when the other app has never come up', async () => {
  await payments.payInOtherApp(begin('coffee'), opens, here);
  await jest.advanceTimersByTimeAsync(5000);
  expect(payments.getBlockingPayments()).toEqual([]);
  status = 'paid';
  await jest.advanceTimersByTimeAsync(2000);
  expect(told).toEqual(['paid']);
});

test('whoever asks again is answered at once, and for as long as the first time', async () => {
  await storedPayments.save(begin('coffee'));
  void payments.checkAndReportAll();
  await jest.advanceTimersByTimeAsync(5000);
  expect(loadStatus).toHaveBeenCalledTimes(3);
  void payments.checkAndReportAll();
  await jest.advanceTimersByTimeAsync(0);
  expect(loadStatus).toHaveBeenCalledTimes(4);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(loadStatus).toHaveBeenCalledTimes(7);
});

test('nobody is asked, and nothing told, once the session has ended', async () => {
  await payments.payInOtherApp(begin('coffee'), opens, here);
  await logout();
  await jest.advanceTimersByTimeAsync(120_000);
  expect(loadStatus).not.toHaveBeenCalled();
  expect(told).toEqual([]);
});

test('a press whose session ends while the platform is asked is told nothing', async () => {
  const payment = begin('tea');
  await storedPayments.save(payment);
  loadStatus.mockImplementationOnce(async () => {
    await logout();
    return { status: 'paid' };
  });
  await payments.checkBeforeNextPayment(payment);
  expect(told).toEqual([]);
});

test('people decide about an open payment once, until it is handed over again', async () => {
  const payment = begin('coffee');
  await storedPayments.save(payment);
  const mayPay = async () => payments.checkEarlierPayments(here, await storedPayments.list());
  expect(await payments.checkEarlierPayments(here, [payment], () => true)).toBe(true);
  expect(confirmPayAgain).not.toHaveBeenCalled();
  confirmPayAgain.mockResolvedValueOnce(false);
  expect(await mayPay()).toBe(false);
  expect(await mayPay()).toBe(true);
  expect(await mayPay()).toBe(true);
  expect(confirmPayAgain).toHaveBeenCalledTimes(2);
  await payments.payInOtherApp(payment, opens, here);
  await mayPay();
  expect(confirmPayAgain).toHaveBeenCalledTimes(3);
  status = 'paid';
  expect(await mayPay()).toBe(false);
});

const forgetAll = async () => void (await Promise.all((await storedPayments.list()).map(storedPayments.remove)));

test.each([
  ['and this look finds it', 'paid', async () => {}, ['paid']],
  ['and another dialog tells of it', 'paid', forgetAll, []],
  ['and is no longer known', 'open', forgetAll, []],
] as const)('what ends while people are asked about it is not paid again, %s', async (_how, end, goOn, words) => {
  const payment = begin('coffee');
  await storedPayments.save(payment);
  confirmPayAgain.mockImplementationOnce(async () => {
    status = end;
    await goOn();
    return true;
  });
  expect(await payments.checkEarlierPayments(here, [payment])).toBe(false);
  expect(told).toEqual(words);
});

test('what keeps coupons from people is never given up while it is open', async () => {
  const payment = { ...begin('coffee with coupons'), begunAt: Date.now() - 30 * DAY_MS };
  await storedPayments.save(payment);
  expect(await payments.checkAndReport(payment)).toEqual({ status: 'open' });
  expect(await isOpen()).toBe(true);
  status = 'closed';
  await payments.checkAndReport(payment);
  expect(await isOpen()).toBe(false);
});

test('what nobody has paid for a day holds up no other payment', async () => {
  const payment = { ...begin('coffee'), begunAt: Date.now() - DAY_MS - 1 };
  await storedPayments.save(payment);
  expect(await payments.checkEarlierPayments(here, [payment])).toBe(true);
  expect(confirmPayAgain).not.toHaveBeenCalled();
  expect(await isOpen()).toBe(false);
});
