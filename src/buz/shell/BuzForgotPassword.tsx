import { PasswordReset } from '../../screens/signIn/PasswordReset';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';

export function BuzForgotPassword() {
  const navigation = useAppNavigation();
  return <PasswordReset onDone={() => navigation.popTo('BuzLogin')} />;
}
