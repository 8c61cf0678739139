import { StackActions, useNavigation } from '@react-navigation/native';

import { PasswordReset } from './PasswordReset';

export function ForgotPassword() {
  const navigation = useNavigation();
  return <PasswordReset onDone={() => navigation.dispatch(StackActions.popTo('Login'))} />;
}
