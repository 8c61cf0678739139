/*
 * Runs the provider against the sandbox server and checks the session from three sides: what the
 * screens get from `useAuth`, what the phone has stored, and what the store holds about the user.
 * A typical test opens the app, signs in, and then disturbs the session with a refused write, a
 * rejected token or a second user. Where a late write could bring an old session back, the test
 * has the provider read the storage again before it checks. `openApp` must come first, because it
 * sets the `screens` that the other helpers use.
 */
import AsyncStorage from '@react-native-async-storage/async-storage';
import { act, renderHook, waitFor } from '@testing-library/react-native';
import * as SecureStore from 'expo-secure-store';
import { Alert, AppState } from 'react-native';

import { Chat } from '../../../sandbox/chat/Chat';
import { TalentEarnings } from '../../../sandbox/talents/TalentEarnings';
import { sandboxForEachTest } from '../../../tests/sandboxForEachTest';
import { apiService } from '../../api/ApiService';
import { IM_TOKEN_KEY, IM_UID_KEY, TOKEN_KEY, USER_INFO_KEY } from '../../api/core/sessionKeys';
import { saveRenewedToken } from '../../api/core/sessionToken';
import { secureStorage } from '../../platform/storage/secureStorage';
import { storage } from '../../platform/storage/storage';
import { runWhenIdle } from '../../platform/view/runWhenIdle';
import { store } from '../../store/store';
import { setConsumerAccount, setUserProfile } from '../../store/user';
import { earlyListeners } from '../chat/earlyListeners';
import * as chatStartUp from '../chat/startUp';
import { openRoute } from '../navigation/openRoute';
import { rootNavigationRef } from '../navigation/rootNavigationRef';
import { completeSignIn } from '../signIn/completeSignIn';
import { useAuth, type AuthContextValue } from './AuthContext';
import { AuthProvider } from './AuthProvider';

const sandbox = sandboxForEachTest();
/** The session as the screens get it. */
let screens: { readonly current: AuthContextValue };

const openApp = async () => {
  const app = renderHook(useAuth, { wrapper: AuthProvider });
  // `result` is a live object: `current` changes with each render, so the helpers see the newest
  // session. A later `openApp` points `screens` at the new provider.
  screens = app.result;
  // Until the provider has read the storage, a signed-in user would look signed out.
  await waitFor(() => expect(screens.current.isLoading).toBe(false));
  return app;
};

const signIn = async () => {
  const { users } = sandbox.server;
  const chat = sandbox.server.getState(Chat);
  const user = users.findByPhone('13800000001')!;
  const { uuid, phone } = user.profile;
  // The uuid goes in as `im_uid`, not in the user info, which holds only the phone number. The
  // tests therefore expect `userInfo` without a uuid after this sign-in.
  const credentials = { im_uid: uuid, im_token: chat.clients.issueSignature(uuid) };
  await act(() => screens.current.login(users.createToken(user), { phone }, credentials));
  // Fills the store, so that `expectNothingLeft` can tell whether the sign-out has emptied it.
  store.dispatch(setUserProfile(user.profile));
  store.dispatch(setConsumerAccount({ ...user.account, ...sandbox.server.getState(TalentEarnings).getTotals(user) }));
};

const returnToApp = () => {
  // Takes the listeners from the recorded calls of the mock, because no real change of the app's
  // state happens in a test.
  const listeners = jest.mocked(AppState.addEventListener).mock.calls.map(([, listener]) => listener);
  for (const state of ['background', 'active'] as const) for (const listener of listeners) listener(state);
};

/**
 * The tests rely on this order: `slice(1)` leaves out the session token, and `slice(2)` leaves
 * only the two chat entries.
 */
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

// Replaces `openRoute` with a mock that does nothing, so the tests can see which screen would open
// without any navigation.
jest.mock('../navigation/openRoute');
const navigate = jest.mocked(openRoute);
const isReady = jest.spyOn(rootNavigationRef, 'isReady');

// The app reports the end of a session only once within a short time, so each test runs at a different time.
let clock = Date.now();
beforeEach(async () => {
  await Promise.all([secureStorage.removeItem(TOKEN_KEY), secureStorage.removeItem(IM_TOKEN_KEY)]);
  navigate.mockClear();
  isReady.mockReturnValue(true);
  // The time stands still within a test and is 100 seconds later in the next one.
  clock += 100_000;
  jest.spyOn(Date, 'now').mockReturnValue(clock);
});

test('keeps the user signed in after a restart', async () => {
  const firstRun = await openApp();
  expect(screens.current.isLoggedIn).toBe(false);
  await signIn();
  // Unmounting and mounting the provider again stands for the restart. The modules stay loaded,
  // unlike in the tests of `endSessionOnClose`.
  firstRun.unmount();

  await openApp();
  expect(screens.current).toMatchObject({ isLoggedIn: true, userInfo: { phone: '13800000001' } });
  await act(() => screens.current.logout());
  await expectNothingLeft();
  // A user who signs out on purpose isn't sent to the sign-in screen. That happens only if the
  // server ends the session.
  expect(navigate).not.toHaveBeenCalled();
});

test('signs the user in although the phone is full', async () => {
  await openApp();
  const full = new Error('The quota has been exceeded.');
  const writes = [jest.spyOn(AsyncStorage, 'setItem'), jest.spyOn(SecureStore, 'setItemAsync')];
  // In each of the two storages, the first two writes fail and later ones work again.
  for (const write of writes) write.mockRejectedValueOnce(full).mockRejectedValueOnce(full);
  await signIn();
  // The request succeeds only with a valid token, so this shows that the session is usable and not
  // merely displayed.
  expect((await act(() => apiService.updateProfile({ nickname: '晓雨' }))).success).toBe(true);
  expect(screens.current).toMatchObject({ isLoggedIn: true, userInfo: { phone: '13800000001' } });
  await act(() => screens.current.logout());
  await expectNothingLeft();
});

test('keeps the known phone number after a sign-in that returns only a token', async () => {
  await openApp();
  await signIn();
  // Nothing in this call says whose token it is, so the user counts as the same one and the user
  // info stays.
  await act(() => screens.current.login('other-token'));
  expect(screens.current).toMatchObject({ token: 'other-token', userInfo: { phone: '13800000001' } });
});

test('deletes the data of the previous user when another user signs in with WeChat', async () => {
  await openApp();
  await signIn();
  const { userSwitchCount } = screens.current;
  const { uuid } = sandbox.server.users.findByPhone('13800000002')!.profile;
  // Here the `im_uid` differs from the known one, which is enough to recognise another user, even
  // without a phone number.
  await act(() => screens.current.login('other-token', undefined, { im_uid: uuid }));
  expect(screens.current).toMatchObject({ userKey: uuid, userInfo: null, userSwitchCount: userSwitchCount + 1 });
  // The user info and the chat signature of the previous user are gone. Nothing replaces them,
  // because this sign-in brought neither.
  expect(await storedKeys()).toEqual(['other-token', null, uuid, null]);
});

test('keeps the user’s stored data when they change their number right after signing in', async () => {
  await openApp();
  await act(() => screens.current.login('token', undefined, { im_uid: 'wang' }));
  // Neither sign-in brings a phone number, and this one brings no `im_uid` either. The stored
  // `im_uid` is then all that still tells who the user is.
  await act(() => screens.current.login('other-token'));
  expect(screens.current).toMatchObject({ token: 'other-token', userKey: 'wang' });
  expect(await storage.getItem(IM_UID_KEY)).toBe('wang');
});

test('shows the user as signed out if their stored data is damaged', async () => {
  await secureStorage.setItem(TOKEN_KEY, 'token');
  // The JSON is cut off in the middle, so parsing it throws.
  await storage.setItem(USER_INFO_KEY, '{"phone":');
  await openApp();
  expect(screens.current.isLoggedIn).toBe(false);
  // Damaged user info only hides the session; the token itself isn't deleted.
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe('token');
});

test('opens the sign-in screen when the server rejects the session', async () => {
  await openApp();
  await signIn();
  // A second provider must not remove the first one's handler when it unmounts.
  renderHook(useAuth, { wrapper: AuthProvider }).unmount();

  sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone('13800000001')!);
  // The app learns of the revoked token only from the reply to a request, so one has to be sent.
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', { again: true }));
  await expectNothingLeft();
});

/**
 * The server replaces the token, but rejects the old one before the new one has arrived. The returned function delivers
 * the new token.
 */
const loseRenewal = async () => {
  const { users } = sandbox.server;
  // Must be read before the rejection, which deletes the token from the storage.
  const former = (await secureStorage.getItem(TOKEN_KEY))!;
  users.revokeToken(former);
  const fresh = users.createToken(users.findByPhone('13800000001')!);
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', { again: true }));
  return () => act(async () => saveRenewedToken(fresh, former));
};

test('signs the user in again if the new session token arrives after the old one was rejected', async () => {
  await openApp();
  await signIn();
  const { userInfo, userKey } = screens.current;
  const stored = await storedKeys();
  const renew = await loseRenewal();
  await expectNothingLeft();
  await renew();
  await waitFor(() => expect(screens.current).toMatchObject({ isLoggedIn: true, userInfo, userKey }));
  // The session token is a new one, but the user info and both chat entries must be back exactly
  // as they were.
  expect((await storedKeys()).slice(1)).toEqual(stored.slice(1));
  expect((await act(() => apiService.updateProfile({ nickname: '晓雨' }))).success).toBe(true);
});

test.each([
  ['signed in', false],
  ['signed in, and out again', true],
])('ignores a late token of the previous user after another user has %s', async (_, isOut) => {
  await openApp();
  await signIn();
  const renew = await loseRenewal();
  const { users } = sandbox.server;
  const other = users.findByPhone('13800000002')!;
  const token = users.createToken(other);
  const { uuid, phone } = other.profile;
  await act(() => screens.current.login(token, { phone }, { im_uid: uuid }));
  if (isOut) await act(() => screens.current.logout());
  await renew();
  // Without reading the storage again, a late token that had been written there would go
  // unnoticed.
  await act(() => screens.current.syncAuthStateFromStorage());
  expect(screens.current.userKey).toBe(isOut ? null : uuid);
  expect(await secureStorage.getItem(TOKEN_KEY)).toBe(isOut ? null : token);
});

test('stays signed out if a new token arrives during the sign-out', async () => {
  await openApp();
  await signIn();
  const { setItemWithFallback } = secureStorage;
  let signedOut: Promise<void> | undefined;
  // Starts the sign-out at the moment when the new token is about to be written, and only then
  // lets the write go on. The token thus reaches the storage while the sign-out is already under
  // way.
  jest.spyOn(secureStorage, 'setItemWithFallback').mockImplementationOnce(async (...entry) => {
    signedOut = screens.current.logout();
    await new Promise(setImmediate);
    return setItemWithFallback(...entry);
  });
  await act(async () => {
    saveRenewedToken('fresh', await secureStorage.getItem(TOKEN_KEY));
    // `signedOut` is set only once the write has begun. Awaiting it earlier would await undefined,
    // and the test would end too soon.
    await waitFor(() => expect(signedOut).toBeDefined());
    await signedOut;
  });
  await act(() => screens.current.syncAuthStateFromStorage());
  await expectNothingLeft();
});

test('opens the sign-in screen even if the session ends before the first screen is ready', async () => {
  await openApp();
  await signIn();
  // Only the first call returns false; after it, the `true` from `beforeEach` applies again.
  isReady.mockReturnValueOnce(false);
  sandbox.server.fakeReplies.add({ status: 401 });
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledTimes(1));
});

test('signs the user out with one message when another phone takes over their chat account', async () => {
  const alert = jest.spyOn(Alert, 'alert');
  await openApp();
  // With two providers mounted, both could react to the same event, but the user must see one
  // message.
  renderHook(useAuth, { wrapper: AuthProvider });
  await signIn();
  await act(() => earlyListeners.kickedOrExpired.notifyInOrder());
  await expectNothingLeft();
  expect(alert.mock.calls.map(([title]) => title)).toEqual(['登录已失效']);
  expect(navigate).not.toHaveBeenCalled();
});

test('signs the user in again when they return to an app that started while the phone was locked', async () => {
  // Without the accepted agreement, `scheduleChatLogin` returns before it logs in.
  await storage.setItem('@app:agreement_accepted', 'true');
  const firstRun = await openApp();
  await signIn();
  firstRun.unmount();
  // The chat code stays loaded between the two runs, so its login is ended by hand. Otherwise the
  // status from the first run could satisfy the check at the end.
  await act(() => chatStartUp.logoutIM());

  // Only the first read fails, so the app can read the token once the user returns.
  jest.spyOn(secureStorage, 'getItem').mockRejectedValueOnce(new Error('The phone is locked.'));
  await openApp();
  expect(screens.current.isLoggedIn).toBe(false);
  await act(async () => returnToApp());
  await waitFor(() => expect(screens.current.userInfo).toEqual({ phone: '13800000001' }));
  // The chat login waits until the app is idle, so this allows more than the default of one
  // second.
  await waitFor(() => expect(chatStartUp.getLoginStatus()).toBe(true), { timeout: 2000 });
});

test('treats the user as signed out if the phone was full at the sign-in, and has stored only the session token', async () => {
  await openApp();
  await act(() => screens.current.logout());
  // Only the token is stored, with neither user info nor an `im_uid`, so nothing tells whose
  // session it is.
  await secureStorage.setItem(TOKEN_KEY, 'token');
  await act(() => screens.current.checkAuth());
  expect(screens.current.isLoggedIn).toBe(false);
});

test('opens the sign-in screen after the session has ended although the phone is full', async () => {
  await openApp();
  await signIn();
  // This affects only the plain storage; the session token is kept in the secure one. The tests
  // below cover a token that can't be deleted.
  jest.spyOn(storage, 'removeItem').mockRejectedValue(new Error('The phone is full.'));
  sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone('13800000001')!);
  await act(() => apiService.getUserProfile());
  await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', { again: true }));
  expect(screens.current.isLoggedIn).toBe(false);
  // The refusal has no limit, so it is lifted before the next test.
  jest.mocked(storage.removeItem).mockRestore();
});

describe('on a full phone that refuses to delete the session token', () => {
  let refusals: jest.SpyInstance[];

  beforeEach(async () => {
    await openApp();
    await signIn();
    const full = new Error('The phone is full.');
    // The token can be neither deleted nor overwritten in the secure store, and the plain entries
    // can't be deleted. After the rejection, the session has therefore ended for the screens while
    // the old token is still on the phone.
    refusals = [
      jest.spyOn(storage, 'removeItem').mockRejectedValue(full),
      jest.spyOn(SecureStore, 'setItemAsync').mockRejectedValue(full),
      jest
        .spyOn(SecureStore, 'deleteItemAsync')
        .mockImplementation((key) => (key === '.life.token' ? Promise.reject(full) : Promise.resolve())),
    ];
    sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone('13800000001')!);
    await act(() => apiService.getUserProfile());
    await waitFor(() => expect(navigate).toHaveBeenCalledWith('Login', { again: true }));
    expect(screens.current.isLoggedIn).toBe(false);
  });
  afterEach(() => refusals.forEach((refusal) => refusal.mockRestore()));

  test('lets the user sign in again after the session has expired', async () => {
    await signIn();
    // The old tokens were revoked, so success means that the request carried the new token,
    // although the secure store still refuses to write.
    expect((await act(() => apiService.getUserProfile())).success).toBe(true);
  });

  test('keeps the expired session hidden after another user has tried to sign in', async () => {
    const signInAsOther = () => screens.current.login('other-token', { phone: '13800000002' }, { im_uid: 'other' });
    // The sign-in may fail on such a phone. The test is about what the provider finds in the
    // storage afterwards: the expired token must not count as a session again.
    await act(() => signInAsOther().catch(() => {}));
    await act(() => screens.current.syncAuthStateFromStorage());
    expect(screens.current.isLoggedIn).toBe(false);
  });
});

test('stays signed in if the user signs in while the app is still ending the old, rejected session', async () => {
  await openApp();
  await signIn();
  const { users } = sandbox.server;
  const user = users.findByPhone('13800000001')!;
  users.revokeAllTokens(user);
  const { removeItem } = secureStorage;
  let signedIn: Promise<void> | undefined;
  // Starts the new sign-in exactly when the app deletes the rejected token. It isn't awaited here,
  // so the two overlap, and the deletion must not take the new token with it.
  jest.spyOn(secureStorage, 'removeItem').mockImplementationOnce((key) => {
    signedIn = screens.current.login(users.createToken(user), { phone: '13800000001' });
    return removeItem(key);
  });
  await act(() => apiService.getUserProfile());
  await act(() => signedIn);
  await act(() => screens.current.syncAuthStateFromStorage());
  expect(screens.current.isLoggedIn).toBe(true);
  // The user has already signed in again, so the sign-in screen would only be in the way.
  expect(navigate).not.toHaveBeenCalled();
});

test('stays signed in if a request was sent without the session token, because the phone couldn’t read it', async () => {
  await openApp();
  await signIn();
  // Every read fails until `mockRestore`, so the request goes out without a token. Its failure
  // says nothing about the session and must not end it.
  const read = jest.spyOn(secureStorage, 'getItem').mockRejectedValue(new Error('The key store is busy.'));
  expect(await act(() => apiService.getUserProfile())).toMatchObject({ success: false });
  read.mockRestore();
  expect((await act(() => apiService.getUserProfile())).success).toBe(true);
  expect(screens.current.isLoggedIn).toBe(true);
});

test('loads a new signature for the chat if the phone has lost the stored one', async () => {
  await storage.setItem('@app:agreement_accepted', 'true');
  const firstRun = await openApp();
  await signIn();
  firstRun.unmount();
  await act(() => chatStartUp.logoutIM());
  // `loadChatCredentials` then returns the `im_uid` with an `im_token` of null, and `initIM` gets
  // no `userSig`.
  await secureStorage.removeItem(IM_TOKEN_KEY);

  await openApp();
  await waitFor(() => expect(chatStartUp.getLoginStatus()).toBe(true), { timeout: 2000 });
  expect(await secureStorage.getItem(IM_TOKEN_KEY)).toBeTruthy();
});

test('signs the user out at once although the chat logout hangs', async () => {
  await openApp();
  await signIn();
  // This promise never settles, so `logOutOfChat` gives up only after its two seconds.
  jest.spyOn(chatStartUp, 'logoutIM').mockReturnValueOnce(new Promise(() => {}));
  const pressedAt = performance.now();
  await act(() => screens.current.logout());
  // The limit of 1500 ms is below the 2000 ms of `LOGOUT_TIMEOUT_MS`, so the test fails if the
  // sign-out waits for the chat. It measures with `performance.now()` because `Date.now()` stands
  // still.
  expect(performance.now() - pressedAt).toBeLessThan(1500);
  await expectNothingLeft();
});

test('logs into chat once the user accepts the agreement', async () => {
  await openApp();
  await signIn();
  expect(chatStartUp.getLoginStatus()).toBe(false);

  // Nothing but this entry changes: no function of the session is called, so the app must notice
  // the acceptance by itself.
  await storage.setItem('@app:agreement_accepted', 'true');
  await waitFor(() => expect(chatStartUp.getLoginStatus()).toBe(true), { timeout: 2000 });
  await act(() => screens.current.logout());
  await waitFor(() => expect(chatStartUp.getLoginStatus()).toBe(false));
});

test('finds the user’s stored data although their phone number arrives only after the WeChat sign-in', async () => {
  await openApp();
  const user = sandbox.server.users.findByPhone('13800000001')!;
  const { uuid } = user.profile;
  const { userSwitchCount } = screens.current;
  const credentials = { im_uid: uuid, im_token: sandbox.server.getState(Chat).clients.issueSignature(uuid) };
  // The reply holds only the chat credentials. The phone number comes later, with the profile.
  await act(() => completeSignIn(sandbox.server.users.createToken(user), { success: true, ...credentials }));
  // An unchanged `userSwitchCount` shows that the arrival of the phone number wasn't taken for
  // another user signing in.
  expect(screens.current).toMatchObject({ userKey: uuid, userInfo: { uuid, phone: '13800000001' }, userSwitchCount });
  expect((await storedKeys()).slice(2)).toEqual([uuid, credentials.im_token]);
  expect(store.getState().user.profile?.uuid).toBe(uuid);

  // Reads the session back from the storage, where the user must have the same key as before. With
  // a different key, data stored for them would no longer be found.
  await act(() => screens.current.checkAuth());
  expect(screens.current.userKey).toBe(uuid);
});

test('while another user signs in, sends no changes that the previous user has made', async () => {
  await openApp();
  await signIn();
  const { users, requests } = sandbox.server;
  const other = users.findByPhone('13800000002')!;
  // Not awaited, so that the change below is made while the sign-in is still running.
  const signInOther = screens.current.login(
    users.createToken(other),
    { phone: '13800000002' },
    { im_uid: other.profile.uuid },
  );
  const result = await act(() => apiService.updateProfile({ nickname: '晓雨' }));
  await act(() => signInOther);
  expect(result).toMatchObject({ success: false, requiresLogin: true });
  // The requests recorded by the server show that the change never left the app, rather than being
  // refused on arrival.
  expect(requests.filter(({ method }) => method === 'PUT')).toEqual([]);
  expect((await act(() => apiService.updateProfile({ nickname: '建国' }))).success).toBe(true);
});

test('doesn’t repeat a rejected request after another user has signed in', async () => {
  await openApp();
  await signIn();
  const { users, fakeReplies: faked, requests } = sandbox.server;
  const other = users.findByPhone('13800000002')!;
  const signInOther = async () => {
    // Waits until the change has reached the server with the previous user's token, and only then
    // signs the other user in.
    await sandbox.server.waitForRequest('/user/profile');
    await screens.current.login(users.createToken(other), { phone: '13800000002' }, { im_uid: other.profile.uuid });
  };
  const taken = act(signInOther);
  // The 401 is held back until the other user is signed in, and is given once. A repeated request
  // would carry the new user's token and save the nickname in the wrong profile.
  faked.add({ method: 'PUT', status: 401, after: taken, times: 1 });
  expect(await apiService.updateProfile({ nickname: '晓雨' })).toMatchObject({ success: false, requiresLogin: true });
  expect(requests.filter(({ method }) => method === 'PUT')).toHaveLength(1);
  expect(screens.current).toMatchObject({ isLoggedIn: true, userKey: other.profile.uuid });
});

test('stays logged out of chat if the user signs out immediately after signing in', async () => {
  await storage.setItem('@app:agreement_accepted', 'true');
  await openApp();
  const enterChat = jest.spyOn(chatStartUp, 'initIM');
  // Both start together. If `scheduleChatLogin` has noted a `logoutCount` of 5 and the sign-out
  // raises it to 6, the idle callback finds them different and doesn't call `initIM`.
  await act(() => Promise.all([signIn(), screens.current.logout()]));
  // Gives a chat login that was scheduled earlier the chance to run; checking at once would prove
  // nothing.
  await new Promise<void>((resolve) => runWhenIdle(resolve));
  // On a slow machine, the chat login may have started before the sign-out.
  await Promise.all(enterChat.mock.results.map(({ value }) => value as Promise<boolean>));
  expect(chatStartUp.getLoginStatus()).toBe(false);
});
