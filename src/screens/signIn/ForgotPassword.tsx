import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { PasswordReset } from './PasswordReset';

export function ForgotPassword() {
  const navigation = useAppNavigation();
  return <PasswordReset onDone={() => navigation.popTo('Login')} />;
}
