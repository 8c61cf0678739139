/*
 * Locates the user through the browser's geolocation. The permission functions agree without
 * asking, so a refusal first appears when `requestPosition` rejects.
 */
import type { DevicePosition, LocationPermission, PositionOptions } from './devicePosition';

export const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };
/**
 * Leaves 7 seconds beyond the request's own timeout of 15 seconds.
 */
export const POSITION_LIMIT_MS = 22_000;

export const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    // The browser starts `timeout` only after the user has answered its prompt.
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy }),
      reject,
      options,
    );
  });

export const getDevicePositionWgs84 = () => requestPosition(IOS_LOCATION_OPTIONS);

/** The browser asks by itself when the position is requested. */
export const askForLocationPermission = async (): Promise<LocationPermission> => 'granted';
export const mayLocate = async () => true;

/** A page can't open the browser's settings. */
export const canOpenSettings = false;
export const openAppSettings = () => {};
export const openSystemLocationSettings = () => {};
