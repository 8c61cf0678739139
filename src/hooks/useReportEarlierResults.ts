import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { useAuth } from '../services/session/AuthContext';
import { useLatestResult } from './useLatestResult';

/**
 * Calls `report` each time the screen becomes visible or the user returns to the app, if they are signed in. Use it to
 * show the result of an earlier action that the user hasn't seen yet.
 */
export function useReportEarlierResults(report: (isCurrent: () => boolean) => Promise<void>): void {
  const isScreenVisible = useIsScreenVisible();
  const { isLoggedIn } = useAuth();
  useLatestResult(isScreenVisible && isLoggedIn ? 'earlier' : undefined, (_query, isCurrent) => report(isCurrent), {
    autoReload: true,
  });
}
