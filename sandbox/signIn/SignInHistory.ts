/*
 * Keeps, in memory and per user, the signed-in devices and the log of sign-in attempts. Both lists
 * start with demo entries, created the first time a user's list is needed, and share one id
 * counter. `addSignIn` logs each attempt and, if it succeeded, also puts the device at the head of
 * the device list. Tokens stay inside the stored devices: `devicesOf` strips them and uses them
 * only to work out which device is asking, while `removeDevice` hands one out for revoking.
 */
import { randomUUID } from 'node:crypto';

import type { LoginDevice, LoginRecord } from '../../src/api/account/security';
import type { DeviceInfo } from '../../src/api/account/signIn';
import { daysAgo, formatDateTime } from '../core/dates';
import type { User } from '../core/users';

interface Device extends LoginDevice {
  /** Undefined for the user's own phone in the demo data. */
  token?: string;
  /**
   * Recognises the same device at its next sign-in, so that its old entry is replaced. The demo
   * devices have none.
   */
  deviceId?: string;
}

export type SignInMethod = 'code' | 'password' | 'wechat' | 'apple';

/**
 * Both IP addresses come from ranges reserved for documentation, so they belong to no real host.
 */
const HOME_LOCATION = { location: '贵州省贵阳市', ip_address: '203.0.113.24' };
const OTHER_LOCATION = { location: '', ip_address: '198.51.100.7' };

/** The devices on which users are signed in, and all attempts to sign in. */
export class SignInHistory {
  /**
   * Keyed by the `User` object itself, so a copy of a user would start again with fresh demo data.
   */
  private readonly devices = new Map<User, Device[]>();
  private readonly records = new Map<User, LoginRecord[]>();
  private lastId = 5000;

  /**
   * Returns the user's devices. Marks the device with this token as the current one, or else the phone from the demo
   * data.
   */
  devicesOf(user: User, token?: string): LoginDevice[] {
    const devices = this.storedDevicesOf(user);
    // Without a token, the first search already finds the demo phone, whose token is undefined
    // too. If that phone has been removed and no token matches, no device is current.
    const current = devices.find((device) => device.token === token) ?? devices.find((device) => !device.token);
    // The flag is worked out for each call and the stored one stays 0, because the answer depends
    // on who asks. `token` and `deviceId` are taken out so that they don't reach the reply.
    return devices.map(({ token: _token, deviceId: _id, ...device }) => ({
      ...device,
      is_current: device.id === current?.id ? 1 : 0,
      ...(device.id === current?.id && { last_active_time: formatDateTime(new Date()) }),
    }));
  }

  /**
   * Returns the stored array and not a copy; `addSignIn` relies on this when it puts new records
   * in front.
   */
  historyOf = (user: User): LoginRecord[] => {
    const existing = this.records.get(user) ?? createDemoRecords(() => this.nextId());
    this.records.set(user, existing);
    return existing;
  };

  /** Records an attempt to sign in. A successful one has a token, a failed one a reason. */
  addSignIn(
    user: User,
    method: SignInMethod,
    device: Partial<DeviceInfo> = {},
    outcome: { token: string } | { reason: string },
  ): void {
    const at = formatDateTime(new Date());
    const described = {
      device_name: device.deviceName ?? '未知设备',
      device_type: device.deviceType ?? 'unknown',
      ...HOME_LOCATION,
    };
    // On a fresh history the demo records are created first and take ids 5001 to 5003, so this
    // record gets 5004.
    this.historyOf(user).unshift({
      id: this.nextId(),
      ...described,
      login_method: method,
      login_time: at,
      ...('token' in outcome ? { status: 'success' } : { status: 'failed', failure_reason: outcome.reason }),
    });
    // A failed attempt leaves a record but no device.
    if (!('token' in outcome)) return;
    // A device that sends no id gets a random one, so it replaces no other entry. Leaving it
    // undefined would make the filter below drop the demo devices, which have no id either.
    const deviceId = device.deviceId ?? randomUUID();
    this.devices.set(user, [
      {
        id: this.nextId(),
        ...described,
        device_model: device.deviceModel,
        is_current: 0,
        is_trusted: 0,
        login_time: at,
        last_active_time: at,
        token: outcome.token,
        deviceId,
      },
      ...this.storedDevicesOf(user).filter((each) => each.deviceId !== deviceId),
    ]);
  }

  /** Removes the device from the list and returns it, so that the caller can revoke its token. */
  removeDevice(user: User, id: string): Device | undefined {
    // The id arrives as text while stored ids are numbers, hence the conversion. If none matches,
    // `removed` is undefined and the filter keeps the whole list.
    const removed = this.storedDevicesOf(user).find((device) => String(device.id) === id);
    this.devices.set(
      user,
      this.storedDevicesOf(user).filter((device) => device !== removed),
    );
    return removed;
  }

  private nextId = () => (this.lastId += 1);

  /**
   * Creates the demo devices only while the map has no entry. A list emptied by removals is still
   * an entry, so they don't come back.
   */
  private storedDevicesOf(user: User): Device[] {
    const existing = this.devices.get(user) ?? createDemoDevices(user, () => this.nextId());
    this.devices.set(user, existing);
    return existing;
  }
}

/**
 * Exactly one entry, the phone, has no token; `devicesOf` depends on that to find it.
 */
const createDemoDevices = ({ profile }: User, nextId: () => number): Device[] => [
  {
    id: nextId(),
    device_name: `${profile.nickname?.slice(-2)}的手机`,
    device_type: 'android',
    device_model: 'LM-A20',
    is_current: 0,
    is_trusted: 1,
    login_time: formatDateTime(daysAgo(2, '08:02:14')),
    last_active_time: formatDateTime(new Date()),
    ...HOME_LOCATION,
  },
  {
    id: nextId(),
    device_name: '客厅平板',
    device_type: 'ios',
    device_model: 'Tablet 11',
    is_current: 0,
    is_trusted: 1,
    login_time: formatDateTime(daysAgo(23, '20:18:40')),
    last_active_time: formatDateTime(daysAgo(3, '21:30:00')),
    token: 'tablet',
    ...HOME_LOCATION,
  },
  {
    id: nextId(),
    device_name: '未知设备',
    device_type: 'web',
    is_current: 0,
    is_trusted: 0,
    login_time: formatDateTime(daysAgo(82, '13:45:06')),
    last_active_time: formatDateTime(daysAgo(82, '13:52:00')),
    token: 'browser',
    ...OTHER_LOCATION,
  },
];

/**
 * Newest first, the order that `addSignIn` continues. The tablet's record has the same sign-in
 * time as the tablet among the demo devices, so the two should be changed together.
 */
const createDemoRecords = (nextId: () => number): LoginRecord[] => [
  {
    id: nextId(),
    device_name: '晓雨的手机',
    device_type: 'android',
    status: 'success',
    login_method: 'code',
    login_time: formatDateTime(daysAgo(0, '00:02:14')),
    ...HOME_LOCATION,
  },
  {
    id: nextId(),
    device_type: 'web',
    status: 'failed',
    login_method: 'password',
    login_time: formatDateTime(daysAgo(1, '23:41:00')),
    failure_reason: '密码错误',
    ...OTHER_LOCATION,
  },
  {
    id: nextId(),
    device_name: '客厅平板',
    device_type: 'ios',
    status: 'success',
    login_method: 'wechat',
    login_time: formatDateTime(daysAgo(23, '20:18:40')),
    logout_time: formatDateTime(daysAgo(22, '22:30:00')),
    ...HOME_LOCATION,
  },
];
