import { act, renderHook, waitFor } from '@testing-library/react-native';

import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY, USER_INFO_KEY } from '../../api/core/sessionKeys';
import { secureStorage } from '../../platform/secureStorage';
import { storage } from '../../platform/storage';
import { store } from '../../store/store';
import { setConsumerAccount, setUserProfile } from '../../store/user';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { useAuth, type AuthContextValue } from './AuthContext';
import { AuthProvider } from './AuthProvider';

const sandbox = sandboxForEachTest();
const chat = { im_uid: 'person-lin', im_token: 'signature' };
/** What the app's screens see. */
let screens: { readonly current: AuthContextValue };

const openApp = async () => {
  const app = renderHook(useAuth, { wrapper: AuthProvider });
  screens = app.result;
  await waitFor(() => expect(screens.current.isLoading).toBe(false));
  return app;
};

const signIn = async () => {
  const person = sandbox.platform.people.withPhone('13800000001')!;
  await act(() => screens.current.login(sandbox.platform.people.signIn(person), { phone: person.profile.phone }, chat));
  store.dispatch(setUserProfile(person.profile));
  store.dispatch(setConsumerAccount(person.account));
};

const storedKeys = async () =>
  Promise.all([
    secureStorage.getItem(TOKEN_KEY),
    storage.getItem(USER_INFO_KEY),
    storage.getItem(IM_UID_KEY),
    secureStorage.getItem(IM_TOKEN_KEY),
  ]);

const expectNothingLeft = async () => {
  expect(screens.current).toMatchObject({ isLoggedIn: false, token: null, userInfo: null });
  expect(await storedKeys()).toEqual([null, null, null, null]);
  expect(store.getState().user).toEqual({ profile: null, consumerAccount: null });
};

const navigate = jest.spyOn(rootNavigationRef, 'navigate').mockImplementation(() => {});
const isReady = jest.spyOn(rootNavigationRef, 'isReady');

// The end of a session is reported once in a while only: each test stands at a time of its own.
let clock = Date.now();
beforeEach(async () => {
  await Promise.all([secureStorage.removeItem(TOKEN_KEY), secureStorage.removeItem(IM_TOKEN_KEY)]);
  navigate.mockClear();
  isReady.mockReturnValue(true);
  clock += 100_000;
  jest.spyOn(Date, 'now').mockReturnValue(clock);
});

test('a session survives a restart, and ends without a trace', async () => {
  const firstRun = await openApp();
  expect(screens.current.isLoggedIn).toBe(false);
  await signIn();
  firstRun.unmount();

  await openApp();
  expect(screens.current).toMatchObject({ isLoggedIn: true, userInfo: { phone: '13800000001' } });
  await act(() => screens.current.logout());
  await expectNothingLeft();
  expect(navigate).not.toHaveBeenCalled();
});

test('a sign-in without a user record keeps the earlier one', async () => {
  await openApp();
  await signIn();
  await act(() => screens.current.login('other-token'));
  expect(screens.current).toMatchObject({ token: 'other-token', userInfo: { phone: '13800000001' } });
});

test('a stored user record that cannot be read counts as signed out, and stays for a later version', async () => {
  await secureStorage.setItem(TOKEN_KEY, 'token');
  await storage.setItem(USER_INFO_KEY, '{"phone":');
  await openApp();
  expect(screens.current.isLoggedIn).toBe(false);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('token');
});

test('a session that the server rejects ends everywhere and leads to the sign-in', async () => {
  await openApp();
  await signIn();
  // A part of the app brings a provider of its own and closes again.
  renderHook(useAuth, { wrapper: AuthProvider }).unmount();

  sandbox.platform.people.endSessions(sandbox.platform.people.withPhone('13800000001')!);
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login'));
  await expectNothingLeft();
});

test('the sign-in opens as soon as there is a navigation to open it', async () => {
  await openApp();
  await signIn();
  isReady.mockReturnValueOnce(false);
  sandbox.platform.faked.add({ status: 401 });
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledTimes(1));
});
