import { signedIn, type Platform } from '../../core/Platform';
import { done, refuse } from '../../core/replies';
import { SmsCodes } from '../../signIn/SmsCodes';

const WRONG_CODE = '验证码错误或已过期';

/** Another phone number or e-mail address for an account. */
export function contactChanges(platform: Platform): void {
  const { people } = platform;
  const smsCodes = platform.of(SmsCodes);

  platform.on<'updatePhone'>(
    'POST /user/security/update-phone',
    signedIn(({ person, body }) => {
      const { phone, code, oldPhoneCode } = body as Record<string, string>;
      const { profile } = person;
      if (people.withPhone(phone!)) return refuse('该手机号已绑定其他账户');
      if (!smsCodes.fits(profile.phone, 'reset_password', oldPhoneCode!)) return refuse(`旧手机号${WRONG_CODE}`);
      if (!smsCodes.use(phone!, 'bind_phone', code!)) return refuse(WRONG_CODE);
      smsCodes.use(profile.phone, 'reset_password', oldPhoneCode!);
      profile.phone = phone!;
      people.endSessions(person);
      return done('手机号更新成功', { token: people.signIn(person) });
    }),
  );

  platform.on<'sendEmailCode'>(
    'POST /frontend/account/security/send.email.code',
    signedIn(({ person, body }) => {
      const { email, type } = body as { email: string; type: 'bind_email' | 'change_email_verify_old' };
      if (!/^\S+@\S+\.\S+$/.test(email)) return refuse('邮箱格式不正确');
      if (type === 'change_email_verify_old' && email !== person.profile.email) return refuse('邮箱与当前绑定的不一致');
      smsCodes.send(email, type);
      return done('验证码已发送，请查收邮件');
    }),
  );

  platform.on<'bindEmail'>(
    'POST /frontend/account/security/bind.email',
    signedIn(({ person: { profile }, body }) => {
      const { email, code, oldEmailCode, phoneCode } = body as Record<string, string>;
      const isOwn =
        !profile.email ||
        smsCodes.fits(profile.email, 'change_email_verify_old', oldEmailCode!) ||
        smsCodes.fits(profile.phone, 'reset_password', phoneCode!);
      if (!isOwn) return refuse('身份验证未通过，请重新获取验证码');
      if (!smsCodes.use(email!, 'bind_email', code!)) return refuse(WRONG_CODE);
      if (profile.email) smsCodes.use(profile.email, 'change_email_verify_old', oldEmailCode!);
      smsCodes.use(profile.phone, 'reset_password', phoneCode!);
      Object.assign(profile, { email, hasEmail: true });
      return done('邮箱绑定成功');
    }),
  );
}
