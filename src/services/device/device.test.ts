/*
 * Tests the device id, the description of the phone and the data for the payment provider against
 * a faked phone. Each test first fills the mocked `deviceFacts` through `fakePhone`, then calls
 * the real functions, which read that same object.
 */
import { deviceFacts } from '../../platform/device/deviceFacts';
import { storage } from '../../platform/storage/storage';
import { getDeviceId, getDeviceInfo } from './deviceIdentity';
import { getLianlianIpayDeviceInfo } from './lianlianDevice';

jest.mock('../../platform/device/deviceFacts', () => ({ deviceFacts: {} }));

const PHONE = {
  type: 'android',
  platformVersion: '35',
  name: ' 小雨的手机 ',
  brand: 'Xiaomi',
  model: '15 Pro',
  osVersion: '15',
  appVersion: '2.3.0',
  uniqueId: async () => 'a1b2c3',
  androidId: () => 'a1b2c3',
  ipAddress: async () => '10.0.0.7',
};
/**
 * Changes the shared mock in place, because the tested modules hold a reference to it. Spreading
 * `PHONE` in first also resets whatever an earlier test had overridden.
 */
const fakePhone = (facts: object = {}) => Object.assign(deviceFacts, PHONE, facts);

const rejectAsUnavailable = async () => {
  throw new Error('not available');
};

// A stored id wins over the phone's, so one left by an earlier test would decide the next result.
beforeEach(() => storage.clear());

test('keeps the stored device id when the phone reports another one', async () => {
  fakePhone();
  expect(await getDeviceId()).toBe('a1b2c3');
  fakePhone({ uniqueId: async () => 'changed' });
  expect(await getDeviceId()).toBe('a1b2c3');
});

test('creates a permanent device id if the phone has none', async () => {
  fakePhone({ uniqueId: rejectAsUnavailable });
  const id = await getDeviceId();
  // The random part has at most 13 characters, as `slice(2, 15)` cuts it there.
  expect(id).toMatch(/^device_\d+_[\da-z]{1,13}$/);
  expect(await getDeviceId()).toBe(id);
});

test('returns a device id even if the storage fails', async () => {
  fakePhone();
  // Only the first read fails. The expected prefix shows that the id was made up, not taken from
  // the phone, which would give 'a1b2c3'.
  jest.spyOn(storage, 'getItem').mockRejectedValueOnce(new Error('full'));
  expect(await getDeviceId()).toMatch(/^device_/);
});

// A missing model alone is enough to drop the brand and name too: 'Xiaomi' becomes 'Android', and
// the version changes from '15' to the platform's '35'.
test.each([
  [
    'all details known',
    {},
    { deviceName: '小雨的手机', deviceModel: '15 Pro', deviceBrand: 'Xiaomi', osVersion: '15' },
  ],
  ['no name', { name: '  ' }, { deviceName: 'Xiaomi 15 Pro' }],
  ['very long name', { name: '长'.repeat(60) }, { deviceName: '长'.repeat(50) }],
  [
    'Android phone without details',
    { model: null },
    { deviceName: 'Android设备', deviceModel: 'Android 35', deviceBrand: 'Android', osVersion: '35' },
  ],
  [
    'iPhone without details',
    { type: 'ios', brand: null, platformVersion: '18.2' },
    { deviceName: 'iOS设备', deviceModel: 'iOS 18.2', deviceBrand: 'Apple' },
  ],
])('sends a complete description of the phone: %s', async (_, facts, expected) => {
  fakePhone(facts);
  const info = await getDeviceInfo();
  expect(info).toMatchObject({ deviceId: 'a1b2c3', appVersion: '2.3.0', ...expected });
  expect(info.userAgent).toBe(`Lumora/${info.deviceType}/${info.osVersion} ${info.deviceBrand}/${info.deviceModel}`);
});

test('sends the payment provider no empty fields', async () => {
  // Covers three ways to have no usable value: an id of 200 characters that is cut to 128, a fact
  // that is null and one that rejects.
  fakePhone({ uniqueId: async () => 'x'.repeat(200), androidId: () => null, ipAddress: rejectAsUnavailable });
  const device = await getLianlianIpayDeviceInfo();
  expect(device).toMatchObject({ device_type: 'SMQ', device_gps: '0.00', device_ip: '192.168.1.1' });
  expect(device.device_id).toHaveLength(128);
  expect(Object.values(device).filter((value) => value === '')).toEqual([]);
});
