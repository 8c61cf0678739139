import Geolocation from '@react-native-community/geolocation';
import { PermissionsAndroid, Platform } from 'react-native';

import { getDevicePositionWgs84 } from '../../platform/device/devicePosition';
import { locateDevice } from './locateDevice';

const phone = jest.mocked(Geolocation.getCurrentPosition);
const found = { coords: { latitude: 26.65, longitude: 106.63, accuracy: 20 } } as GeolocationPosition;
const failure = (code: number, message = '') => ({ code, message }) as GeolocationPositionError;

beforeEach(() => {
  jest.spyOn(console, 'warn').mockImplementation(() => {});
  phone.mockClear();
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

it('does not look for the device without permission', async () => {
  jest.replaceProperty(Platform, 'OS', 'android');
  jest.spyOn(PermissionsAndroid, 'check').mockResolvedValue(false);
  jest.spyOn(PermissionsAndroid, 'request').mockResolvedValue('never_ask_again');
  expect(await locateDevice()).toBe('permission');
  expect(phone).not.toHaveBeenCalled();
});
