/*
 * Checks which phone number `useOwnPhoneCode` picks when the session and the profile may both have
 * one.
 */
import { renderHook } from '@testing-library/react-native';

import { useAuth } from '../../../services/session/AuthContext';
import { store } from '../../../store/store';
import { setUserProfile } from '../../../store/user';
import { useOwnPhoneCode } from './useOwnPhoneCode';

jest.mock('../../../services/session/AuthContext');

// The profile holds the number ending in 1 in both cases, so a result ending in 2 can only come
// from the session.
test.each([
  ['the number of the session', { phone: '13800000002' }, '13800000002'],
  ['the number in the profile if the session has none', null, '13800000001'],
])("sends the verification code to the user's own phone number: %s", (_which, userInfo, phone) => {
  jest.mocked(useAuth).mockReturnValue({ isLoggedIn: true, userInfo } as ReturnType<typeof useAuth>);
  store.dispatch(setUserProfile({ uuid: 'p', phone: '13800000001' }));
  expect(renderHook(() => useOwnPhoneCode()).result.current.getPhoneOrShowAlert()).toBe(phone);
});
