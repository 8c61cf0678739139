import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';

export type OpenOrLogin = typeof openRoute;

/**
 * Returns a function that opens a screen, or the login screen if nobody is signed in. While the stored session is still
 * loading, the user counts as signed in: otherwise, a tap right after the start of the app would open the login screen.
 */
export function useOpenOrLogin(): OpenOrLogin {
  const navigation = useAppNavigation();
  const { isLoggedIn, isLoading } = useAuth();
  return (route, ...params) => (isLoggedIn || isLoading ? openRoute(route, ...params) : navigation.navigate('Login'));
}
