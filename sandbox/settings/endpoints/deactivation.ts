/*
 * Sends an SMS code to the signed-in user and accepts the request only with that code. Both steps
 * take the phone number from the profile, never from the request.
 */
import { requireSignIn, type LocalServer } from '../../core/LocalServer';
import { ok, okWithMessage, refuse } from '../../core/replies';
import { VerificationCodes } from '../../signIn/VerificationCodes';

/** Adds the endpoint for requests to delete an account. An SMS code confirms them. */
export function addDeactivationEndpoints(server: LocalServer): void {
  const smsCodes = server.getState(VerificationCodes);

  server.addEndpoint<'sendDeactivateCode'>(
    'POST /user/security/send-deactivate-code',
    requireSignIn(({ user }) => {
      smsCodes.send(user.profile.phone, 'deactivate');
      return ok(null);
    }),
  );

  // The purpose 'deactivate' must be the same here as when the code was sent.
  server.addEndpoint<'submitDeactivation'>(
    'POST /user/security/submit-deactivation',
    requireSignIn(({ user, body }) =>
      smsCodes.consumeIfValid(user.profile.phone, 'deactivate', body.code)
        ? okWithMessage('注销申请已提交')
        : refuse('验证码错误或已过期'),
    ),
  );
}
