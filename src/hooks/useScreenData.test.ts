/*
 * Checks which data and failure a screen shows while requests overlap, fail or return old data.
 * `scriptedLoad` keeps each request open until the test answers it, oldest first, so a test
 * decides what happens between request and response. Sign-in and visibility are mocked: a test
 * changes the returned value and renders again. Returning to the app and regaining the network are
 * simulated by calling the listeners that the hook registered.
 */
import { act, renderHook, waitFor } from '@testing-library/react-native';

import { apiService } from '../api/ApiService';
import type { ApiResult } from '../api/core/ApiResult';
import { reportServerDataChange } from '../api/core/lastChange';
import { onForeground } from '../platform/device/foreground';
import { onNetworkReconnect } from '../platform/device/network';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { useScreenData } from './useScreenData';

// The inner function takes the place of the unsubscribe function. The listener itself stays in the
// mock's recorded calls, where the tests fetch it.
jest.mock('../platform/device/foreground', () => ({ onForeground: jest.fn(() => () => {}) }));
jest.mock('../platform/device/network', () => ({ onNetworkReconnect: jest.fn(() => () => {}) }));
jest.mock('../services/navigation/useIsScreenVisible');
jest.mock('../services/session/AuthContext');

/**
 * Without a phone number the user is signed out and `userKey` is null. Another number stands for
 * another user.
 */
const signedInAs = (phone?: string) =>
  jest.mocked(useAuth).mockReturnValue({
    isLoading: false,
    isLoggedIn: Boolean(phone),
    userKey: phone ?? null,
  } as ReturnType<typeof useAuth>);

/** Returns a `load` whose responses the test sends one by one. */
function scriptedLoad() {
  // Holds the resolvers of the open requests in the order in which they were sent.
  const waiting: ((response: ApiResult<string>) => void)[] = [];
  const load = jest.fn(() => new Promise<ApiResult<string>>((resolve) => waiting.push(resolve)));
  // Answers the oldest open request, and throws if none is open. The async `act` lets the
  // resulting state updates finish before the test goes on.
  return { load, answer: (response: ApiResult<string>) => act(async () => waiting.shift()!(response)) };
}

/** Renders the hook and waits for its first request. */
async function openScreen() {
  const { load, answer: response } = scriptedLoad();
  const { result } = renderHook(() => useScreenData(load, { whenEmpty: 'failed' }));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  return { load, answer: response, result };
}

beforeEach(() => {
  // Set again before each test, because some tests sign in another user or sign out.
  signedInAs('13800000001');
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
});

test('keeps showing the loaded data when a reload fails', async () => {
  const { load, answer: response } = scriptedLoad();
  const { result, rerender } = renderHook(() => useScreenData(load, { whenEmpty: 'failed' }));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  await response({ success: true, data: '12.50' });
  expect(result.current).toMatchObject({ data: '12.50', failure: undefined });

  // Hiding the screen and showing it again triggers the second request.
  jest.mocked(useIsScreenVisible).mockReturnValue(false);
  rerender({});
  jest.mocked(useIsScreenVisible).mockReturnValue(true);
  rerender({});
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  await response({ success: false, message: '网络连接失败' });
  // The failure is reported next to the old data and doesn't replace it.
  expect(result.current).toMatchObject({ data: '12.50', failure: '网络连接失败' });
});

test('keeps a removed item hidden when the next reload fails', async () => {
  const { answer: response, result } = await openScreen();
  await response({ success: true, data: 'phone, tablet' });
  // The change is a function of the current data, so that it can also be applied to data that
  // arrives later.
  act(() => result.current.setData((devices) => devices.replace(', tablet', '')));
  act(() => void result.current.reload());
  await response({ success: false, message: '网络连接失败' });
  // The failed response brings no data, so the removal must outlast it: 'phone, tablet' has become
  // 'phone' and stays so.
  expect(result.current).toMatchObject({ data: 'phone', failure: '网络连接失败' });
});

test('ignores a late response for the previous filter', async () => {
  const { load, answer: response } = scriptedLoad();
  const { result, rerender } = renderHook(
    ({ key }: { key: string }) => useScreenData(key, load, { whenEmpty: 'failed' }),
    {
      initialProps: { key: 'all' },
    },
  );
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  rerender({ key: 'paid' });
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  // Answers the older request, for 'all', although the filter is 'paid' by now.
  await response({ success: true, data: 'all' });
  expect(result.current.data).toBeUndefined();
  await response({ success: true, data: 'paid' });
  expect(result.current.data).toBe('paid');

  // The key stays 'paid' and only the user changes. The data of the previous user must disappear
  // at once, before any new response.
  signedInAs('13800000002');
  rerender({ key: 'paid' });
  expect(result.current.data).toBeUndefined();
});

test('loads only public data while the user is signed out', async () => {
  signedInAs(undefined);
  const { load } = scriptedLoad();
  const { result } = renderHook(() => useScreenData(load, { whenEmpty: 'failed' }));
  // Even an explicit reload sends no request while signed out.
  await act(() => result.current.reload());
  expect(result.current.isSignedOut).toBe(true);
  expect(load).not.toHaveBeenCalled();

  // `load` hasn't been called so far, so the single call expected below comes from this second
  // hook.
  renderHook(() => useScreenData(load, { loadWhenSignedOut: true, whenEmpty: 'failed' }));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
});

test('loads failed data again when the network is back', async () => {
  const { load, answer: response } = scriptedLoad();
  // Two users of one `sharedKey` send a single request together.
  renderHook(() => [
    useScreenData(load, { sharedKey: 'cards', whenEmpty: 'failed' }),
    useScreenData(load, { sharedKey: 'cards', whenEmpty: 'failed' }),
  ]);
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  await response({ success: false, message: '网络连接失败' });
  // Both hooks may have registered a listener, so all are called. Still, only one more request may
  // follow: 1 + 1 = 2.
  for (const [tell] of jest.mocked(onNetworkReconnect).mock.calls) act(tell);
  expect(load).toHaveBeenCalledTimes(2);
});

test("keeps the user's change when the response to an earlier reload arrives late", async () => {
  const { answer: response, result } = await openScreen();
  await response({ success: true, data: 'phone' });
  act(() => void result.current.reload());
  // The reload above is already under way, so its response can't contain this change.
  act(() => result.current.setData((devices) => devices.replace('phone', 'phone (renamed)')));
  await response({ success: true, data: 'phone, tablet' });
  // The change was applied to the late response, too: 'phone, tablet' became 'phone (renamed),
  // tablet'. Neither the new device nor the new name is lost.
  expect(result.current.data).toBe('phone (renamed), tablet');
});

test('a change on one screen also appears on other screens with the same data', async () => {
  const { load, answer: response } = scriptedLoad();
  // Both screens call the same hook with the same key, as two open screens of the app would.
  const useShop = () => useScreenData(load, { sharedKey: 'shop', whenEmpty: 'failed' });
  const { result: home } = renderHook(useShop);
  const { result: settings } = renderHook(useShop);
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  await response({ success: true, data: 'open' });
  expect([home.current.data, settings.current.data]).toEqual(['open', 'open']);

  act(() => settings.current.setData(() => 'closed'));
  expect(home.current.data).toBe('closed');
  // The response to the first reload is outdated, because it may be from before the change.
  act(() => void home.current.reload());
  // Two requests are open now. The next response belongs to the first, and the one after it to
  // this reload.
  act(() => void settings.current.reload());
  await response({ success: true, data: 'outdated' });
  expect(settings.current.data).toBe('closed');
  await response({ success: true, data: 'open again' });
  // This request was sent after the change and is the newest, so its data replaces 'closed' on
  // both screens.
  expect([home.current.data, settings.current.data]).toEqual(['open again', 'open again']);

  // The same `sharedKey` must not show the data of the previous user.
  signedInAs('13800000002');
  expect(renderHook(useShop).result.current.data).toBeUndefined();
});

test('after a change, reloads shared data only once for several screens', async () => {
  const { load, answer: response } = scriptedLoad();
  const useOrders = () => useScreenData(load, { sharedKey: 'orders', whenEmpty: 'failed' });
  jest.useFakeTimers({ now: Date.now() - 60_000 });
  renderHook(useOrders);
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  await response({ success: true, data: 'none' });

  // Puts time between the load and the change, so that the shared data is older than the change.
  jest.advanceTimersByTime(300);
  act(reportServerDataChange);
  // Two more screens open after the change. They find outdated data, but need only one request
  // between them.
  const { result } = renderHook(() => [useOrders(), useOrders()]);
  await waitFor(() => expect(load).toHaveBeenCalledTimes(2));
  await response({ success: true, data: 'one' });
  expect(result.current.map(({ data }) => data)).toEqual(['one', 'one']);
  // Checked again after the response, because it must not set off a third request.
  expect(load).toHaveBeenCalledTimes(2);
  jest.useRealTimers();
});

test('reloads the data when the user returns to the app after hours', async () => {
  // Calls the listener that was registered last, as if the user had just returned.
  const comeBack = () => act(async () => jest.mocked(onForeground).mock.lastCall![0]());
  const { load, answer: response, result } = await openScreen();
  await response({ success: true, data: 'yesterday' });
  await comeBack();
  // The data has only just been loaded, so returning now sends no request.
  expect(load).toHaveBeenCalledTimes(1);

  // Stops the clock 8 hours ahead; 3,600,000 ms are one hour.
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 8 * 3_600_000);
  await comeBack();
  // The old data stays visible until the new response arrives.
  expect(result.current.data).toBe('yesterday');
  await response({ success: true, data: 'today' });
  expect(result.current.data).toBe('today');
  jest.restoreAllMocks();
});

test('when the user returns to the app, retries a failed reload without showing an error', async () => {
  const { load, answer: response, result } = await openScreen();
  await response({ success: true, data: 'yesterday' });
  // Only the next reading of the clock is 60 seconds ahead. Later ones return the real time again.
  jest.spyOn(Date, 'now').mockReturnValueOnce(Date.now() + 60_000);
  await act(async () => jest.mocked(onForeground).mock.lastCall![0]());
  // `outcomeUnknown` marks a request that got no answer, as opposed to a refusal by the server.
  await response({ success: false, outcomeUnknown: true, message: '网络连接失败' });
  expect(result.current).toMatchObject({ data: 'yesterday', failure: undefined });
  // The third request comes without any action by the test. It runs in real time, so the wait is
  // longer than the default of one second.
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3), { timeout: 5000 });
  await response({ success: true, data: 'today' });
  expect(result.current.data).toBe('today');
});

// The error text isn't fixed here; any string will do. For optional data, null is a valid result
// and not a failure.
test.each([
  ['required', 'failed' as const, { data: undefined, failure: expect.any(String) }],
  ['optional', null, { data: null, failure: undefined }],
])('shows an error for a response without data only if the data is required: %s', async (_what, whenEmpty, shown) => {
  // Missing data and null must be treated alike.
  for (const empty of [{ success: true }, { success: true, data: null }]) {
    const { load, answer: response } = scriptedLoad();
    const { result } = renderHook(() => useScreenData<string | null>(load, { whenEmpty }));
    await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
    await response(empty as ApiResult<string>);
    expect(result.current).toMatchObject(shown);
  }
});

test("an empty response doesn't reset a changed setting to its default", async () => {
  const { load, answer: response } = scriptedLoad();
  const { result } = renderHook(() => useScreenData(load, { whenEmpty: 'failed', whenEmptyAtFirst: 'on' }));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  await response({ success: false, message: '网络连接失败' });
  // A failed request isn't an empty response, so the default 'on' must not appear yet.
  expect(result.current).toMatchObject({ data: undefined, failure: '网络连接失败' });
  act(() => void result.current.reload());
  await response({ success: true });
  expect(result.current).toMatchObject({ data: 'on', failure: undefined });

  // From here on there is a value, so the next empty response must leave 'off' alone instead of
  // returning to 'on'.
  act(() => result.current.setData(() => 'off'));
  act(() => void result.current.reload());
  await response({ success: true });
  expect(result.current).toMatchObject({ data: 'off', failure: undefined });
});

test("reloads a screen again if the first reload doesn't contain the user's change yet", async () => {
  const { load, answer: response, result } = await openScreen();
  await response({ success: true, data: '12 元' });

  // The reload follows the change immediately, so its response may still be from before the
  // change.
  act(reportServerDataChange);
  act(() => void result.current.reload());
  await response({ success: true, data: '12 元' });
  // The hook sends this request by itself, after a delay that the longer timeout allows for.
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3), { timeout: 5000 });
  await response({ success: true, data: '15 元' });
  expect(result.current.data).toBe('15 元');
});

test('keeps a removed item hidden while the server still lists it for a moment', async () => {
  const { load, answer: response, result } = await openScreen();
  await response({ success: true, data: 'phone, tablet' });

  act(reportServerDataChange);
  act(() => result.current.setData((devices) => devices.replace(', tablet', '')));
  act(() => void result.current.reload());
  // The server still lists the tablet. The removal is applied to this response again, so the user
  // doesn't see the item come back.
  await response({ success: true, data: 'phone, tablet' });
  expect(result.current.data).toBe('phone');
  await waitFor(() => expect(load).toHaveBeenCalledTimes(3), { timeout: 5000 });
  await response({ success: true, data: 'phone, tablet' });
  // The later response is shown as it is. If the server still lists the tablet by then, it appears
  // again, so a local change can't hide the server's state forever.
  expect(result.current.data).toBe('phone, tablet');
});

test("shows the server's value if the response to the user's last change was lost", async () => {
  const { answer: response, result } = await openScreen();
  await response({ success: true, data: 'off' });
  // The steps resemble the previous test, but here the local change must not win over the
  // response.
  act(reportServerDataChange);
  act(() => result.current.setData(() => 'on'));

  // This request fails without a response.
  await act(() => apiService.updatePrivacySettings({ allowPhoneSearch: false }));
  act(() => void result.current.reload());
  await response({ success: true, data: 'off' });
  // It is unknown whether the lost change took effect, so the server's 'off' replaces the local
  // 'on'.
  expect(result.current.data).toBe('off');
});

test('on a slow network, shows the first response while a newer request is running', async () => {
  const { answer: response, result } = await openScreen();
  act(() => void result.current.reload());
  // Three requests are open now: the one from opening the screen and two reloads.
  act(() => void result.current.reload());
  await response({ success: true, data: '12 元' });
  expect(result.current.data).toBe('12 元');
  // From now on, only the response to the newest request is shown.
  await response({ success: true, data: '13 元' });
  // This was the second of three responses. The screen already has data, so it skips '13 元' and
  // waits for the newest.
  expect(result.current.data).toBe('12 元');
  await response({ success: true, data: '15 元' });
  expect(result.current.data).toBe('15 元');
});

test('shows that the user has no shop, not an error, if the server says that they are no merchant', async () => {
  const { load, answer: response } = scriptedLoad();
  const { result } = renderHook(() => useScreenData(load, { whenEmpty: 'failed', whenRefused: 'no shop' }));
  await waitFor(() => expect(load).toHaveBeenCalledTimes(1));
  // No answer came from the server, so this says nothing about whether the user has a shop, and
  // `whenRefused` must not be used.
  await response({ success: false, message: '网络连接失败', outcomeUnknown: true });
  expect(result.current).toMatchObject({ data: undefined, failure: '网络连接失败' });
  act(() => void result.current.reload());
  // Without `outcomeUnknown`, the failure is the server's own answer, so 'no shop' becomes the
  // data and no error is shown.
  await response({ success: false, message: '您还不是商家' });
  expect(result.current).toMatchObject({ data: 'no shop', failure: undefined });

  act(() => void result.current.reload());
  await response({ success: true, data: 'a shop' });
  act(() => void result.current.reload());
  await response({ success: false, message: '您还不是商家' });
  // Once a shop has been loaded, a refusal neither replaces it with 'no shop' nor shows an error.
  expect(result.current).toMatchObject({ data: 'a shop', failure: undefined });
});
