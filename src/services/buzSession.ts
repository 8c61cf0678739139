import { useAuth } from './session/AuthContext';
import type { ChatCredentials } from './session/chatLogin';

/** The session as the business side sees it. There is one for the whole app: who signs in or out here does so there. */
export function useBuzSession() {
  const { isLoggedIn, token, userInfo, isLoading, login, logout, checkAuth } = useAuth();
  return {
    isLoggedIn,
    token,
    phone: userInfo?.phone ?? null,
    isLoading,
    login: (newToken: string, phone: string | null, chat?: ChatCredentials) =>
      login(newToken, { phone: phone ?? '' }, chat),
    logout,
    checkAuth,
  };
}
