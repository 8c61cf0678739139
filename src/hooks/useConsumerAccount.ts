import { REQUEST_FAILED_MESSAGE } from '../api/core/ApiResult';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { refreshConsumerAccount } from '../services/session/consumerAccount';
import { useAppSelector } from '../store/useAppSelector';
import { useLatestResult } from './useLatestResult';

/**
 * Returns the consumer's balances, or an error message if they are missing. Loads them again each time the screen
 * becomes visible.
 */
export function useConsumerAccount() {
  const { isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { data: response, reload } = useLatestResult(
    isScreenVisible && isLoggedIn ? userKey! : undefined,
    refreshConsumerAccount,
    {
      autoReload: true,
    },
  );
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const isMissing = !account && response && !response.success && !response.requiresLogin;
  return { account, failure: isMissing ? (response.message ?? REQUEST_FAILED_MESSAGE) : undefined, reload };
}
