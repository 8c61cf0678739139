import { useOneAtATime } from './useOneAtATime';
import type { PagedListState } from './usePagedList';
import type { ScreenData } from './useScreenData';

export type ListData = Pick<ScreenData<unknown>, 'subject' | 'data' | 'failure' | 'signedOut' | 'reload'>;

/** Rows that came all at once, for `PagedList`: those of `of` that the screen wants to show. */
export function useLoadedList<T>(
  { subject, data, failure, signedOut, reload }: ListData,
  items: T[],
  message = failure,
): Omit<PagedListState<T>, 'pages' | 'facts' | 'change' | 'renew'> {
  const { busy: refreshing, run } = useOneAtATime();
  const refresh = () => void run(reload);
  return {
    subject,
    items,
    loaded: data,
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
