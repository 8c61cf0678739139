import { REQUEST_FAILED_MESSAGE } from '../api/core/ApiResult';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { refreshConsumerAccount } from '../services/session/consumerAccount';
import { useAppSelector } from '../store/useAppSelector';
import { useLatest } from './useLatest';

/** The consumer's balances, or why they are missing, brought up to date each time that the screen comes to the front. */
export function useConsumerAccount() {
  const { isLoggedIn, userKey } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { latest, retry } = useLatest(isScreenVisible && isLoggedIn ? userKey! : undefined, refreshConsumerAccount, {
    renewed: true,
  });
  const account = useAppSelector(({ user }) => user.consumerAccount);
  const isMissing = !account && latest && !latest.success && !latest.requiresLogin;
  return { account, failure: isMissing ? (latest.message ?? REQUEST_FAILED_MESSAGE) : undefined, reload: retry };
}
