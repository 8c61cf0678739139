import { LIANLIAN_DEVICE_DEFAULTS } from '../../config/settings';
import { deviceFacts } from '../../platform/device/deviceFacts';
import { log } from '../../platform/log';
import { getDeviceId } from './deviceIdentity';

/** The data about the phone that the payment provider requires. No field may be empty. */
export interface LianlianIpayDeviceInfo {
  device_id: string;
  device_type: 'SMQ';
  device_ip: string;
  device_gps: string;
  device_imei: string;
  device_imsi: string;
  device_iccid: string;
  device_wifimac: string;
  device_mac: string;
}

const MAX_ID_LENGTH = 128;

export async function getLianlianIpayDeviceInfo(): Promise<LianlianIpayDeviceInfo> {
  const defaults = LIANLIAN_DEVICE_DEFAULTS;
  return {
    device_id: (await getDeviceId()).slice(0, MAX_ID_LENGTH),
    device_type: 'SMQ',
    device_ip: (await readDeviceFact(deviceFacts.ipAddress)) || defaults.ipFallback,
    device_gps: defaults.gps,
    device_imei: (await readDeviceFact(deviceFacts.androidId)) || defaults.imei,
    device_imsi: defaults.imsi,
    device_iccid: defaults.iccid,
    // Phones no longer reveal their MAC address to apps, so send a default value.
    device_wifimac: defaults.wifimac,
    device_mac: defaults.mac,
  };
}

async function readDeviceFact(fact: () => Promise<string> | string | null): Promise<string> {
  try {
    return ((await fact()) ?? '').trim();
  } catch (error) {
    log.warn('获取设备信息失败:', error);
    return '';
  }
}
