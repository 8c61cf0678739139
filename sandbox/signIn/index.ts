/*
 * Answers sign-in requests by SMS code, password, WeChat or Apple, and also sends codes, checks
 * referral codes and resets passwords. The successful sign-ins end in `createSession`, which makes
 * the token and records the sign-in. A WeChat or Apple account without a linked user takes two
 * requests: the first returns a bind ticket, the second trades this ticket and an SMS code for a
 * session. Tickets and used authorisations are held in the closure of `addEndpoints`, so they last
 * as long as its handlers.
 */
import { randomUUID } from 'node:crypto';

import type { DeviceInfo, PhoneCode, ReferralCodeCheck, SignInReply, SmsCodeType } from '../../src/api/account/signIn';
import { OFFICIAL_REFERRAL_CODE } from '../../src/config/settings';
import { Chat } from '../chat/Chat';
import type { LocalServer } from '../core/LocalServer';
import { ok, refuse } from '../core/replies';
import type { User } from '../core/users';
import { otherAppAccounts, type OtherApp } from '../otherApps/accounts';
import { SignInHistory, type SignInMethod } from './SignInHistory';
import { VerificationCodes } from './VerificationCodes';

/**
 * Body of both the SMS login and the request that binds a phone number, since `signInByPhone`
 * serves both.
 */
type PhoneSignIn = PhoneCode & { recommender_uuid?: string; deviceInfo?: DeviceInfo };

const WRONG_CODE = '验证码错误或已过期';

/** A WeChat or Apple account that isn't linked to a phone number yet. */
interface Ticket {
  app: OtherApp;
  account: string;
}

export function addEndpoints(server: LocalServer): void {
  const { users } = server;
  const chat = server.getState(Chat);
  const smsCodes = server.getState(VerificationCodes);
  const signIns = server.getState(SignInHistory);
  // Keyed by the `bindTicket` text that the app gets back from `signInByOtherApp`.
  const tickets = new Map<string, Ticket>();
  // Holds whole authorisations rather than account ids, so the same account can sign in again with
  // a new one.
  const usedAuthorisations = new Set<string>();

  // The token is created first because the sign-in record refers to it.
  const createSession = (user: User, method: SignInMethod, device?: DeviceInfo) => {
    const token = users.createToken(user);
    signIns.addSignIn(user, method, device, { token });
    return ok<null, Partial<SignInReply> & { token: string }>(null, {
      token,
      im_uid: user.profile.uuid,
      im_token: chat.clients.issueSignature(user.profile.uuid),
    });
  };

  /** Signs in with an SMS code. A new user gets an account, but only with an invitation (`recommender_uuid`). */
  const signInByPhone = (
    { phone, code, recommender_uuid, deviceInfo }: PhoneSignIn,
    type: SmsCodeType,
    ticket?: Ticket,
  ) => {
    // This only looks at the code. If it were spent here, a new user who is then refused for lack
    // of an invitation would need another SMS before trying again.
    if (!smsCodes.isValid(phone, type, code)) return refuse(WRONG_CODE);
    let user = users.findByPhone(phone);
    if (!user && !recommender_uuid) return refuse('新用户需要填写达人推荐码');
    // No refusal can follow, so the code is spent now.
    smsCodes.consumeIfValid(phone, type, code);
    // Adds a user only if none was found; for an existing user, `recommender_uuid` has no effect.
    user ??= users.add({ profile: { phone }, recommenderId: recommender_uuid });
    if (ticket) {
      // The spread keeps a link to the other app, while an earlier link to the same app is
      // replaced.
      user.linkedAccounts = { ...user.linkedAccounts, [ticket.app]: ticket.account };
      user.profile[ticket.app === 'wechat' ? 'hasWechatBound' : 'hasAppleBound'] = true;
    }
    return createSession(user, ticket?.app ?? 'code', deviceInfo);
  };

  /**
   * Signs in with an authorisation from WeChat or Apple. Each authorisation begins with the account's id, and works
   * only once.
   */
  const signInByOtherApp = (app: OtherApp, authorisation: string, device: DeviceInfo) => {
    // For "abc.1" the account is "abc"; a text without a dot is the account id as a whole.
    const account = authorisation.split('.')[0]!;
    if (usedAuthorisations.has(authorisation) || !otherAppAccounts[app].some(({ id }) => id === account))
      return refuse('授权已失效，请重试');
    // Marked as used even if no user is linked yet, because the app then continues with the
    // ticket, not with the authorisation.
    usedAuthorisations.add(authorisation);
    const user = users.all().find(({ linkedAccounts }) => linkedAccounts?.[app] === account);
    if (user) return createSession(user, app, device);
    const bindTicket = `ticket-${randomUUID()}`;
    tickets.set(bindTicket, { app, account });
    return ok(null, { needBindPhone: true, bindTicket });
  };

  server.addEndpoint<'checkNewUser'>('GET /user/login/check-new-user', ({ query }) =>
    ok({ isNewUser: !users.findByPhone(query.phone ?? '') }),
  );

  server.addEndpoint<'validateReferralCode'>('POST /user/login/validate-referral-code', ({ body }) =>
    ok(checkReferralCode(server, body.referralCode)),
  );

  server.addEndpoint<'sendVerificationCode'>('POST /user/sms/send', ({ body }) => {
    const { phone, type } = body as { phone: string; type: SmsCodeType };
    // Eleven digits beginning with 1, so this endpoint sends nothing to an e-mail address.
    if (!/^1\d{10}$/.test(phone)) return refuse('手机号格式不正确');
    if (type === 'reset_password' && !users.findByPhone(phone)) return refuse('该手机号尚未注册');
    smsCodes.send(phone, type);
    return ok(null);
  });

  server.addEndpoint<'smsLogin'>('POST /user/sms/login', ({ body }) => signInByPhone(body, 'login'));

  server.addEndpoint<'passwordLogin'>('POST /user/password/login', ({ body }) => {
    const user = users.findByPhone(body.phone);
    // A user who has no password can't sign in this way, whatever the request contains.
    if (user?.password && user.password === body.password) return createSession(user, 'password', body.deviceInfo);
    // Failed attempts are recorded only for a known number, but the reply has the same text in
    // both cases.
    if (user) signIns.addSignIn(user, 'password', body.deviceInfo, { reason: '密码错误' });
    return refuse('手机号或密码错误');
  });

  server.addEndpoint<'wechatAppLogin'>('POST /user/wechat/login', ({ body }) =>
    signInByOtherApp('wechat', body.code, body.deviceInfo),
  );

  server.addEndpoint<'appleLogin'>('POST /user/apple/login', ({ body }) =>
    signInByOtherApp('apple', body.identityToken, body.deviceInfo),
  );

  server.addEndpoint<'wechatBindPhone'>('POST /user/wechat/bind-phone', ({ body }) => {
    const ticket = tickets.get(body.bindTicket);
    if (!ticket) return refuse('绑定已失效，请重新授权');
    const reply = signInByPhone(body, 'bind_phone', ticket);
    // The ticket survives a refusal, so a mistyped code doesn't force the user to authorise again.
    if (reply.success) tickets.delete(body.bindTicket);
    return reply;
  });

  // Leaves the code unspent, because `resetPassword` needs the same code again.
  server.addEndpoint<'verifyResetCode'>('POST /user/security/verify-reset-code', ({ body }) =>
    smsCodes.isValid(body.phone, 'reset_password', body.code) ? ok(null) : refuse(WRONG_CODE),
  );

  server.addEndpoint<'resetPassword'>('POST /user/password/reset', ({ body }) => {
    const user = users.findByPhone(body.phone);
    // The user is looked up first, so the code isn't spent if the number has no account.
    if (!user || !smsCodes.consumeIfValid(body.phone, 'reset_password', body.code)) return refuse(WRONG_CODE);
    user.password = body.newPassword;
    user.profile.hasPassword = true;
    users.revokeAllTokens(user);
    return ok(null);
  });
}

/**
 * Ignores case. The official code is compared first, so it wins over a user with an equal code;
 * users without a code never match.
 */
function checkReferralCode({ users }: LocalServer, code: string): ReferralCodeCheck {
  const isSame = (other?: string) => other?.toUpperCase() === code.toUpperCase();
  if (isSame(OFFICIAL_REFERRAL_CODE)) return { valid: true, recommender_uuid: 'official' };
  const talent = users.all().find(({ referralCode }) => isSame(referralCode));
  return talent
    ? { valid: true, recommender_uuid: talent.profile.uuid }
    : { valid: false, message: '达人推荐码不存在' };
}
