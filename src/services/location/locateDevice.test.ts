import Geolocation from '@react-native-community/geolocation';
import { AppState, PermissionsAndroid, Platform, type PermissionStatus } from 'react-native';

import { getDevicePositionWgs84, requestLocationPermission } from '../../platform/device/devicePosition';
import { storage } from '../../platform/storage/storage';
import { locateDevice } from './locateDevice';

const phone = jest.mocked(Geolocation.getCurrentPosition);
const found = { coords: { latitude: 26.65, longitude: 106.63, accuracy: 20 } } as GeolocationPosition;
const failure = (code: number, message = '') => ({ code, message }) as GeolocationPositionError;

beforeEach(async () => {
  await storage.clear();
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  phone.mockClear();
  jest.replaceProperty(Platform, 'OS', 'ios');
});
afterEach(() => jest.restoreAllMocks());

it('asks an Android phone for a quick position first, then for an exact one', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  phone.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  phone.mockImplementationOnce((success) => success(found));
  expect(await getDevicePositionWgs84()).toEqual({ latitude: 26.65, longitude: 106.63, accuracy: 20 });
  expect(phone.mock.calls.map(([, , options]) => [options?.enableHighAccuracy, options?.timeout])).toEqual([
    [false, 22_000],
    [true, 28_000],
  ]);
});

it('asks an iPhone again whose time ran out while people thought about its question', async () => {
  jest.replaceProperty(AppState, 'currentState', 'inactive');
  phone.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  phone.mockImplementationOnce((success) => success(found));
  const position = getDevicePositionWgs84();
  await new Promise(setImmediate);
  expect(phone).toHaveBeenCalledTimes(1);
  for (const [, hear] of jest.mocked(AppState.addEventListener).mock.calls) hear('active');
  expect(await position).toMatchObject({ latitude: 26.65 });
});

it('asks other phones once', async () => {
  phone.mockImplementationOnce((_found, failed) => failed?.(failure(3, 'timeout')));
  await expect(getDevicePositionWgs84()).rejects.toMatchObject({ code: 3 });
  expect(phone).toHaveBeenCalledTimes(1);
});

it.each([
  [failure(2), 'system_location'],
  [failure(1, 'No Location Provider available'), 'system_location'],
  [failure(1, 'denied'), 'generic'],
])('tells why the device can not be found: %j', async (error, reason) => {
  phone.mockImplementationOnce((_found, failed) => failed?.(error));
  expect(await locateDevice()).toBe(reason);
});

const { ACCESS_FINE_LOCATION: exact, ACCESS_COARSE_LOCATION: approximate } = PermissionsAndroid.PERMISSIONS;

/** What somebody with an Android phone answers when it asks about their place. */
const answerWith = (exactly: PermissionStatus, roughly: PermissionStatus) => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  const answers = { [exact]: exactly, [approximate]: roughly };
  jest
    .spyOn(PermissionsAndroid, 'requestMultiple')
    .mockResolvedValue(answers as Awaited<ReturnType<typeof PermissionsAndroid.requestMultiple>>);
};

it('does not look for the device without permission', async () => {
  answerWith('never_ask_again', 'never_ask_again');
  expect(await locateDevice()).toBe('permission');
  expect(phone).not.toHaveBeenCalled();
});

it('asks people once by itself, and again only when they press for it', async () => {
  answerWith('denied', 'denied');
  expect(await locateDevice()).toBe('permission');
  expect(await locateDevice()).toBe('permission');
  expect(PermissionsAndroid.requestMultiple).toHaveBeenCalledTimes(1);
  expect(await requestLocationPermission()).toBe('denied');
  expect(PermissionsAndroid.requestMultiple).toHaveBeenCalledTimes(2);
  jest.mocked(PermissionsAndroid.check).mockResolvedValue(true);
  phone.mockImplementationOnce((success) => success(found));
  expect(await locateDevice()).toMatchObject({ latitude: expect.any(Number) });
});

it.each([
  ['denied', 'granted', 'granted'],
  ['denied', 'denied', 'denied'],
  ['never_ask_again', 'never_ask_again', 'blocked'],
] as const)('takes the approximate place, too: %s, %s', async (exactly, roughly, permission) => {
  answerWith(exactly, roughly);
  expect(await requestLocationPermission()).toBe(permission);
});
