import type { ConsumerAccount } from '../api/account/profile';
import { useInFront } from '../services/navigation/useInFront';
import { useAuth } from '../services/session/AuthContext';
import { refreshConsumerAccount } from '../services/session/consumerAccount';
import { useAppSelector } from '../store/useAppSelector';
import { useLatest } from './useLatest';

/** The consumer's balances, brought up to date each time that the screen comes to the front. */
export function useConsumerAccount(): ConsumerAccount | null {
  const { isLoggedIn, personKey } = useAuth();
  const inFront = useInFront();
  useLatest(inFront && isLoggedIn ? String(personKey) : undefined, refreshConsumerAccount);
  return useAppSelector(({ user }) => user.consumerAccount);
}
