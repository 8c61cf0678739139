import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { useLatest } from './useLatest';

/** Tells people who come back to a page how something ended that they have heard nothing of. */
export function useEarlierResultReport(tell: (isInFront: () => boolean) => Promise<void>): void {
  const isScreenVisible = useIsScreenVisible();
  const { isLoggedIn } = useAuth();
  useLatest(isScreenVisible && isLoggedIn ? 'earlier' : undefined, (_question, isCurrent) => tell(isCurrent), {
    renewed: true,
  });
}
