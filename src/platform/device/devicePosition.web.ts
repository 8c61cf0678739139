import type { DevicePosition, LocationPermission, PositionOptions } from './devicePosition';

const IOS_LOCATION_OPTIONS = { enableHighAccuracy: true, timeout: 15_000, maximumAge: 60_000 };
export const POSITION_LIMIT_MS = 22_000;

/** The browser asked whether the page may know the position, and the user has not said anything yet. */
let isQuestionOpen = false;

/** The browser's own time limit only begins after the user's answer: this one holds in any case. */
const requestPosition = (options: PositionOptions): Promise<DevicePosition> =>
  new Promise((resolve, reject) => {
    const giveUp = () => {
      isQuestionOpen = true;
      reject(Object.assign(new Error('no answer from the user'), { code: 3 }));
    };
    if (isQuestionOpen) return giveUp();

    const timer = setTimeout(giveUp, options.timeout);
    const settle = () => {
      clearTimeout(timer);
      isQuestionOpen = false;
    };
    navigator.geolocation.getCurrentPosition(
      ({ coords: { latitude, longitude, accuracy } }) => {
        settle();
        resolve({ latitude, longitude, accuracy });
      },
      (error) => {
        settle();
        reject(error);
      },
      options,
    );
  });

export const getDevicePositionWgs84 = () => requestPosition(IOS_LOCATION_OPTIONS);

/** The browser asks by itself when the position is requested. */
export const askForLocationPermission = async (): Promise<LocationPermission> => 'granted';
export const mayLocate = async () => true;
/** No settings of ours to lead to: a refusal is told as any other failure. */
export const isRefusal = (_error: unknown): boolean => false;

/** The page may know the position without a question coming up. */
export const mayLocateUnasked = async (): Promise<boolean> =>
  (await navigator.permissions?.query({ name: 'geolocation' }))?.state === 'granted';

/** A page can't open the browser's settings. */
export const openSystemLocationSettings = () => {};
