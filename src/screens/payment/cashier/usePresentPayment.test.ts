/*
 * Exercises usePresentPayment against a sandbox platform, to prove that a press leads to one
 * payment, a question or an alert, and not to a second charge. A rendered hook stands for one
 * cashier window; the windows of a test share the stored payments, while each keeps its own
 * present payment and list of known ones. Tests press with mayBegin, then let the payment leave
 * with begin, and control time, lost answers and the replies to alerts from outside. Replies must
 * be queued before the call that asks, and the end is read from request ids, alert titles and
 * navigation.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../../tests/counters';
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { showAlert } from '../../../platform/alerts/alert';
import {
  begunPayments,
  updatePayment,
  type BegunPayment,
  type CounterPayment,
} from '../../../services/payment/begunPayments';
import { counterPayments, settleOrder } from '../../../services/payment/counterPayments';
import { keepInHand } from '../../../services/payment/inHand';
import { requestPayment } from '../../../services/payment/requestPayment';
import { login } from '../../../services/session/session';
import { usePresentPayment } from './usePresentPayment';

/**
 * Jest hoists mock calls above the imports and lets their factories use outer variables whose
 * names begin with "mock". The inner arrow reads this object only once a hook runs, when it has
 * been initialised.
 */
const mockNavigation = { isFocused: jest.fn(() => true), replace: jest.fn() };
jest.mock('../../../services/navigation/useAppNavigation', () => ({ useAppNavigation: () => mockNavigation }));
// It looks around only when it is told to.
jest.mock('../../../services/navigation/useInFront', () => ({ useInFront: () => false }));
jest.mock('../../../platform/alerts/alert', () => ({ showAlert: jest.fn() }));

const sandbox = sandboxForEachTest();
const shop = counters.takesCoupons;
const share = shareOf(shop);
const byWechat: CounterPayment = { kind: 'wechat', share, amount: 25 };
const byCoupons: CounterPayment = { kind: 'coupon', share, amount: 25 };
const lin = () => sandbox.platform.people.withPhone('13800000001')!;

/**
 * The result is taken once and never refreshed. That suffices because the hook keeps its state in
 * refs, which the returned functions read when called.
 */
const openCashier = () => renderHook(() => usePresentPayment(share, '慢时光咖啡')).result.current;
type Cashier = ReturnType<typeof openCashier>;

/**
 * Queues the reply to one future alert. Words that match no button, such as 'nothing', or none at
 * all, dismiss it instead.
 */
const answerWith = (words?: string) =>
  jest.mocked(showAlert).mockImplementationOnce((_title, _text, buttons, options) => {
    const button = buttons!.find(({ text }) => text === words);
    if (button) button.onPress!();
    else options!.onDismiss!();
  });

// mockReset also drops queued replies that a test left unused, and strips isFocused of its return
// value. Without setting true again, isHere would be false and mayBegin would refuse everything.
beforeEach(async () => {
  jest.mocked(showAlert).mockReset();
  mockNavigation.replace.mockReset();
  mockNavigation.isFocused.mockReset().mockReturnValue(true);
  await login(sandbox.platform.people.signIn(lin()), { phone: '13800000001' });
});

// The third column runs after WeChat has taken over and before the money arrives, so it decides
// whether the payment is still the present one by then.
test.each([
  ['to the cashier, where people wait for it', 'its result', () => {}],
  ['when they have typed the next sum', 'an alert', ({ moveOn }: Cashier) => moveOn()],
  [
    'when they have pressed for the next one',
    'an alert',
    ({ mayBegin }: Cashier) => {
      answerWith('没有付款，继续支付');
      return mayBegin(byCoupons);
    },
  ],
  ['under another screen', 'an alert', () => void mockNavigation.isFocused.mockReturnValue(false)],
])('money that comes %s ends in %s', async (_when, end, goOn) => {
  const cashier = openCashier();
  await act(async () => {
    await counterPayments.handOver((await cashier.begin(byWechat))!, async () => {});
    await goOn(cashier);
    const orders = sandbox.platform.of(CounterOrders);
    // The order is made and paid on the platform itself, so the app learns of it only by looking
    // around.
    orders.pay(orders.open({ person: lin(), shop, amount: 25, coupons: 0, method: 'wechat' }, 'in WeChat'));
    await counterPayments.lookAround();
  });
  if (end === 'its result') {
    await waitFor(() => expect(mockNavigation.replace).toHaveBeenCalledTimes(1));
    expect(showAlert).not.toHaveBeenCalled();
  } else {
    // The last call counts, because the case that presses again has had a question before this
    // alert.
    await waitFor(() => expect(jest.mocked(showAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
    expect(mockNavigation.replace).not.toHaveBeenCalled();
  }
});

/** Its answer is lost, and nobody can say yet whether it was paid. */
async function loseAnswer(cashier: Cashier): Promise<BegunPayment> {
  // Only one request fails, so later ones reach the platform again.
  sandbox.platform.faked.add({ path: '/api/pay/offline', status: 504, times: 1 });
  await cashier.mayBegin(byCoupons);
  const lost = (await cashier.begin(byCoupons))!;
  await requestPayment(lost);
  return lost;
}

const MINUTE = 60_000;
const ASKED = '刚才的付款还没确认';

// Columns are the place, the minutes since the loss, the reply, and what begins. An undefined
// reply means that no question may appear: one minute in the same cashier passes silently, three
// minutes do not.
test.each([
  ['in the same cashier', 1, undefined, 'the same payment'],
  ['in the same cashier', 3, '还是刚才那笔，不会重复扣款', 'the same payment'],
  ['in the same cashier, with the sum typed again,', 1, '另一笔新消费', 'another payment'],
  ['in a new cashier', 1, '还是刚才那笔，不会重复扣款', 'the same payment'],
  ['in a new cashier', 1, '另一笔新消费', 'another payment'],
  ['in a new cashier', 1, 'nothing', 'no payment'],
])(
  'after a lost answer, a press %s %i minutes later, answered with "%s", begins %s',
  async (where, minutes, words, begins) => {
    const first = openCashier();
    const lost = await loseAnswer(first);
    // Typing the sum again clears the present payment, so the press is no longer taken as a
    // repeat, even after one minute.
    if (where.includes('typed')) first.moveOn();
    const cashier = where.includes('new') ? openCashier() : first;
    if (words) answerWith(words);
    // A slow platform may still be at it.
    sandbox.platform.faked.add({ path: '/user/offline-orders', status: 504 });
    // The argument still reads the real time, as a fresh spy calls through. The clock then stands
    // still, 180,000 ms ahead for three minutes, and must be restored for the tests that follow.
    const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + minutes * MINUTE);
    expect(await cashier.mayBegin(byCoupons)).toBe(begins !== 'no payment');
    expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual(words ? [ASKED] : []);
    if (begins !== 'no payment') {
      const begun = await cashier.begin(byCoupons);
      expect(begun!.requestId === lost.requestId).toBe(begins === 'the same payment');
    }
    clock.mockRestore();
  },
);

test('a press in a new cashier waits for the answer to what has left the last one', async () => {
  const first = openCashier();
  await first.mayBegin(byCoupons);
  const begun = (await first.begin(byCoupons))!;
  sandbox.platform.faked.add({ path: '/api/pay/offline/coupon', delayMs: 500 });
  // Deliberately not awaited: the answer takes 500 ms and is still out when the next cashier
  // presses. That press waits for it although it goes by WeChat, since mayBegin compares sums,
  // here 25 and 25.
  void keepInHand(begun, () => requestPayment(begun));
  first.moveOn();
  expect(await openCashier().mayBegin(byWechat)).toBe(false);
  await waitFor(() => expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual(['上一笔付款已成功']));
});

test('whoever leaves the phone with the password sheet open is asked again, rather than pays twice', async () => {
  const cashier = openCashier();
  await loseAnswer(cashier);
  expect(await cashier.mayBegin(byCoupons)).toBe(true);
  sandbox.platform.faked.add({ path: '/user/offline-orders', status: 504 });
  // The press was allowed while the loss was fresh. Twelve minutes later the payment can't be
  // repeated unasked, so begin treats it as news and has to ask; dismissing the question yields
  // undefined.
  const clock = jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 12 * MINUTE);
  answerWith('nothing');
  expect(await cashier.begin(byCoupons)).toBeUndefined();
  expect(showAlert).toHaveBeenCalledTimes(1);
  clock.mockRestore();
});

test('of two windows that pay the same at the same moment, one asks', async () => {
  const windows = [openCashier(), openCashier()];
  // Both press before either begins, so neither knows the other's payment. The lock in begin lets
  // one go first; the second finds an unknown id, asks, and on "the same" adopts that payment.
  for (const cashier of windows) expect(await cashier.mayBegin(byCoupons)).toBe(true);
  answerWith('还是刚才那笔，不会重复扣款');
  const begun = await Promise.all(windows.map((cashier) => cashier.begin(byCoupons)));
  expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual([ASKED]);
  expect(begun[0]!.requestId).toBe(begun[1]!.requestId);
});

test('what is paid again stays the same payment, whatever another window begins meanwhile', async () => {
  const [here, elsewhere] = [openCashier(), openCashier()];
  const lost = await loseAnswer(here);
  expect(await here.mayBegin(byCoupons)).toBe(true);
  answerWith('另一笔新消费');
  // This window never pressed, so the lost payment is news to it and takes the first reply. Its
  // own payment of 12 is in turn news to the other window, which takes the second.
  await elsewhere.begin({ kind: 'wechat', share, amount: 12 });
  answerWith('没有付款，继续支付');
  // "Another" refers to the payment of 12 here. As the lost one is not among those asked about, it
  // stays present and keeps its id.
  expect((await here.begin(byCoupons))!.requestId).toBe(lost.requestId);
});

test('a payment in WeChat that no list shows yet is asked about, also in another window', async () => {
  const windows = [openCashier(), openCashier()];
  for (const cashier of windows) expect(await cashier.mayBegin(byWechat)).toBe(true);
  expect(await windows[0]!.begin(byWechat)).toBeDefined();
  answerWith('nothing');
  expect(await windows[1]!.begin(byWechat)).toBeUndefined();
  expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual(['这笔付款还没有结果']);
});

test('what another window has opened Alipay with meanwhile is not paid once more by whoever has called it the same', async () => {
  const [elsewhere, here] = [openCashier(), openCashier()];
  const byAlipay: CounterPayment = { kind: 'aggregate', share, amount: 25 };
  await elsewhere.mayBegin(byAlipay);
  const begun = (await elsewhere.begin(byAlipay))!;
  // Both windows share one navigation mock. Having moved on, this one can't show the result, so
  // the single replace below comes from the other.
  elsewhere.moveOn();
  expect(await here.mayBegin(byAlipay)).toBe(true);
  const { data } = await requestPayment(begun);
  // Once Alipay is open the payment can't simply be sent again, so begin reports it as news
  // although it is the present one.
  await updatePayment(begun, { stage: 'open' });
  const orders = sandbox.platform.of(CounterOrders);
  orders.pay(orders.numbered(data!.order_no)!);
  expect(await here.begin(byAlipay)).toBeUndefined();
  await waitFor(() => expect(mockNavigation.replace).toHaveBeenCalledTimes(1));
});

test('what another window has paid, and shown, since the press is not paid once more', async () => {
  const [here, elsewhere] = [openCashier(), openCashier()];
  for (const cashier of [here, elsewhere]) await cashier.mayBegin(byCoupons);
  const { data } = await requestPayment((await elsewhere.begin(byCoupons))!);
  await settleOrder(data!.order_no);
  elsewhere.moveOn();
  // With the list empty, begin can learn of this payment only from those that have ended, where
  // its id is missing from what was known at the press.
  expect(await begunPayments.list()).toEqual([]);
  expect(await here.begin(byCoupons)).toBeUndefined();
  await waitFor(() => expect(jest.mocked(showAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
});
