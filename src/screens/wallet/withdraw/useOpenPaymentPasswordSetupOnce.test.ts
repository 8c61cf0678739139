import { act, renderHook, waitFor } from '@testing-library/react-native';

import type { UserProfile } from '../../../api/account/profile';
import { apiService } from '../../../api/ApiService';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useAuth } from '../../../services/session/AuthContext';
import { store } from '../../../store/store';
import { setUserProfile } from '../../../store/user';
import { useOpenPaymentPasswordSetupOnce } from './useOpenPaymentPasswordSetupOnce';

jest.mock('../../../services/navigation/useAppNavigation');
jest.mock('../../../services/navigation/useIsScreenVisible');
jest.mock('../../../services/session/AuthContext');

test.each([
  ['the password was just set', true, 0],
  ['there is no password', false, 1],
])(
  'opens the payment password setup before a withdrawal only if it is needed: %s',
  async (_what, hasPaymentPassword, openedCount) => {
    const navigate = jest.fn();
    jest.mocked(useAppNavigation).mockReturnValue({ navigate } as unknown as ReturnType<typeof useAppNavigation>);
    jest.mocked(useIsScreenVisible).mockReturnValue(true);
    jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userKey: 'p' } as ReturnType<typeof useAuth>);
    const profile: UserProfile = { uuid: 'p', phone: '13800000001', hasPaymentPassword: false };
    const loadProfile = jest
      .spyOn(apiService, 'getUserProfile')
      .mockClear()
      .mockResolvedValue({ success: true, data: profile });
    store.dispatch(setUserProfile({ ...profile, hasPaymentPassword }));
    renderHook(() => useOpenPaymentPasswordSetupOnce(false));
    await waitFor(() => expect(loadProfile).toHaveBeenCalled());
    await act(async () => {});
    expect(navigate).toHaveBeenCalledTimes(openedCount);
  },
);
