import type { DevicePosition, LocationPermission, PositionOptions } from './devicePosition';

const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };
export const POSITION_TIMEOUT_MS = 22_000;

/** Whether the browser has asked for the permission, and the user hasn't answered yet. */
let isPromptOpen = false;

/**
 * Rejects after the timeout even if the user doesn't answer the permission prompt. The browser's own timeout only
 * starts after the answer.
 */
const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    const giveUp = () => {
      isPromptOpen = true;
      reject(Object.assign(new Error('no answer from the user'), { code: 3 }));
    };
    if (isPromptOpen) return giveUp();

    const timer = setTimeout(giveUp, options.timeout);
    const finish = () => {
      clearTimeout(timer);
      isPromptOpen = false;
    };
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => {
        finish();
        resolve({ latitude, longitude, accuracy });
      },
      (error) => {
        finish();
        reject(error);
      },
      options,
    );
  });

export const getDevicePositionWgs84 = () => requestPosition(IOS_LOCATION_OPTIONS);

/** Always `granted`: the browser asks the user by itself when the position is requested. */
export const requestLocationPermission = async (): Promise<LocationPermission> => 'granted';
export const requestLocationPermissionOnce = async () => true;
/** Always `false`: the app can't open the browser's settings, so it treats a refusal like any other error. */
export const isIosLocationDenied = (_error: unknown): boolean => false;

/** Whether the user has already allowed this page to know their position, so that no permission prompt will appear. */
export const canLocateWithoutPrompt = async (): Promise<boolean> =>
  (await navigator.permissions?.query({ name: 'geolocation' }))?.state === 'granted';

/** Does nothing: a web page can't open the browser's settings. */
export const openSystemLocationSettings = () => {};
