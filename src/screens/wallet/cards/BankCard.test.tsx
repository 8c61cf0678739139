/*
 * Tests the bank card screen for two decisions: whether a user may add a card, and which message
 * follows a refused payment password. The screen's hooks are mocked, while the two API calls are
 * replaced by spies, so the screen's own logic between them really runs.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { apiService } from '../../../api/ApiService';
import { useRevealWithPassword } from '../../../domains/money/useRevealWithPassword';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { BankCard } from './BankCard';
import { useBankCards } from './useBankCards';

jest.mock('../../../domains/money/useRevealWithPassword');
jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');
jest.mock('./useBankCards');

/**
 * Stands for opening the add screen. It's shared by the setup and the first test, which checks
 * that it was called.
 */
const add = jest.fn();

beforeEach(() => {
  jest.mocked(useRevealWithPassword).mockReturnValue({} as ReturnType<typeof useRevealWithPassword>);
  // The screen asks isFocused after its request and gives up if the answer is false, so the mock
  // must return true.
  const navigation = { isFocused: () => true } as ReturnType<typeof useAppNavigation>;
  jest.mocked(useAppNavigation).mockReturnValue(navigation);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  // The list is empty twice: screenData.data must be defined for the content to appear, and list
  // leads to the empty state.
  const cards = { screenData: { data: { list: [] } }, list: [], add } as unknown as ReturnType<typeof useBankCards>;
  jest.mocked(useBankCards).mockReturnValue(cards);
  // The first request says "none" and later ones say "success", as if the user had completed the
  // verification in between.
  jest
    .spyOn(apiService, 'getRealnameAuthStatus')
    .mockResolvedValueOnce({ success: true, data: { status: 'none' } } as never)
    .mockResolvedValue({ success: true, data: { status: 'success' } } as never);
});

// The text appears both in the notice and in the empty state, hence findAllByText. The press then
// loads the status again, and "success" leads to add instead of the question.
test('lets a user add a bank card right after their identity was verified', async () => {
  render(<BankCard />);
  await screen.findAllByText('完成实名认证后可添加银行卡');
  await act(async () => fireEvent.press(screen.getByLabelText('添加银行卡')));
  expect(add).toHaveBeenCalled();
});

// The second row has no server message, so the screen's own text is expected.
test.each([
  ['支付密码已锁定，请3小时后再试', '支付密码已锁定，请3小时后再试'],
  [undefined, '支付密码错误，请重新输入'],
])('shows why the server has refused the payment password: %s → %s', async (message, refusal) => {
  jest.spyOn(apiService, 'verifyPaymentPassword').mockResolvedValue({ success: false, message });
  render(<BankCard />);
  // Takes the check function that the screen gave to the mocked hook, so it can be called without
  // typing into the prompt.
  const check = jest.mocked(useRevealWithPassword).mock.lastCall![0];
  await act(async () => expect(await check('123456', { id: 1 })).toEqual({ refusal }));
});
