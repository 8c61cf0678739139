import { useState } from 'react';

import { apiService } from '../../../api/ApiService';
import type { ApiResult, Rows } from '../../../api/core/ApiResult';
import { readRows } from '../../../api/core/fields';
import type { PagedListData } from '../../../components/lists/PagedListView';
import { useScreenData } from '../../../hooks/useScreenData';
import { agentItem, byApplyDate, merchantItem, type ApplicationRecordItem, type Kind } from './applicationItems';

export type KindFilter = 'all' | Kind;
export type StatusFilter = 'all' | 'pending' | 'reviewing' | 'approved' | 'rejected';

/** As the platform names them. What waits to be sent is on the phone only, so nothing can be asked about it. */
const ASKED: Record<StatusFilter, string> = {
  all: '',
  pending: '',
  reviewing: 'pending',
  approved: 'approved',
  rejected: 'rejected',
};

const PAGE = { page: 1, pageSize: 50 };

function useKind<Row extends object>(
  isWanted: boolean,
  status: string,
  load: (query: typeof PAGE & { status: string }) => Promise<ApiResult<Rows<Row>>>,
  itemOf: (row: Row) => ApplicationRecordItem,
) {
  return useScreenData(
    { isWanted, status, load, itemOf },
    async (kind): Promise<ApiResult<ApplicationRecordItem[]>> => {
      if (!kind.isWanted) return { success: true, data: [] };
      const { data, ...answer } = await kind.load({ status: kind.status, ...PAGE });
      return { ...answer, data: data && readRows(data.list).map(kind.itemOf) };
    },
    { whenEmpty: 'failed', whenRefused: [] },
  );
}

/** The applications of both kinds in one list. One kind may fail alone; the other is shown all the same. */
export function useApplications(kind: KindFilter, status: StatusFilter): PagedListData<ApplicationRecordItem> {
  const asked = ASKED[status];
  const merchants = useKind(kind !== 'agent', asked, (query) => apiService.getMerchantApplyList(query), merchantItem);
  const agents = useKind(kind !== 'merchant', asked, (query) => apiService.getAgentApplyList(query), agentItem);
  const [refreshing, setRefreshing] = useState(false);

  const answers = [merchants, agents];
  // They stand by their days: those of the second kind would push the others from under a finger.
  const isLoading = answers.some(({ isLoading }) => isLoading);
  const items = isLoading
    ? []
    : byApplyDate(answers.flatMap(({ data }) => data ?? [])).filter(
        (item) => status === 'all' || item.status === status,
      );
  const isMissing = answers.some(({ data }) => data === undefined);
  const failure = answers.find((answer) => answer.failure)?.failure;
  const isIncomplete = !isLoading && isMissing;
  const reload = async () => {
    setRefreshing(items.length > 0);
    await Promise.all(answers.map((answer) => answer.reload()));
    setRefreshing(false);
  };

  return {
    dataKey: `${kind} ${status}`,
    items,
    loadedData: items,
    message: failure,
    phase: isLoading ? 'loading' : items.length > 0 || !isMissing ? 'ready' : 'failed',
    hasNextPage: false,
    loadingMore: false,
    incomplete: isIncomplete,
    refreshing,
    isSignedOut: merchants.isSignedOut,
    refresh: () => void reload(),
    // There are no further pages; only a kind that did not come is asked for by hand.
    loadMore: () => {
      if (isIncomplete) void reload();
    },
  };
}
