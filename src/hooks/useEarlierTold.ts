import { useInFront } from '../services/navigation/useInFront';
import { useAuth } from '../services/session/AuthContext';
import { useLatest } from './useLatest';

/** Tells people who come back to a page how something ended that they have heard nothing of. */
export function useEarlierTold(tell: (isInFront: () => boolean) => Promise<void>): void {
  const inFront = useInFront();
  const { isLoggedIn } = useAuth();
  useLatest(inFront && isLoggedIn ? 'earlier' : undefined, (_question, isCurrent) => tell(isCurrent), {
    renewed: true,
  });
}
