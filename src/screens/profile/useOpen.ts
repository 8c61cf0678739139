import { openRoute } from '../../services/navigation/openRoute';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useAuth } from '../../services/session/AuthContext';

export type Open = typeof openRoute;

/** Opens a screen that needs a session; without one, the sign-in. */
export function useOpen(): Open {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  return (route, ...params) => (isLoggedIn ? openRoute(route, ...params) : navigation.navigate('Login'));
}
