import { useOneAtATime } from './useOneAtATime';
import type { PagedListState } from './usePagedList';
import type { ScreenData } from './useScreenData';

/** Rows that came all at once, for `PagedList`: those of `of` that the screen wants to show. */
export function useShownList<T>(
  { data, failure, signedOut, reload }: Pick<ScreenData<unknown>, 'data' | 'failure' | 'signedOut' | 'reload'>,
  items: T[],
  message = failure,
): Omit<PagedListState<T>, 'pages' | 'facts' | 'change' | 'renew'> {
  const { busy: refreshing, run } = useOneAtATime();
  const refresh = () => void run(reload);
  return {
    subject: '',
    items,
    more: false,
    phase: data ? 'ready' : failure ? 'failed' : 'loading',
    message,
    refreshing,
    loadingMore: false,
    incomplete: Boolean(message),
    signedOut,
    refresh,
    // By the end of the list there is nothing more to ask for, unless something is missing.
    loadMore: message ? refresh : () => {},
  };
}
