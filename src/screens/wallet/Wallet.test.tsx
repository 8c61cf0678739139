/*
 * Presses the bank card button before the account has loaded, then answers the request and checks
 * what follows. Each case sets the page the user is on when the answer comes, and the answer
 * itself. The bank cards may open, or a failure be shown, only if that still suits the situation.
 */
import { act, fireEvent, render } from '@testing-library/react-native';

import type { ConsumerAccount } from '../../api/account/profile';
import { apiService } from '../../api/ApiService';
import type { ApiResult } from '../../api/core/ApiResult';
import { presentAlert } from '../../platform/alerts/alert';
import { setCurrentPageGetter } from '../../platform/alerts/dialogValidity';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { login } from '../../services/session/session';
import { store } from '../../store/store';
import { clearConsumerAccount } from '../../store/user';
import { Wallet } from './Wallet';

jest.mock('../../platform/alerts/alert', () => ({ presentAlert: jest.fn() }));
jest.mock('../../services/navigation/useAppNavigation');
jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

/**
 * The flag comes as the number 1, and the other fields of the account are left out.
 */
const TALENT = { success: true, data: { is_recommender: 1 } as unknown as ConsumerAccount };

// The columns are the description, the page at the time of the answer, the answer, the routes
// opened and the alert texts.
test.each([
  ['the user is still in the wallet', 'Wallet', TALENT, ['BankCard'], []],
  ['not if the user has opened another page', 'Coupon', TALENT, [], []],
  [
    'shows the reason if loading fails',
    'Wallet',
    { success: false, message: '系统繁忙，请稍后再试' },
    [],
    ['系统繁忙，请稍后再试'],
  ],
  [
    'shows no error over the sign-in screen',
    'Wallet',
    { success: false, message: '登录已过期，请重新登录', requiresLogin: true },
    [],
    [],
  ],
])('opens the bank cards once the account has loaded: %s', async (_what, page, response, opened, alerts) => {
  await login('token', { phone: '13800000001' });
  const navigate = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ navigate } as never);
  jest.mocked(useIsScreenVisible).mockReturnValue(false);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  jest.mocked(presentAlert).mockClear();
  // The cases share one store, so an account from an earlier case must not be there when the
  // button is pressed.
  store.dispatch(clearConsumerAccount());
  // Replaced as soon as the promise below is created. The request then stays open until the test
  // calls this function.
  let sendResponse = (_answer: ApiResult<ConsumerAccount>) => {};
  jest.spyOn(apiService, 'getConsumerAccount').mockReturnValue(new Promise((resolve) => (sendResponse = resolve)));
  setCurrentPageGetter(() => 'Wallet');
  const wallet = render(<Wallet />);
  fireEvent.press(wallet.getByLabelText('银行卡'));
  // Changed after the press but before the answer. This order imitates a user who moves on while
  // the account loads.
  setCurrentPageGetter(() => page);
  // `act` waits until the work that follows the answer has been done. Without it, the checks could
  // run too early.
  await act(async () => sendResponse(response));
  expect(navigate.mock.calls.map(([name]) => name)).toEqual(opened);
  // The second argument of an alert is its text. The title isn't checked.
  expect(jest.mocked(presentAlert).mock.calls.map(([, text]) => text)).toEqual(alerts);
});
