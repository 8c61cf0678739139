import { trimmed, type Flag } from '../core/fields';
import { withOptions, type Request } from '../core/request';

export interface DeviceInfo {
  deviceId: string;
  deviceName: string;
  deviceType: 'ios' | 'android' | 'unknown';
  deviceModel: string;
  deviceBrand: string;
  osVersion: string;
  appVersion: string;
  userAgent: string;
}

/**
 * The fields that a sign-in response contains besides `data`: the chat account, or a ticket if the account has no phone
 * number yet.
 */
export interface SignInReply {
  im_uid: string;
  im_token: string;
  needBindPhone: boolean;
  bindTicket: string;
}

/** The data that Apple returns. Name and email are only set when the user signs in for the first time. */
export interface AppleCredential {
  identityToken: string;
  userIdentifier: string;
  email: string | null;
  fullName: { givenName: string | null; familyName: string | null } | null;
}

/** A phone number and the SMS code that was sent to it. */
export interface PhoneCode {
  phone: string;
  code: string;
}

interface PhoneSignIn extends PhoneCode {
  countryCode: string;
  /** The user who invited this new user, from `validateReferralCode`. */
  recommender_uuid?: string;
  deviceInfo: DeviceInfo;
}

export type SmsCodeType = 'login' | 'bind_phone' | 'reset_password' | 'unlink_social';

export interface ReferralCodeCheck {
  valid: Flag;
  recommender_uuid?: string;
  message?: string;
}

export const signInApi = (account: Request) => withRequest(withOptions(account, { hasNoVisibleEffect: true }));

const withRequest = (request: Request) => ({
  checkNewUser: (phone: string) =>
    request<{ isNewUser: Flag }>('/user/login/check-new-user', { method: 'GET', params: { phone } }),

  validateReferralCode: (code: string) =>
    request<ReferralCodeCheck>('/user/login/validate-referral-code', {
      method: 'POST',
      data: { referralCode: trimmed(code) },
    }),

  sendVerificationCode: (message: { phone: string; type: SmsCodeType }) =>
    request('/user/sms/send', { method: 'POST', data: message }),

  smsLogin: (login: PhoneSignIn) => request<unknown, SignInReply>('/user/sms/login', { method: 'POST', data: login }),

  passwordLogin: (login: { phone: string; password: string; deviceInfo: DeviceInfo }) =>
    request<unknown, SignInReply>('/user/password/login', { method: 'POST', data: login }),

  wechatLogin: (login: object) =>
    request<unknown, SignInReply>('/user/wechat/sms-login', { method: 'POST', data: login }),

  wechatAppLogin: (login: { code: string; deviceInfo: DeviceInfo }) =>
    request<unknown, SignInReply>('/user/wechat/login', { method: 'POST', data: login }),

  appleLogin: (login: AppleCredential & { deviceInfo: DeviceInfo }) =>
    request<unknown, SignInReply>('/user/apple/login', { method: 'POST', data: login }),

  /** Also accepts tickets from a sign-in with Apple. */
  wechatBindPhone: (binding: PhoneSignIn & { bindTicket: string }) =>
    request<unknown, SignInReply>('/user/wechat/bind-phone', { method: 'POST', data: binding }),

  appleBindPhone: (binding: object) =>
    request<unknown, SignInReply>('/user/apple/bind-phone', { method: 'POST', data: binding }),

  verifyResetCode: (check: PhoneCode) => request('/user/security/verify-reset-code', { method: 'POST', data: check }),

  resetPassword: (reset: PhoneCode & { newPassword: string }) =>
    request('/user/password/reset', { method: 'POST', data: reset }),
});
