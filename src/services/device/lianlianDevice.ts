import { LIANLIAN_DEVICE_DEFAULTS } from '../../config/settings';
import { deviceFacts } from '../../platform/device/deviceFacts';
import { log } from '../../platform/log';
import { getDeviceId } from './deviceIdentity';

/** The phone as the payment provider wants it described: no field may be empty. */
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

const LONGEST_ID = 128;

export async function getLianlianIpayDeviceInfo(): Promise<LianlianIpayDeviceInfo> {
  const defaults = LIANLIAN_DEVICE_DEFAULTS;
  return {
    device_id: (await getDeviceId()).slice(0, LONGEST_ID),
    device_type: 'SMQ',
    device_ip: (await read(deviceFacts.ipAddress)) || defaults.ipFallback,
    device_gps: defaults.gps,
    device_imei: (await read(deviceFacts.androidId)) || defaults.imei,
    device_imsi: defaults.imsi,
    device_iccid: defaults.iccid,
    // Phones no longer tell apps their network card's address.
    device_wifimac: defaults.wifimac,
    device_mac: defaults.mac,
  };
}

async function read(fact: () => Promise<string> | string | null): Promise<string> {
  try {
    return ((await fact()) ?? '').trim();
  } catch (error) {
    log.warn('获取设备信息失败:', error);
    return '';
  }
}
