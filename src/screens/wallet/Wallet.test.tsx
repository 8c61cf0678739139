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

const TALENT = { success: true, data: { is_recommender: 1 } as unknown as ConsumerAccount };

test.each([
  ['for whoever waits for it', 'Wallet', TALENT, ['BankCard'], []],
  ['over no other page', 'Coupon', TALENT, [], []],
  [
    'not, and people read why',
    'Wallet',
    { success: false, message: '系统繁忙，请稍后再试' },
    [],
    ['系统繁忙，请稍后再试'],
  ],
  [
    'not, and nothing is said over the sign-in',
    'Wallet',
    { success: false, message: '登录已过期，请重新登录', requiresLogin: true },
    [],
    [],
  ],
])('银行卡 opens %s', async (_what, page, answer, opened, told) => {
  await login('token', { phone: '13800000001' });
  const navigate = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ navigate } as never);
  jest.mocked(useIsScreenVisible).mockReturnValue(false);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  jest.mocked(presentAlert).mockClear();
  store.dispatch(clearConsumerAccount());
  let say = (_answer: ApiResult<ConsumerAccount>) => {};
  jest.spyOn(apiService, 'getConsumerAccount').mockReturnValue(new Promise((resolve) => (say = resolve)));
  setCurrentPageGetter(() => 'Wallet');
  const wallet = render(<Wallet />);
  fireEvent.press(wallet.getByLabelText('银行卡'));
  setCurrentPageGetter(() => page);
  await act(async () => say(answer));
  expect(navigate.mock.calls.map(([name]) => name)).toEqual(opened);
  expect(jest.mocked(presentAlert).mock.calls.map(([, text]) => text)).toEqual(told);
});
