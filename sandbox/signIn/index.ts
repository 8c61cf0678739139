import { randomUUID } from 'node:crypto';

import type { DeviceInfo, PhoneCode, ReferralCodeCheck, SignInReply, SmsCodeType } from '../../src/api/account/signIn';
import { OFFICIAL_REFERRAL_CODE } from '../../src/config/settings';
import { Chat } from '../chat/Chat';
import type { Person } from '../core/people';
import type { Platform } from '../core/Platform';
import { ok, refuse } from '../core/replies';
import { otherAccounts, type OtherApp } from '../otherApps/accounts';
import { SignIns, type SignInMethod } from './SignIns';
import { SmsCodes } from './SmsCodes';

type PhoneSignIn = PhoneCode & { recommender_uuid?: string; deviceInfo?: DeviceInfo };

const WRONG_CODE = '验证码错误或已过期';

/** The account of another app that still needs a phone number here. */
interface Ticket {
  app: OtherApp;
  account: string;
}

export function endpoints(platform: Platform): void {
  const { people } = platform;
  const chat = platform.of(Chat);
  const smsCodes = platform.of(SmsCodes);
  const signIns = platform.of(SignIns);
  const tickets = new Map<string, Ticket>();
  const spent = new Set<string>();

  const signedInAs = (person: Person, method: SignInMethod, device?: DeviceInfo) => {
    const token = people.signIn(person);
    signIns.record(person, method, device, { token });
    return ok<null, Partial<SignInReply> & { token: string }>(null, {
      token,
      im_uid: person.profile.uuid,
      im_token: chat.clients.issueSignature(person.profile.uuid),
    });
  };

  /** Newcomers get an account, if somebody invited them. */
  const signInByPhone = (
    { phone, code, recommender_uuid, deviceInfo }: PhoneSignIn,
    type: SmsCodeType,
    ticket?: Ticket,
  ) => {
    if (!smsCodes.fits(phone, type, code)) return refuse(WRONG_CODE);
    let person = people.withPhone(phone);
    if (!person && !recommender_uuid) return refuse('新用户需要填写达人推荐码');
    smsCodes.use(phone, type, code);
    person ??= people.add({ profile: { phone }, recommender: recommender_uuid });
    if (ticket) {
      person.linked = { ...person.linked, [ticket.app]: ticket.account };
      person.profile[ticket.app === 'wechat' ? 'hasWechatBound' : 'hasAppleBound'] = true;
    }
    return signedInAs(person, ticket?.app ?? 'code', deviceInfo);
  };

  /** Each authorisation is good once. Its text begins with the account that gave it. */
  const signInByOtherApp = (app: OtherApp, authorisation: string, device: DeviceInfo) => {
    const account = authorisation.split('.')[0]!;
    if (spent.has(authorisation) || !otherAccounts[app].some(({ id }) => id === account))
      return refuse('授权已失效，请重试');
    spent.add(authorisation);
    const person = people.all().find(({ linked }) => linked?.[app] === account);
    if (person) return signedInAs(person, app, device);
    const bindTicket = `ticket-${randomUUID()}`;
    tickets.set(bindTicket, { app, account });
    return ok(null, { needBindPhone: true, bindTicket });
  };

  platform.on<'checkNewUser'>('GET /user/login/check-new-user', ({ query }) =>
    ok({ isNewUser: !people.withPhone(query.phone ?? '') }),
  );

  platform.on<'validateReferralCode'>('POST /user/login/validate-referral-code', ({ body }) =>
    ok(checkReferralCode(platform, body.referralCode)),
  );

  platform.on<'sendVerificationCode'>('POST /user/sms/send', ({ body }) => {
    const { phone, type } = body as { phone: string; type: SmsCodeType };
    if (!/^1\d{10}$/.test(phone)) return refuse('手机号格式不正确');
    if (type === 'reset_password' && !people.withPhone(phone)) return refuse('该手机号尚未注册');
    smsCodes.send(phone, type);
    return ok(null);
  });

  platform.on<'smsLogin'>('POST /user/sms/login', ({ body }) => signInByPhone(body, 'login'));

  platform.on<'passwordLogin'>('POST /user/password/login', ({ body }) => {
    const person = people.withPhone(body.phone);
    if (person?.password && person.password === body.password) return signedInAs(person, 'password', body.deviceInfo);
    if (person) signIns.record(person, 'password', body.deviceInfo, { reason: '密码错误' });
    return refuse('手机号或密码错误');
  });

  platform.on<'wechatAppLogin'>('POST /user/wechat/login', ({ body }) =>
    signInByOtherApp('wechat', body.code, body.deviceInfo),
  );

  platform.on<'appleLogin'>('POST /user/apple/login', ({ body }) =>
    signInByOtherApp('apple', body.identityToken, body.deviceInfo),
  );

  platform.on<'wechatBindPhone'>('POST /user/wechat/bind-phone', ({ body }) => {
    const ticket = tickets.get(body.bindTicket);
    if (!ticket) return refuse('绑定已失效，请重新授权');
    const reply = signInByPhone(body, 'bind_phone', ticket);
    if (reply.success) tickets.delete(body.bindTicket);
    return reply;
  });

  platform.on<'verifyResetCode'>('POST /user/security/verify-reset-code', ({ body }) =>
    smsCodes.fits(body.phone, 'reset_password', body.code) ? ok(null) : refuse(WRONG_CODE),
  );

  platform.on<'resetPassword'>('POST /user/password/reset', ({ body }) => {
    const person = people.withPhone(body.phone);
    if (!person || !smsCodes.use(body.phone, 'reset_password', body.code)) return refuse(WRONG_CODE);
    person.password = body.newPassword;
    person.profile.hasPassword = true;
    people.endSessions(person);
    return ok(null);
  });
}

function checkReferralCode({ people }: Platform, code: string): ReferralCodeCheck {
  if (code === OFFICIAL_REFERRAL_CODE) return { valid: true, recommender_uuid: 'official' };
  const talent = people.all().find(({ referralCode }) => referralCode === code);
  return talent
    ? { valid: true, recommender_uuid: talent.profile.uuid }
    : { valid: false, message: '达人推荐码不存在' };
}
