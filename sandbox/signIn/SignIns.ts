/*
 * Remembers where each person is signed in and how every attempt went, for as long as the object
 * lives. `record` is the way in: it writes to the log each time and touches the device list only
 * after a success. Reading goes through `devicesOf` and `historyOf`, which fill a person's list
 * with invented earlier entries on first use. Ids for both lists come from a single counter, so a
 * device and a log entry never share one.
 */
import { randomUUID } from 'node:crypto';

import type { LoginDevice, LoginRecord } from '../../src/api/account/security';
import type { DeviceInfo } from '../../src/api/account/signIn';
import { daysAgo, localTime } from '../core/localTime';
import type { Person } from '../core/people';

interface Device extends LoginDevice {
  /** What the device signed in with. */
  token?: string;
  /**
   * Set for devices added by `record`, where it ties a repeated sign-in to the entry it replaces.
   */
  deviceId?: string;
}

export type SignInMethod = 'code' | 'password' | 'wechat' | 'apple';

/**
 * The IP addresses are from blocks set aside for examples in documentation.
 */
const HOME = { location: '贵州省贵阳市', ip_address: '203.0.113.24' };
const ELSEWHERE = { location: '', ip_address: '198.51.100.7' };

/** On which devices people are signed in, and every attempt to sign in. */
export class SignIns {
  /**
   * The key is the object's identity, so callers must pass the same `Person` object each time to
   * see the same devices.
   */
  private readonly devices = new Map<Person, Device[]>();
  private readonly records = new Map<Person, LoginRecord[]>();
  /**
   * `nextId` adds 1 before returning, so the first id is 5001.
   */
  private lastId = 5000;

  /** As seen from the device that holds this token; one that never signed in here is the person's own phone. */
  devicesOf(person: Person, token?: string): LoginDevice[] {
    const devices = this.listOf(person);
    // The second search serves callers whose token is in no entry. It finds nothing once the phone
    // without a token has been removed, and then every device is returned with `is_current` 0.
    const current = devices.find((device) => device.token === token) ?? devices.find((device) => !device.token);
    // Builds new objects, so marking the current device and refreshing its last activity leaves
    // the stored entries as they were. The later spreads win over the copied fields.
    return devices.map(({ token: _token, deviceId: _id, ...device }) => ({
      ...device,
      is_current: device.id === current?.id ? 1 : 0,
      ...(device.id === current?.id && { last_active_time: localTime(new Date()) }),
    }));
  }

  /**
   * The array is stored before it is returned, so that an entry added by the caller is still there
   * at the next call.
   */
  historyOf = (person: Person): LoginRecord[] => {
    const known = this.records.get(person) ?? earlierSignIns(() => this.nextId());
    this.records.set(person, known);
    return known;
  };

  /** A sign-in that worked has a token, one that failed a reason. */
  record(
    person: Person,
    method: SignInMethod,
    device: Partial<DeviceInfo> = {},
    outcome: { token: string } | { reason: string },
  ): void {
    // Taken once, so that the log entry and the device show the same sign-in time.
    const at = localTime(new Date());
    const described = {
      device_name: device.deviceName ?? '未知设备',
      device_type: device.deviceType ?? 'unknown',
      ...HOME,
    };
    this.historyOf(person).unshift({
      id: this.nextId(),
      ...described,
      login_method: method,
      login_time: at,
      ...('token' in outcome ? { status: 'success' } : { status: 'failed', failure_reason: outcome.reason }),
    });
    // From here on the outcome is known to have a token, which the new device needs.
    if (!('token' in outcome)) return;
    const deviceId = device.deviceId ?? randomUUID();
    // The new entry goes first and older ones with the same device id drop out. Signing in twice
    // from one phone therefore leaves one entry, with the latest token and a new list id.
    this.devices.set(person, [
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
      ...this.listOf(person).filter((each) => each.deviceId !== deviceId),
    ]);
  }

  /** Takes the device off the list, and yields the token that must stop working. */
  remove(person: Person, id: string): Device | undefined {
    // `find` yields the stored entry including its token. The phone from the invented data has no
    // token, so a caller must expect undefined there, just as it must for an unknown id.
    const removed = this.listOf(person).find((device) => String(device.id) === id);
    this.devices.set(
      person,
      this.listOf(person).filter((device) => device !== removed),
    );
    return removed;
  }

  private nextId = () => (this.lastId += 1);

  /**
   * `??` replaces only a missing list. After the last device is removed the empty array stays, and
   * the invented devices are not created again.
   */
  private listOf(person: Person): Device[] {
    const known = this.devices.get(person) ?? earlierDevices(person, () => this.nextId());
    this.devices.set(person, known);
    return known;
  }
}

/**
 * The phone is named after the last two characters of the nickname, so one that ends in 晓雨 gives
 * 晓雨的手机. It must stay the only entry without a token, since `devicesOf` takes the first such entry
 * as the person's own phone.
 */
const earlierDevices = ({ profile }: Person, nextId: () => number): Device[] => [
  {
    id: nextId(),
    device_name: `${profile.nickname?.slice(-2)}的手机`,
    device_type: 'android',
    device_model: 'LM-A20',
    is_current: 0,
    is_trusted: 1,
    login_time: localTime(daysAgo(2, '08:02:14')),
    last_active_time: localTime(new Date()),
    ...HOME,
  },
  {
    id: nextId(),
    device_name: '客厅平板',
    device_type: 'ios',
    device_model: 'Tablet 11',
    is_current: 0,
    is_trusted: 1,
    login_time: localTime(daysAgo(23, '20:18:40')),
    last_active_time: localTime(daysAgo(3, '21:30:00')),
    token: 'tablet',
    ...HOME,
  },
  {
    id: nextId(),
    device_name: '未知设备',
    device_type: 'web',
    is_current: 0,
    is_trusted: 0,
    login_time: localTime(daysAgo(82, '13:45:06')),
    last_active_time: localTime(daysAgo(82, '13:52:00')),
    token: 'browser',
    ...ELSEWHERE,
  },
];

/**
 * Sorted from newest to oldest, because `record` adds at the front and nothing sorts the list
 * afterwards. The failed attempt has a reason, as failed entries made by `record` do.
 */
const earlierSignIns = (nextId: () => number): LoginRecord[] => [
  {
    id: nextId(),
    device_name: '晓雨的手机',
    device_type: 'android',
    status: 'success',
    login_method: 'code',
    login_time: localTime(daysAgo(0, '00:02:14')),
    ...HOME,
  },
  {
    id: nextId(),
    device_type: 'web',
    status: 'failed',
    login_method: 'password',
    login_time: localTime(daysAgo(1, '23:41:00')),
    failure_reason: '密码错误',
    ...ELSEWHERE,
  },
  {
    id: nextId(),
    device_name: '客厅平板',
    device_type: 'ios',
    status: 'success',
    login_method: 'wechat',
    login_time: localTime(daysAgo(23, '20:18:40')),
    logout_time: localTime(daysAgo(22, '22:30:00')),
    ...HOME,
  },
];
