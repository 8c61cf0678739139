import {
  getDevicePositionWgs84,
  POSITION_TIMEOUT_MS,
  requestLocationPermissionOnce,
} from '../../platform/device/devicePosition';
import { log } from '../../platform/log';
import { wgs84ToGcj02, type Coordinates } from './coordinates';

/**
 * Why the position is unknown: the user hasn't allowed access, location services are off, or there is another reason.
 */
export type LocateFailure = 'permission' | 'system_location' | 'generic';

/**
 * Returns the position of the device in GCJ-02 coordinates, or the reason why it is unknown. May ask the user for
 * permission.
 */
export async function locateDevice(limitMs = POSITION_TIMEOUT_MS): Promise<Coordinates | LocateFailure> {
  if (!(await requestLocationPermissionOnce().catch(() => false))) return 'permission';
  let timer: ReturnType<typeof setTimeout> | undefined;
  try {
    const timeout = new Promise<never>((_resolve, reject) => {
      timer = setTimeout(() => reject(new Error('no answer from the phone')), limitMs);
    });
    const { latitude, longitude } = await Promise.race([getDevicePositionWgs84(), timeout]);
    return wgs84ToGcj02(latitude, longitude);
  } catch (error) {
    log.warn('[Location] 定位失败:', error);
    return isNoLocationProviderError(error) ? 'system_location' : 'generic';
  } finally {
    clearTimeout(timer);
  }
}

/** Whether the device can't find its position. Usually, this means that location services are turned off. */
export function isNoLocationProviderError(error: unknown): boolean {
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown };
  return code === 2 || (typeof message === 'string' && /no location provider/i.test(message));
}
