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
import type { LoadOrderPage } from '../ownOrders';

export type SubTab = 'promoter' | 'joined';

export interface OrderList<Order> {
  orders: Order[];
  /** Error message if only the first orders could be loaded. */
  failure?: string;
}

const MAX_PAGES = 20;

/** Loads the user's bargains, and the group buys that they have either started or joined, depending on the sub-tab. */
export function useCampaignOrders(subTab: SubTab): {
  groupBuys: ScreenData<OrderList<GroupBuyOrder>>;
  bargains: ScreenData<OrderList<CutOneOrder>>;
} {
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
  loadPage: LoadOrderPage,
  read: (row: TalentOrderRow) => Order,
): Promise<ApiResult<OrderList<Order>>> {
  const { rows, failure } = await loadAllPages(loadPage, { maxPages: MAX_PAGES });
  // If no order at all was loaded, report the error instead of an empty list.
  if (failure && rows.length === 0) return { ...failure, data: undefined };
  return { success: true, data: { orders: rows.map(read), failure: failure && (failure.message ?? '加载失败') } };
}
