/*
 * Gives the phone a lasting id and describes it for the sign-in. `getDeviceId` prefers the stored
 * id, then the phone's own, then a random one. `getDeviceInfo` combines that id with the result of
 * `describeDevice`, which falls back to general names when details are missing.
 */
import type { DeviceInfo } from '../../api/account/signIn';
import { DEVICE_USER_AGENT_PREFIX } from '../../config/settings';
import { deviceFacts } from '../../platform/device/deviceFacts';
import { log } from '../../platform/log';
import { storage } from '../../platform/storage/storage';

const DEVICE_ID_KEY = '@life:deviceId';
const MAX_NAME_LENGTH = 50;

/** Returns the id of this phone. The id stays the same until the app is deleted, even if another user signs in. */
export async function getDeviceId(): Promise<string> {
  try {
    const kept = await storage.getItem(DEVICE_ID_KEY);
    if (kept) return kept;
    const id = (await loadUniqueId()) || randomId();
    // Stored even if it came from the phone, so that a later change there has no effect.
    await storage.setItem(DEVICE_ID_KEY, id);
    return id;
  } catch (error) {
    log.warn('获取设备ID失败:', error);
    // Reached when the storage can't be read or written. This id isn't kept, so the next call may
    // return another.
    return randomId();
  }
}

async function loadUniqueId(): Promise<string | null> {
  try {
    return await deviceFacts.uniqueId();
  } catch (error) {
    log.warn('获取设备唯一标识失败:', error);
    return null;
  }
}

/**
 * `slice(2, 15)` drops the leading '0.' of the random number in base 36.
 */
const randomId = () => `device_${Date.now()}_${Math.random().toString(36).slice(2, 15)}`;

/** Returns the description of the phone that is sent with every sign-in. */
export async function getDeviceInfo(): Promise<DeviceInfo> {
  const { type, appVersion } = deviceFacts;
  const { name, brand, model, osVersion } = describeDevice();
  return {
    deviceId: await getDeviceId(),
    deviceName: name.slice(0, MAX_NAME_LENGTH),
    deviceType: type,
    deviceModel: model,
    deviceBrand: brand,
    osVersion,
    appVersion: appVersion || '1.0.0',
    userAgent: `${DEVICE_USER_AGENT_PREFIX}/${type}/${osVersion} ${brand}/${model}`,
  };
}

function describeDevice() {
  const { type, name, brand, model, osVersion } = deviceFacts;
  // All three details must be there, or the whole description is replaced. A name of only spaces
  // counts as missing and becomes, for example, 'Xiaomi 15 Pro'.
  if (brand && model && osVersion) return { name: name?.trim() || `${brand} ${model}`, brand, model, osVersion };

  const version = deviceFacts.platformVersion || 'unknown';
  const fallbacks = {
    ios: { name: 'iOS设备', brand: 'Apple', model: `iOS ${version}` },
    android: { name: 'Android设备', brand: 'Android', model: `Android ${version}` },
    unknown: { name: 'Unknown Device', brand: brand ?? '', model: model ?? '' },
  };
  return { ...fallbacks[type], osVersion: version };
}
