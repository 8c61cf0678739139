/*
 * Starts the password reset with the phone number from the navigation parameters and returns to
 * the login screen when it is done.
 */
import { PasswordReset } from '../../domains/account/PasswordReset';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';

export function ForgotPassword() {
  const navigation = useAppNavigation();
  const { phone } = useParams('ForgotPassword');
  return <PasswordReset initialPhone={phone} onDone={() => navigation.popTo('Login')} />;
}
