/*
 * Checks how payments taken by another app are looked up, told and forgotten, on jest's fake
 * clock. A test sets `standing`, which `lookUp` returns as the platform's word, and starts a
 * payment by `handOver` or puts it straight into `kept`. What people would read lands in `told`,
 * and `isOpen` shows whether anything is still kept. `beforeEach` resets this shared state, but
 * the `payments` instance lives through all tests.
 */
import { createDialogOrigin } from '../../platform/alerts/dialogOrigin';
import { storage } from '../../platform/storage/storage';
import { createUnconfirmed as beginThing, createUnconfirmedStore } from '../exactlyOnce/unconfirmed';
import { login, logout } from '../session/session';
import { outsidePayments, type Accepted, type Answer } from './outsidePayment';

const DAY_MS = 86_400_000;
interface Bought extends Accepted {
  what: string;
}

const begin = (what: string) => beginThing<Bought>({ what });
const kept = createUnconfirmedStore<Bought>('@test:payments');
const told: string[] = [];
let standing: Answer['standing'] = 'open';
const lookUp = jest.fn(async (): Promise<Answer> => ({ standing }));
const mayPayAgain = jest.fn(async () => true);
const payments = outsidePayments<Bought>({
  kept,
  called: ({ thing }) => thing.what,
  lookUp,
  holdsSomething: ({ thing }) => thing.what.includes('coupons'),
  tellPaid: async () => void told.push('paid'),
  tellClosed: () => told.push('closed'),
  tellLate: () => told.push('late'),
  mayPayAgain,
});
const isOpen = async () => (await kept.list()).length > 0;
const opens = async () => {};
const here = createDialogOrigin();

beforeEach(async () => {
  jest.useFakeTimers();
  await storage.clear();
  await login('token', { phone: '13800000001' });
  told.length = 0;
  standing = 'open';
  lookUp.mockClear();
  mayPayAgain.mockClear();
});
afterEach(() => jest.useRealTimers());

// `end` works in a serial queue: the first look settles the payment, and later ones find it being
// told or no longer kept. `closed` is told only because `handOver` has started a wait; without
// one, `tellClosed` isn't called.
test.each([
  ['paid', ['paid']],
  ['closed', ['closed']],
] as const)('a payment that ends as %s is told once, whoever hears of it first', async (end, words) => {
  const payment = begin('coffee');
  await payments.handOver(payment, opens, here);
  expect(payments.getAwaited()).toEqual([payment]);
  standing = end;
  await jest.advanceTimersByTimeAsync(2000);
  await Promise.all([payments.look(payment), payments.lookAround(), payments.hear(payment, true)]);
  expect(told).toEqual(words);
  expect(payments.getAwaited()).toEqual([]);
  expect(await isOpen()).toBe(false);
});

test('what several find to be paid at once is told once', async () => {
  const payment = begin('coffee');
  await kept.save(payment);
  standing = 'paid';
  await Promise.all([payments.look(payment), payments.lookForPress(payment), payments.lookAround()]);
  expect(told).toEqual(['paid']);
});

// Each `newRun` shares `kept` but starts with empty `beingTold` and `toldAt`, as after a restart
// of the app. The first run's alert never resolves, so `markRead` isn't reached and the second run
// tells the payment again. `read` then belongs to the second alert, which is why `told` holds a
// single entry.
test('what was paid is kept until people have read of it, and told again to whoever has closed the app before', async () => {
  let read = () => {};
  const newRun = () =>
    outsidePayments<Bought>({
      kept,
      called: ({ thing }) => thing.what,
      lookUp,
      tellPaid: () => new Promise<void>((resolve) => (read = resolve)).then(() => void told.push('read')),
      mayPayAgain,
    });
  const payment = begin('coffee');
  await kept.save(payment);
  standing = 'paid';
  await newRun().lookAround();
  expect(await isOpen()).toBe(true);
  const next = newRun();
  await next.lookAround();
  expect(await next.mayPayBeside(here, [payment])).toBe(false);
  read();
  await jest.advanceTimersByTimeAsync(0);
  expect(told).toEqual(['read']);
  expect(await isOpen()).toBe(false);
});

test('a phone whose storage is full loses sight of no payment', async () => {
  jest.spyOn(console, 'warn').mockImplementationOnce(() => {});
  // The failed write must neither reject `handOver` nor drop the payment from `kept.list()`: `end`
  // tells only what it still finds there.
  jest.spyOn(storage, 'setItem').mockRejectedValueOnce(new Error('QuotaExceededError'));
  await payments.handOver(begin('coffee'), opens, here);
  standing = 'paid';
  await jest.advanceTimersByTimeAsync(2000);
  expect(told).toEqual(['paid']);
  expect(await isOpen()).toBe(false);
});

// `handOver` saves before it opens the app, so a failure has to undo that: a new payment is
// removed, while one kept before is saved again as it was.
test('when the other app does not open, all is as before, and the reason is told', async () => {
  const fail = async () => {
    throw new Error('not installed');
  };
  const payment = begin('coffee');
  await expect(payments.handOver(payment, fail, here)).rejects.toThrow('not installed');
  expect(await isOpen()).toBe(false);
  // It may have been paid when it was open the last time.
  await kept.save(payment);
  await expect(payments.handOver(payment, fail, here)).rejects.toThrow('not installed');
  expect(await isOpen()).toBe(true);
});

test.each([
  ['paid', 'unknown', true],
  ['paid', 'open', true],
  ['not paid', 'unknown', true],
  ['not paid', 'open', false],
] as const)('the other app says "%s" and the platform "%s"', async (word, says, stays) => {
  const payment = begin('coffee');
  await kept.save(payment);
  standing = says;
  await payments.hear(payment, word === 'paid');
  expect(await isOpen()).toBe(stays);
  expect(told).toEqual([]);
});

// Running out of questions ends the wait, not the payment: it stays in `kept` for a later look.
// `isPageVisible` decides whether `tellLate` is called.
test.each([
  [true, ['late']],
  [false, []],
])('the wait ends after 45 questions; who is still there (%s) is told so', async (isHere, words) => {
  await payments.handOver(begin('coffee'), opens, { ...here, isPageVisible: () => isHere });
  await jest.advanceTimersByTimeAsync(120_000);
  expect(lookUp).toHaveBeenCalledTimes(45);
  expect(told).toEqual(words);
  expect(payments.getAwaited()).toEqual([]);
  expect(await isOpen()).toBe(true);
});

// After 5000 ms in front, the wait only stops being busy and leaves `getAwaited`. The questions go
// on, so the money is still noticed.
test('people are held up for seconds only, also when the other app has never come up', async () => {
  await payments.handOver(begin('coffee'), opens, here);
  await jest.advanceTimersByTimeAsync(5000);
  expect(payments.getAwaited()).toEqual([]);
  standing = 'paid';
  await jest.advanceTimersByTimeAsync(2000);
  expect(told).toEqual(['paid']);
});

// The pauses of 0, 1200, 3500 and 7000 ms put looks at 0, 1200 and 4700 within the first 5000. The
// second call cuts the running pause short for the fourth look and sets `looks` to 1, so three
// more follow: seven in all.
test('whoever asks again is answered at once, and for as long as the first time', async () => {
  await kept.save(begin('coffee'));
  void payments.lookAround();
  await jest.advanceTimersByTimeAsync(5000);
  expect(lookUp).toHaveBeenCalledTimes(3);
  void payments.lookAround();
  await jest.advanceTimersByTimeAsync(0);
  expect(lookUp).toHaveBeenCalledTimes(4);
  await jest.advanceTimersByTimeAsync(20_000);
  expect(lookUp).toHaveBeenCalledTimes(7);
});

test('nobody is asked, and nothing told, once the session has ended', async () => {
  await payments.handOver(begin('coffee'), opens, here);
  await logout();
  await jest.advanceTimersByTimeAsync(120_000);
  expect(lookUp).not.toHaveBeenCalled();
  expect(told).toEqual([]);
});

// The answer `paid` arrives after the logout. `tell` compares the payment's owner with the
// session's user and returns before `tellPaid`.
test('a press whose session ends while the platform is asked is told nothing', async () => {
  const payment = begin('tea');
  await kept.save(payment);
  lookUp.mockImplementationOnce(async () => {
    await logout();
    return { standing: 'paid' };
  });
  await payments.lookForPress(payment);
  expect(told).toEqual([]);
});

// A yes is saved as `isAccepted`, a no isn't, so the second `mayPay` asks again and the third
// doesn't. `handOver` clears the flag, hence the third question. `isSame` skips the question
// without saving anything.
test('people decide about an open payment once, until it is handed over again', async () => {
  const payment = begin('coffee');
  await kept.save(payment);
  const mayPay = async () => payments.mayPayBeside(here, await kept.list());
  expect(await payments.mayPayBeside(here, [payment], () => true)).toBe(true);
  expect(mayPayAgain).not.toHaveBeenCalled();
  mayPayAgain.mockResolvedValueOnce(false);
  expect(await mayPay()).toBe(false);
  expect(await mayPay()).toBe(true);
  expect(await mayPay()).toBe(true);
  expect(mayPayAgain).toHaveBeenCalledTimes(2);
  await payments.handOver(payment, opens, here);
  await mayPay();
  expect(mayPayAgain).toHaveBeenCalledTimes(3);
  standing = 'paid';
  expect(await mayPay()).toBe(false);
});

const forgetAll = async () => void (await Promise.all((await kept.list()).map(kept.remove)));

// `wentThroughSince` looks again after the yes. In the first row the payment is still kept, so
// `end` tells it. In the second it is gone from the store: `end` stays silent and
// `wentThroughSince` tells it. In the third, being gone is enough to refuse, with nothing to tell.
test.each([
  ['and this look finds it', 'paid', async () => {}, ['paid']],
  ['and was told of elsewhere', 'paid', forgetAll, ['paid']],
  ['and was forgotten elsewhere', 'open', forgetAll, []],
] as const)('what ends while people are asked about it is not paid again, %s', async (_how, end, goOn, words) => {
  const payment = begin('coffee');
  await kept.save(payment);
  mayPayAgain.mockImplementationOnce(async () => {
    standing = end;
    await goOn();
    return true;
  });
  expect(await payments.mayPayBeside(here, [payment])).toBe(false);
  expect(told).toEqual(words);
});

// `kept` still lists the payment after the other store has removed it. With an empty list,
// `mayPayBeside` would ask nobody and return true.
test('what another window has told people of, and forgotten, is still looked up before this one pays again', async () => {
  const payment = begin('coffee');
  await kept.save(payment);
  const otherWindow = createUnconfirmedStore<Bought>('@test:payments');
  await otherWindow.remove(payment);
  expect(await otherWindow.list()).toEqual([]);
  standing = 'paid';
  expect(await payments.mayPayBeside(here, await kept.list())).toBe(false);
  expect(told).toEqual(['paid']);
  expect(await isOpen()).toBe(false);
});

// After 30 days `look` would forget an open payment, but `holdsSomething` is true for "coupons"
// and prevents it. Only the platform's `closed` removes it.
test('what keeps coupons from people is never given up while it is open', async () => {
  const payment = { ...begin('coffee with coupons'), begunAt: Date.now() - 30 * DAY_MS };
  await kept.save(payment);
  expect(await payments.look(payment)).toEqual({ standing: 'open' });
  expect(await isOpen()).toBe(true);
  standing = 'closed';
  await payments.look(payment);
  expect(await isOpen()).toBe(false);
});

// One millisecond past the day: at exactly `DAY_MS` it would still be kept. `look` forgets it and
// returns `closed` although `lookUp` says `open`, so people aren't asked.
test('what nobody has paid for a day holds up no other payment', async () => {
  const payment = { ...begin('coffee'), begunAt: Date.now() - DAY_MS - 1 };
  await kept.save(payment);
  expect(await payments.mayPayBeside(here, [payment])).toBe(true);
  expect(mayPayAgain).not.toHaveBeenCalled();
  expect(await isOpen()).toBe(false);
});
