import { act, renderHook, waitFor } from '@testing-library/react-native';

import { CounterOrders } from '../../../../sandbox/payment/CounterOrders';
import { counters, shareOf } from '../../../../tests/counters';
import { sandboxForEachTest } from '../../../../tests/sandboxForEachTest';
import { showAlert } from '../../../platform/alerts/alert';
import type { CounterPayment } from '../../../services/payment/begunPayments';
import { counterPayments } from '../../../services/payment/counterPayments';
import { requestPayment } from '../../../services/payment/requestPayment';
import { login } from '../../../services/session/session';
import { usePresentPayment } from './usePresentPayment';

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

const openCashier = () => renderHook(() => usePresentPayment(share, '慢时光咖啡')).result.current;
type Cashier = ReturnType<typeof openCashier>;

const answerWith = (words?: string) =>
  jest.mocked(showAlert).mockImplementationOnce((_title, _text, buttons, options) => {
    const button = buttons!.find(({ text }) => text === words);
    if (button) button.onPress!();
    else options!.onDismiss!();
  });

beforeEach(async () => {
  jest.mocked(showAlert).mockReset();
  mockNavigation.replace.mockReset();
  mockNavigation.isFocused.mockReset().mockReturnValue(true);
  await login(sandbox.platform.people.signIn(lin()), { phone: '13800000001' });
});

test.each([
  ['to the cashier, where people wait for it', 'its result', () => {}],
  ['when they have typed the next sum', 'an alert', ({ moveOn }: Cashier) => moveOn()],
  ['when they have pressed for the next one', 'an alert', ({ mayBegin }: Cashier) => mayBegin(byCoupons)],
  ['under another screen', 'an alert', () => void mockNavigation.isFocused.mockReturnValue(false)],
])('money that comes %s ends in %s', async (_when, end, goOn) => {
  const cashier = openCashier();
  await act(async () => {
    await counterPayments.handOver(await cashier.begin(byWechat), async () => {});
    await goOn(cashier);
    const orders = sandbox.platform.of(CounterOrders);
    orders.pay(orders.open({ person: lin(), shop, amount: 25, coupons: 0, method: 'wechat' }, 'in WeChat'));
    await counterPayments.lookAround();
  });
  if (end === 'its result') {
    await waitFor(() => expect(mockNavigation.replace).toHaveBeenCalledTimes(1));
    expect(showAlert).not.toHaveBeenCalled();
  } else {
    await waitFor(() => expect(jest.mocked(showAlert).mock.lastCall?.[0]).toBe('上一笔付款已成功'));
    expect(mockNavigation.replace).not.toHaveBeenCalled();
  }
});

test.each([
  ['the same cashier', undefined, 'the same payment'],
  ['a new cashier', '同一笔，继续付款', 'the same payment'],
  ['a new cashier', '再付一笔', 'another payment'],
  ['a new cashier', 'nothing', 'no payment'],
])('after a lost answer, a press in %s that is answered with "%s" begins %s', async (where, words, begins) => {
  const first = openCashier();
  sandbox.platform.faked.add({ path: '/api/pay/offline', status: 504, times: 1 });
  const lost = await first.begin(byCoupons);
  await requestPayment(lost);
  const cashier = where === 'the same cashier' ? first : openCashier();
  if (words) answerWith(words);
  expect(await cashier.mayBegin(byCoupons)).toBe(begins !== 'no payment');
  expect(jest.mocked(showAlert).mock.calls.map(([title]) => title)).toEqual(words ? ['上一笔付款结果未知'] : []);
  const { requestId } = await cashier.begin(byCoupons);
  expect(requestId === lost.requestId).toBe(begins === 'the same payment');
});
