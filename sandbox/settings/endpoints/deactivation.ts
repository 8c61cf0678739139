import { signedIn, type Platform } from '../../core/Platform';
import { done, ok, refuse } from '../../core/replies';
import { SmsCodes } from '../../signIn/SmsCodes';

/** Takes the requests of people who want their account to end. */
export function deactivation(platform: Platform): void {
  const smsCodes = platform.of(SmsCodes);

  platform.on<'sendDeactivateCode'>(
    'POST /user/security/send-deactivate-code',
    signedIn(({ person }) => {
      smsCodes.send(person.profile.phone, 'deactivate');
      return ok(null);
    }),
  );

  platform.on<'submitDeactivation'>(
    'POST /user/security/submit-deactivation',
    signedIn(({ person, body }) =>
      smsCodes.use(person.profile.phone, 'deactivate', body.code)
        ? done('注销申请已提交')
        : refuse('验证码错误或已过期'),
    ),
  );
}
