/*
 * Sets a user's two passwords and checks the one for payments. Both setters go through
 * `requireSmsCode`, which runs their change only after the code is accepted. The check needs no
 * SMS code, only a signed-in user.
 */
import { requireSignIn, type LocalServer, type RoutedRequest } from '../../core/LocalServer';
import { ok, refuse } from '../../core/replies';
import type { User } from '../../core/users';
import { VerificationCodes } from '../../signIn/VerificationCodes';

/**
 * Adds the endpoints to set the passwords for signing in and for payments. Each change needs an SMS code sent to the
 * account's own phone.
 */
export function addPasswordEndpoints(server: LocalServer): void {
  // Wraps a change in the sign-in and SMS checks. `change` returns nothing, so each setter answers
  // with the same empty success.
  const requireSmsCode = (change: (user: User, body: RoutedRequest['body']) => void) =>
    requireSignIn(({ user, body }) => {
      const isOwn = body.phone === user.profile.phone;
      // A foreign number ends the condition early, so no code is consumed for it. Both cases get
      // the same message.
      if (!isOwn || !server.getState(VerificationCodes).consumeIfValid(body.phone, 'reset_password', body.code))
        return refuse('验证码错误或已过期');
      change(user, body);
      return ok(null);
    });

  server.addEndpoint<'changePassword'>(
    'POST /user/password/change',
    requireSmsCode((user, { newPassword }) => {
      // The password goes on the user, while the profile only gets a flag that there is one.
      user.password = newPassword;
      user.profile.hasPassword = true;
    }),
  );

  server.addEndpoint<'setPaymentPassword'>(
    'POST /user/payment-password/set',
    requireSmsCode((user, { paymentPassword }) => {
      user.paymentPassword = paymentPassword;
      user.profile.hasPaymentPassword = true;
    }),
  );

  server.addEndpoint<'verifyPaymentPassword'>(
    'POST /user/payment-password/verify',
    requireSignIn(({ user, body }) => {
      if (!user.paymentPassword) return refuse('请先设置支付密码');
      return user.paymentPassword === body.paymentPassword ? ok(null) : refuse('支付密码错误');
    }),
  );
}
