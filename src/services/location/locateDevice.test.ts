/*
 * Runs `locateDevice` and the device position functions beneath it against a mocked `Geolocation`
 * and, for Android, mocked permission answers. Each test queues the phone's answers in the order
 * in which the requests will use them, then checks the result and often the number of requests.
 * The platform is iOS unless a test replaces it.
 */
import Geolocation from '@react-native-community/geolocation';
import { AppState, PermissionsAndroid, Platform, type PermissionStatus } from 'react-native';

import { getDevicePositionWgs84, requestLocationPermission } from '../../platform/device/devicePosition';
import { storage } from '../../platform/storage/storage';
import { locateDevice } from './locateDevice';

const getCurrentPosition = jest.mocked(Geolocation.getCurrentPosition);
const found = { coords: { latitude: 26.65, longitude: 106.63, accuracy: 20 } } as GeolocationPosition;
const failure = (code: number, message = '') => ({ code, message }) as GeolocationPositionError;

beforeEach(async () => {
  await storage.clear();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  // Forgets only the recorded calls, so that the counts start at zero. Answers queued with
  // `mockImplementationOnce` aren't removed, so a test should queue no more than it uses.
  getCurrentPosition.mockClear();
  jest.replaceProperty(Platform, 'OS', 'ios');
});
// Also puts back the properties replaced with `replaceProperty`, such as `Platform.OS` and
// `AppState.currentState`.
afterEach(() => jest.restoreAllMocks());

it('on Android, requests an exact position if the quick one times out', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  getCurrentPosition.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  getCurrentPosition.mockImplementationOnce((success) => success(found));
  expect(await getDevicePositionWgs84()).toEqual({ latitude: 26.65, longitude: 106.63, accuracy: 20 });
  // The third argument of each call holds its options: 22 seconds for the quick request, then 28
  // for the exact one.
  expect(getCurrentPosition.mock.calls.map(([, , options]) => [options?.enableHighAccuracy, options?.timeout])).toEqual(
    [
      [false, 22_000],
      [true, 28_000],
    ],
  );
});

it('on an iPhone, requests the position again after the permission dialog', async () => {
  jest.replaceProperty(AppState, 'currentState', 'inactive');
  getCurrentPosition.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  getCurrentPosition.mockImplementationOnce((success) => success(found));
  const position = getDevicePositionWgs84();
  // Lets the pending promise steps run, so that the first request has failed before the app
  // becomes active.
  await new Promise(setImmediate);
  expect(getCurrentPosition).toHaveBeenCalledTimes(1);
  // Plays the end of the dialog by telling the registered listeners that the app is active again.
  for (const [, hear] of jest.mocked(AppState.addEventListener).mock.calls) hear('active');
  expect(await position).toMatchObject({ latitude: 26.65 });
});

it('reports a timeout on an iPhone after a single request', async () => {
  getCurrentPosition.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  await expect(getDevicePositionWgs84()).rejects.toMatchObject({ code: 3 });
  expect(getCurrentPosition).toHaveBeenCalledTimes(1);
});

// Code 2 is enough by itself. With code 1 the message decides, and its case doesn't matter. A
// plain "denied" is generic here, because `locateDevice` returns "permission" only if the
// permission request before it fails.
it.each([
  [failure(2), 'system_location'],
  [failure(1, 'No Location Provider available'), 'system_location'],
  [failure(1, 'denied'), 'generic'],
])("returns the reason why the phone can't be located: %j", async (error, reason) => {
  getCurrentPosition.mockImplementationOnce((_found, failed) => failed?.(error));
  expect(await locateDevice()).toBe(reason);
});

const { ACCESS_FINE_LOCATION: exact, ACCESS_COARSE_LOCATION: approximate } = PermissionsAndroid.PERMISSIONS;

/** Simulates the user's answer when Android asks for the location permission. */
const answerPermissionRequest = (exactly: PermissionStatus, roughly: PermissionStatus) => {
  jest.replaceProperty(Platform, 'OS', 'android');
  // The permission isn't held yet, so the answers below decide the outcome.
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  const answers = { [exact]: exactly, [approximate]: roughly };
  jest
    .spyOn(PermissionsAndroid, 'requestMultiple')
    .mockResolvedValue(answers as Awaited<ReturnType<typeof PermissionsAndroid.requestMultiple>>);
};

it("doesn't locate the phone without permission", async () => {
  answerPermissionRequest('never_ask_again', 'never_ask_again');
  expect(await locateDevice()).toBe('permission');
  expect(getCurrentPosition).not.toHaveBeenCalled();
});

it('after a refusal, asks for the location again only when the user requests it', async () => {
  answerPermissionRequest('denied', 'denied');
  expect(await locateDevice()).toBe('permission');
  // The second call gets the same result without another dialog, as the count below shows.
  expect(await locateDevice()).toBe('permission');
  expect(PermissionsAndroid.requestMultiple).toHaveBeenCalledTimes(1);
  expect(await requestLocationPermission()).toBe('denied');
  expect(PermissionsAndroid.requestMultiple).toHaveBeenCalledTimes(2);
  // From here on the permission is held, and the earlier refusal must no longer prevent locating.
  jest.mocked(PermissionsAndroid.check).mockResolvedValue(true);
  getCurrentPosition.mockImplementationOnce((success) => success(found));
  // The result is converted to GCJ-02, so it isn't exactly the 26.65 that the phone reported.
  expect(await locateDevice()).toMatchObject({ latitude: expect.any(Number) });
});

// The approximate permission is sufficient even if the exact one is denied.
it.each([
  ['denied', 'granted', 'granted'],
  ['denied', 'denied', 'denied'],
  ['never_ask_again', 'never_ask_again', 'blocked'],
] as const)(
  'accepts permission for the approximate location: exact %s, approximate %s',
  async (exactly, roughly, permission) => {
    answerPermissionRequest(exactly, roughly);
    expect(await requestLocationPermission()).toBe(permission);
  },
);
