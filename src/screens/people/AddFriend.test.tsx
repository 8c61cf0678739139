/*
 * Searches for a phone number with `searchUser` stubbed, and checks that the value of
 * `allowPhoneSearch` decides between two results: the user is shown without an alert, or stays
 * hidden and a single alert gives the reason.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { apiService } from '../../api/ApiService';
import { showAlert } from '../../platform/alerts/dialogs';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../services/session/AuthContext';
import { AddFriend } from './AddFriend';

jest.mock('../../components/page/Screen', () => ({ Screen: ({ children }: React.PropsWithChildren) => children }));
jest.mock('../../hooks/useOwnProfile', () => ({ useOwnProfile: () => ({}) }));
jest.mock('../../platform/alerts/dialogs', () => ({ showAlert: jest.fn() }));
jest.mock('../../services/navigation/useIsScreenVisible');
jest.mock('../../services/session/AuthContext');

// The rows of the table share this mock, so an alert from one row would otherwise be counted in
// the next.
beforeEach(() => void jest.mocked(showAlert).mockClear());

test.each([
  [false, false],
  [0, false],
  ['0', false],
  [1, true],
  [undefined, true],
])('finds a user by phone number only if they allow it: %j → %s', async (allowPhoneSearch, isFound) => {
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'lin' } as ReturnType<typeof useAuth>);
  const data = { uuid: 'chen', nickname: '陈姐', allowPhoneSearch };
  jest.spyOn(apiService, 'searchUser').mockResolvedValue({ success: true, data });
  render(<AddFriend />);
  // The text must pass the format check, or the search ends before it reaches `searchUser`.
  fireEvent.changeText(screen.getByPlaceholderText('请输入手机号'), '13800000002');
  // The async `act` lets the stubbed response and the state updates after it finish before the
  // screen is read.
  await act(async () => void fireEvent.press(screen.getByText('搜索')));
  expect(screen.queryByText('陈姐') !== null).toBe(isFound);
  const words = '该用户不允许通过手机号搜索添加好友';
  expect(jest.mocked(showAlert).mock.calls.map(([, , text]) => text)).toEqual(isFound ? [] : [words]);
});
