/*
 * Checks that a session still being restored isn't taken for a signed-out user.
 */
import { renderHook } from '@testing-library/react-native';

import { openRoute } from '../../services/navigation/openRoute';
import { useAuth } from '../../services/session/AuthContext';
import { useOpenOrLogin } from './useOpenOrLogin';

jest.mock('../../services/session/AuthContext');
jest.mock('../../services/navigation/openRoute');
jest.mock('../../services/navigation/useAppNavigation', () => ({ useAppNavigation: () => ({ navigate: () => {} }) }));

test('opens the settings instead of the login screen while the stored session is still loading', () => {
  // `isLoggedIn` is false here, as it is for a signed-out user; only `isLoading` tells the two
  // apart.
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: false, isLoading: true } as ReturnType<typeof useAuth>);
  renderHook(() => useOpenOrLogin()).result.current('Settings');
  expect(openRoute).toHaveBeenCalledWith('Settings');
});
