import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import type { PagedListData } from '../../../components/lists/PagedListView';
import { useScreenData } from '../../../hooks/useScreenData';
import {
  sortNewestFirst,
  toAgentItem,
  toMerchantItem,
  type ApplicationRecordItem,
  type Kind,
} from './applicationItems';

export type KindFilter = 'all' | Kind;
export type StatusFilter = 'all' | 'pending' | 'reviewing' | 'approved' | 'rejected';

/**
 * The status that the server expects for each filter. 待提交 (not submitted yet) has none, because the server doesn't know
 * such applications.
 */
const SERVER_STATUSES: Record<StatusFilter, string> = {
  all: '',
  pending: '',
  reviewing: 'pending',
  approved: 'approved',
  rejected: 'rejected',
};

const FIRST_PAGE = { page: 1, pageSize: 50 };

function useApplicationsOfKind<Row extends object>(
  isShown: boolean,
  status: string,
  load: (query: typeof FIRST_PAGE & { status: string }) => Promise<ApiResult<Rows<Row>>>,
  toItem: (row: Row) => ApplicationRecordItem,
) {
  return useScreenData(
    { isShown, status, load, toItem },
    async (kind): Promise<ApiResult<ApplicationRecordItem[]>> => {
      if (!kind.isShown) return { success: true, data: [] };
      const { data, ...response } = await kind.load({ status: kind.status, ...FIRST_PAGE });
      return { ...response, data: data && readRows(data.list).map(kind.toItem) };
    },
    { whenEmpty: 'failed', whenRefused: [] },
  );
}

/** Loads the applications of both types into one list. If one type fails to load, the other is still shown. */
export function useApplications(kind: KindFilter, status: StatusFilter): PagedListData<ApplicationRecordItem> {
  const serverStatus = SERVER_STATUSES[status];
  const merchants = useApplicationsOfKind(
    kind !== 'agent',
    serverStatus,
    (query) => apiService.getMerchantApplyList(query),
    toMerchantItem,
  );
  const agents = useApplicationsOfKind(
    kind !== 'merchant',
    serverStatus,
    (query) => apiService.getAgentApplyList(query),
    toAgentItem,
  );
  const [refreshing, setRefreshing] = useState(false);

  const queries = [merchants, agents];
  // Show nothing until both types have loaded. The list is sorted by date, so late rows would move the others while the
  // user taps.
  const isLoading = queries.some(({ isLoading }) => isLoading);
  const items = isLoading
    ? []
    : sortNewestFirst(queries.flatMap(({ data }) => data ?? [])).filter(
        (item) => status === 'all' || item.status === status,
      );
  const isMissing = queries.some(({ data }) => data === undefined);
  const failure = queries.find((answer) => answer.failure)?.failure;
  const isIncomplete = !isLoading && isMissing;
  const reload = async () => {
    setRefreshing(items.length > 0);
    await Promise.all(queries.map((answer) => answer.reload()));
    setRefreshing(false);
  };

  return {
    dataKey: `${kind} ${status}`,
    items,
    loadedData: items,
    failure,
    phase: isLoading ? 'loading' : items.length > 0 || !isMissing ? 'ready' : 'failed',
    hasNextPage: false,
    loadingMore: false,
    incomplete: isIncomplete,
    refreshing,
    isSignedOut: merchants.isSignedOut,
    refresh: () => void reload(),
    // There are no further pages. This only reloads the applications if one of the two types has failed to load.
    loadMore: () => {
      if (isIncomplete) void reload();
    },
  };
}
