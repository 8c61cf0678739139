/*
 * Changes a person's sign-in and payment passwords, and compares a payment password with the
 * stored one. `proved` stands in front of both changes: it takes the signed-in person, uses up a
 * code, and then hands over the request's body.
 */
import type { Person } from '../../core/people';
import { signedIn, type Call, type Platform } from '../../core/Platform';
import { ok, refuse } from '../../core/replies';
import { SmsCodes } from '../../signIn/SmsCodes';

/** Changing what an account is kept with. A code to its own phone proves each change. */
export function security(platform: Platform): void {
  const proved = (change: (person: Person, body: Call['body']) => void) =>
    signedIn(({ person, body }) => {
      const isOwn = body.phone === person.profile.phone;
      // The store is fetched on each request, and only once the number matches the person's own.
      if (!isOwn || !platform.of(SmsCodes).use(body.phone, 'reset_password', body.code))
        return refuse('验证码错误或已过期');
      change(person, body);
      return ok(null);
    });

  platform.on<'changePassword'>(
    'POST /user/password/change',
    proved((person, { newPassword }) => {
      person.password = newPassword;
      person.profile.hasPassword = true;
    }),
  );

  platform.on<'setPaymentPassword'>(
    'POST /user/payment-password/set',
    proved((person, { paymentPassword }) => {
      person.paymentPassword = paymentPassword;
      person.profile.hasPaymentPassword = true;
    }),
  );

  platform.on<'verifyPaymentPassword'>(
    'POST /user/payment-password/verify',
    signedIn(({ person, body }) => {
      // Tells a person without a payment password to set one first, instead of calling their input
      // wrong.
      if (!person.paymentPassword) return refuse('请先设置支付密码');
      return person.paymentPassword === body.paymentPassword ? ok(null) : refuse('支付密码错误');
    }),
  );
}
