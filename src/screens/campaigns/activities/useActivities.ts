/*
 * Loads the user's group buys and bargains as two separate sets of screen data. For each,
 * loadOrders collects the pages, converts the rows with the reader it is given, and reports a
 * complete list, a partial list with an error message, or a plain failure.
 */
import { apiService } from '../../../api/ApiService';
import type { TalentOrderRow } from '../../../api/base/talentCampaigns';
import type { ApiResult } from '../../../api/core/ApiResult';
import { useScreenData, type ScreenData } from '../../../hooks/useScreenData';
import { cutOneOrderFromApi, type CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import {
  groupBuyOrderFromApi,
  joinedGroupBuyFromApi,
  type GroupBuyOrder,
} from '../../../services/campaigns/groupBuyOrder';
import { loadAllPages } from '../../../services/loadAllPages';
import type { ListOwn } from '../ownOrders';

export type SubTab = 'promoter' | 'joined';

export interface Orders<Order> {
  orders: Order[];
  /** Why the later ones are missing. */
  failure?: string;
}

/**
 * Limits how many pages are requested for one list, so a very long history can't keep the loading
 * going.
 */
const MOST_PAGES = 20;

/** The user's groups, started or joined, and their bargains. */
export function useActivities(subTab: SubTab): {
  groupBuys: ScreenData<Orders<GroupBuyOrder>>;
  bargains: ScreenData<Orders<CutOneOrder>>;
} {
  // The sub-tab is handed to the hook and comes back as the argument of the loader, which picks
  // the request and the reader together. They have to match, because started and joined groups are
  // converted by different functions.
  return {
    groupBuys: useScreenData(
      subTab,
      (tab) =>
        tab === 'promoter'
          ? loadOrders(apiService.getMyTalentGroupBuyOrders, groupBuyOrderFromApi)
          : loadOrders(apiService.getMyJoinedTalentGroupBuyOrders, joinedGroupBuyFromApi),
      { whenEmpty: 'failed', whenRefused: { orders: [] } },
    ),
    bargains: useScreenData(() => loadOrders(apiService.getMyTalentCutOneOrders, cutOneOrderFromApi), {
      whenEmpty: 'failed',
      whenRefused: { orders: [] },
    }),
  };
}

async function loadOrders<Order>(
  listOwn: ListOwn,
  read: (row: TalentOrderRow) => Order,
): Promise<ApiResult<Orders<Order>>> {
  const { rows, failure } = await loadAllPages(listOwn, { maxPages: MOST_PAGES });
  // Nothing came: that is no list without orders.
  if (failure && rows.length === 0) return { ...failure, data: undefined };
  // Also reached if a later page failed: the rows that did arrive count as a success, and the
  // message explains the gap. Without a failure this field is undefined.
  return { success: true, data: { orders: rows.map(read), failure: failure && (failure.message ?? '加载失败') } };
}
