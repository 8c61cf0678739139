import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';

export type OpenOrLogin = typeof openRoute;

/** Returns a function that opens a screen, or the login screen if nobody is signed in. */
export function useOpenOrLogin(): OpenOrLogin {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  return (route, ...params) => (isLoggedIn ? openRoute(route, ...params) : navigation.navigate('Login'));
}
