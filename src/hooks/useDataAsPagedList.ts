import { useOneAtATime } from './useOneAtATime';
import type { PagedListState } from './usePagedList';
import type { ScreenData } from './useScreenData';

export type ListData = Pick<ScreenData<unknown>, 'dataKey' | 'data' | 'failure' | 'isSignedOut' | 'reload'>;

/**
 * Turns data that was loaded all at once into a list for `PagedListView`. `items` are the rows to show, such as those
 * that match a filter.
 */
export function useDataAsPagedList<T>(
  { dataKey, data, failure, isSignedOut, reload }: ListData,
  items: T[],
  message = failure,
): Omit<PagedListState<T>, 'pageCount' | 'extraFields' | 'updateRows' | 'reload'> {
  const { busy: refreshing, run } = useOneAtATime();
  const refresh = () => void run(reload);
  return {
    dataKey,
    items,
    loadedData: data,
    hasNextPage: false,
    phase: data ? 'ready' : failure ? 'failed' : 'loading',
    failure: message,
    refreshing,
    loadingMore: false,
    incomplete: Boolean(message),
    isOutdated: Boolean(data && failure),
    isSignedOut,
    refresh,
    // There are no further pages. After a failed load, the list offers a retry.
    loadMore: message ? refresh : () => {},
  };
}
