/*
 * Shows the shared password reset and, when it is done, goes back to `BuzLogin`.
 */
import { PasswordReset } from '../../domains/account/PasswordReset';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

export function BuzForgotPassword() {
  const navigation = useAppNavigation();
  return <PasswordReset onDone={() => navigation.popTo('BuzLogin')} />;
}
