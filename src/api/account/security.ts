/*
 * Groups the calls that protect an account: passwords, the phone number, linked WeChat and Apple
 * accounts, deactivation, and the records of devices and sign-ins. Sensitive changes carry a code
 * that the caller must obtain beforehand; for deactivation, `sendDeactivateCode` comes before
 * `submitDeactivation`. The device and history calls also send a timestamp, in the query for GET
 * and DELETE and in the body for POST.
 */
import { optionalText, timestamp, trimmed, type Id } from '../core/fields';
import { pathSegment } from '../core/path';
import type { Request } from '../core/request';
import type { AppleCredential, PhoneCode } from './signIn';

export interface LoginDevice {
  id: Id;
  device_name: string;
  device_type: string;
  device_model?: string;
  /** 1 for the device that sends this request. */
  is_current: number;
  is_trusted: number;
  login_time: string;
  last_active_time: string;
  location?: string;
  ip_address: string;
}

/** A successful or failed attempt to sign in. */
export interface LoginRecord {
  id: Id;
  device_type?: string;
  device_name?: string;
  status: string;
  login_method: string;
  login_time: string;
  logout_time?: string;
  location?: string;
  ip_address: string;
  failure_reason?: string;
}

export const securityApi = (request: Request) => ({
  // Sends the object exactly as it is given, and so does `setPaymentPassword`. Unlike in
  // `updatePhone`, phone and code aren't trimmed here, so the caller must pass them in their final
  // form.
  changePassword: (change: PhoneCode & { newPassword: string }) =>
    request('/user/password/change', { method: 'POST', data: change }),

  setPaymentPassword: (change: PhoneCode & { paymentPassword: string }) =>
    request('/user/payment-password/set', { method: 'POST', data: change }),

  // The only call in this object that sets `hasNoVisibleEffect`: it checks a password and changes
  // no setting.
  verifyPaymentPassword: (paymentPassword: string) =>
    request('/user/payment-password/verify', { method: 'POST', data: { paymentPassword }, hasNoVisibleEffect: true }),

  /** The response contains a new session token in `data`. The caller must store it with `login`. */
  updatePhone: ({ phone, code, oldPhoneCode }: PhoneCode & { oldPhoneCode?: string }) =>
    request<{ token?: string }>('/user/security/update-phone', {
      method: 'POST',
      data: { phone: trimmed(phone), code: trimmed(code), oldPhoneCode: optionalText(oldPhoneCode) },
    }),

  wechatLinkAccount: (link: { code: string }) => request('/user/wechat/link', { method: 'POST', data: link }),

  /** This function and `appleUnlinkAccount` expect an SMS code that was requested with the type "unlink_social". */
  wechatUnlinkAccount: (unlink: { code: string }) => request('/user/wechat/unlink', { method: 'POST', data: unlink }),

  appleLinkAccount: (link: AppleCredential) => request('/user/apple/link', { method: 'POST', data: link }),

  appleUnlinkAccount: (unlink: { code: string }) => request('/user/apple/unlink', { method: 'POST', data: unlink }),

  sendDeactivateCode: () => request('/user/security/send-deactivate-code', { method: 'POST', data: {} }),

  submitDeactivation: (code: string | number) =>
    request('/user/security/submit-deactivation', { method: 'POST', data: { code: trimmed(code) } }),

  // `t` changes the query from call to call, so a response cached for an earlier URL doesn't
  // match. `page` and `pageSize` have no defaults here and stay undefined if they are omitted.
  getDevices: (page?: number, pageSize?: number) =>
    request<{ list: LoginDevice[] }>('/user/security/devices', {
      method: 'GET',
      defaultData: { list: [] },
      params: { t: timestamp(), page, pageSize },
    }),

  removeDevice: (id: Id) =>
    request(`/user/security/devices/${pathSegment(id)}`, { method: 'DELETE', params: { t: timestamp() } }),

  getLoginHistory: (page?: number, pageSize?: number, filter?: string) =>
    request<{ list: LoginRecord[] }>('/user/security/login-history', {
      method: 'GET',
      defaultData: { list: [] },
      params: { t: timestamp(), page, pageSize, filter },
    }),

  // `t` comes after the spread, so it replaces a `t` that the caller's object may contain: `{ t: 5
  // }` is sent with the new timestamp, not with 5. `logLogin` relies on the same order.
  registerDevice: (device: object) =>
    request('/user/security/register-device', { method: 'POST', data: { ...device, t: timestamp() } }),

  logLogin: (login: object) =>
    request('/user/security/login-log', { method: 'POST', data: { ...login, t: timestamp() } }),

  // Takes a `deviceId` string, while `removeDevice` takes an `Id`, the type of `LoginDevice.id`.
  updateDeviceActive: (deviceId: string) =>
    request('/user/security/update-device-active', { method: 'POST', data: { deviceId, t: timestamp() } }),
});
