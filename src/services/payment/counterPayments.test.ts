/*
 * Checks what the app asks before a new payment while an earlier Alipay payment has brought no
 * money, and what each answer does to the earlier order. A test opens a payment of a given age,
 * prepares the button to press with `answerWith`, and then calls `mayPay`. The answer must be
 * prepared first, because the mocked dialog presses nothing by itself.
 */
import { waitFor } from '@testing-library/react-native';

import { CounterOrders, type CounterOrder } from '../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../tests/counters';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { showAlert } from '../../platform/alerts/alert';
import { openRoute } from '../navigation/openRoute';
import { login } from '../session/session';
import { beginPayment, begunPayments, type CounterPayment } from './begunPayments';
import { counterPayments } from './counterPayments';

jest.mock('../../platform/alerts/alert', () => ({ showAlert: jest.fn() }));
jest.mock('../navigation/openRoute', () => ({ openRoute: jest.fn() }));

const sandbox = sandboxForEachTest();
const coffee: CounterPayment = { kind: 'aggregate', share: shareOf(counters.takesCoupons), amount: 25 };
const MINUTE = 60_000;

const asked = () => jest.mocked(showAlert).mock.calls.map(([title]) => title);
/**
 * Answers one dialog only. `before` runs while the dialog is open, just ahead of the button.
 */
const answerWith = (words: string, before = () => {}) =>
  jest.mocked(showAlert).mockImplementationOnce((_title, _text, buttons) => {
    before();
    buttons!.find(({ text }) => text === words)!.onPress!();
  });
const mayPay = async () => counterPayments.mayPayBeside(await begunPayments.list());

let order: CounterOrder;
/** Alipay was opened with it, and no money has come since. */
async function openAlipay(minutesAgo: number): Promise<void> {
  const begun = beginPayment(coffee, { shop: '慢时光咖啡', ordersBefore: [] });
  const person = sandbox.platform.people.withPhone('13800000001')!;
  const made = { person, shop: counters.takesCoupons, amount: 25, coupons: 0, method: 'alipay' } as const;
  order = sandbox.platform.of(CounterOrders).open(made, begun.requestId);
  const thing = { ...begun.thing, orderNo: order.orderNo, stage: 'open' as const };
  // Dates the payment back instead of moving the clock: for 10 minutes, `sentAt` lies 600,000 ms
  // in the past.
  await begunPayments.keep({ ...begun, thing, sentAt: Date.now() - minutesAgo * MINUTE });
}

beforeEach(async () => {
  // `mockReset` also drops an answer that a test prepared but didn't use, which `mockClear` would
  // leave for the next test.
  jest.mocked(showAlert).mockReset();
  jest.mocked(openRoute).mockClear();
  const { people } = sandbox.platform;
  await login(people.signIn(people.withPhone('13800000001')!), { phone: '13800000001' });
});

// The age picks the dialog: the first title at 1 minute, the second at 10 and 600. Only the answer
// that cancels closes the order.
test.each([
  [1, '刚才的付款还在确认', '再付一笔', true, 'pending'],
  [1, '刚才的付款还在确认', '查看结果', false, 'pending'],
  [10, '上一笔一直没有付款', '取消上一笔，继续付款', true, 'closed'],
  [600, '上一笔一直没有付款', '暂不付款', false, 'pending'],
])(
  '%i minutes after a payment without money, "%s" is answered with "%s"',
  async (minutes, title, words, may, state) => {
    await openAlipay(minutes);
    answerWith(words);
    expect(await mayPay()).toBe(may);
    expect(asked()).toEqual([title]);
    expect(order.state).toBe(state);
    expect(jest.mocked(openRoute).mock.calls.map(([, params]) => params)).toEqual(
      words === '查看结果'
        ? [expect.objectContaining({ orderNo: order.orderNo, cashierIsAt: 'the next payment' })]
        : [],
    );
    // What they have said holds, also for the next run.
    if (may) expect(await mayPay()).toBe(true);
    expect(asked()).toEqual([title]);
  },
);

test.each([
  [1, '再付一笔'],
  [60, '取消上一笔，继续付款'],
])('money that comes %i minutes later, while people answer "%s", is told first', async (minutes, words) => {
  await openAlipay(minutes);
  // The money arrives while the dialog is open, so even an answer that allows the next payment in
  // the table above must now give false.
  answerWith(words, () => sandbox.platform.of(CounterOrders).pay(order));
  expect(await mayPay()).toBe(false);
  await waitFor(() => expect(asked().at(-1)).toBe('上一笔付款已成功'));
  expect(jest.mocked(showAlert).mock.lastCall![1]).toContain('如果要付另一笔，请再点一次付款');
  expect(order.state).toBe('paid');
});
