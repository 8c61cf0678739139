import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useParams } from '../../services/navigation/useParams';
import { PasswordReset } from './PasswordReset';

export function ForgotPassword() {
  const navigation = useAppNavigation();
  const { phone } = useParams('ForgotPassword');
  return <PasswordReset initialPhone={phone} onDone={() => navigation.popTo('Login')} />;
}
