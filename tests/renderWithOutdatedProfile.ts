import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { UserProfile } from '../src/api/account/profile';
import { apiService } from '../src/api/ApiService';
import { useAppNavigation } from '../src/services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../src/services/navigation/useIsScreenVisible';
import { useAuth } from '../src/services/session/AuthContext';
import { store } from '../src/store/store';
import { setUserProfile } from '../src/store/user';

/**
 * Renders a hook for a user without a payment password, as the server still reports. If `hasJustSetPassword`, the app
 * already knows better. The test must mock the three hooks that this function replaces.
 */
export async function renderWithOutdatedProfile<T>(hasJustSetPassword: boolean, useHook: () => T) {
  const navigate = jest.fn();
  jest.mocked(useAppNavigation).mockReturnValue({ navigate } as unknown as ReturnType<typeof useAppNavigation>);
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'p' } as ReturnType<typeof useAuth>);
  const profile: UserProfile = { uuid: 'p', phone: '13800000001', hasPaymentPassword: false };
  const loadProfile = jest
    .spyOn(apiService, 'getUserProfile')
    .mockClear()
    .mockResolvedValue({ success: true, data: profile });
  store.dispatch(setUserProfile({ ...profile, hasPaymentPassword: hasJustSetPassword }));
  const { result } = renderHook(useHook);
  await waitFor(() => expect(loadProfile).toHaveBeenCalled());
  await act(async () => {});
  return { result, navigate };
}
