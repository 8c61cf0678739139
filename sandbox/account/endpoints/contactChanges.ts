/*
 * Lets a signed-in user replace the phone number or e-mail address in their profile. The handlers
 * share one store of codes, which they ask by recipient, purpose and code. A change first checks a
 * code for the old contact, if there is one, then consumes the code for the new contact, and only
 * then writes to the profile.
 */
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { okWithMessage, refuse } from '../../core/replies';
import { VerificationCodes } from '../../signIn/VerificationCodes';

const WRONG_CODE = '验证码错误或已过期';

/** Adds the endpoints to change an account's phone number or e-mail address. Verification codes confirm each change. */
export function addContactChangeEndpoints(server: LocalServer): void {
  const { users } = server;
  const smsCodes = server.getState(VerificationCodes);

  server.addEndpoint<'updatePhone'>(
    'POST /user/security/update-phone',
    requireSignIn(({ user, body }) => {
      const { phone, code, oldPhoneCode } = body as Record<string, string>;
      const { profile } = user;
      if (users.findByPhone(phone!)) return refuse('该手机号已绑定其他账户');
      // Only looked at, not consumed: if the new number's code proves wrong below, the old
      // number's code remains for another attempt.
      if (!smsCodes.isValid(profile.phone, 'reset_password', oldPhoneCode!)) return refuse(`旧手机号${WRONG_CODE}`);
      if (!smsCodes.consumeIfValid(phone!, 'bind_phone', code!)) return refuse(WRONG_CODE);
      // Has to run before the assignment below, because the old code is looked up under the old
      // number.
      smsCodes.consumeIfValid(profile.phone, 'reset_password', oldPhoneCode!);
      profile.phone = phone!;
      // In the other order, the token created for this reply would be revoked as well.
      users.revokeAllTokens(user);
      return okWithMessage('手机号更新成功', { token: users.createToken(user) });
    }),
  );

  server.addEndpoint<'sendEmailCode'>(
    'POST /frontend/account/security/send.email.code',
    requireSignIn(({ user, body }) => {
      const { email, type } = body as { email: string; type: 'bind_email' | 'change_email_verify_old' };
      if (!/^\S+@\S+\.\S+$/.test(email)) return refuse('邮箱格式不正确');
      if (type === 'change_email_verify_old' && email !== user.profile.email) return refuse('邮箱与当前绑定的不一致');
      smsCodes.send(email, type);
      return okWithMessage('验证码已发送，请查收邮件');
    }),
  );

  server.addEndpoint<'bindEmail'>(
    'POST /frontend/account/security/bind.email',
    requireSignIn(({ user: { profile }, body }) => {
      const { email, code, oldEmailCode, phoneCode } = body as Record<string, string>;
      // An account without an address passes at once. Otherwise one code is enough, from the old
      // mailbox or the account's phone.
      const isOwn =
        !profile.email ||
        smsCodes.isValid(profile.email, 'change_email_verify_old', oldEmailCode!) ||
        smsCodes.isValid(profile.phone, 'reset_password', phoneCode!);
      if (!isOwn) return refuse('身份验证未通过，请重新获取验证码');
      if (!smsCodes.consumeIfValid(email!, 'bind_email', code!)) return refuse(WRONG_CODE);
      if (profile.email) smsCodes.consumeIfValid(profile.email, 'change_email_verify_old', oldEmailCode!);
      smsCodes.consumeIfValid(profile.phone, 'reset_password', phoneCode!);
      Object.assign(profile, { email, hasEmail: true });
      return okWithMessage('邮箱绑定成功');
    }),
  );
}
