import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import { useDataAsPagedList } from '../../../hooks/useDataAsPagedList';
import type { ScreenData } from '../../../hooks/useScreenData';
import {
  cutOneRefTimeMs,
  groupBuyRefTimeMs,
  matchesFilter,
  type ActivityFilter,
} from '../../../services/campaigns/activityFilters';
import type { CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { getGroupBuyDisplayStatus, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import type { OrderList } from './useCampaignOrders';

interface Props<Order> {
  screenData: ScreenData<OrderList<Order>>;
  filter: ActivityFilter;
  isFiltering: boolean;
  isJoined?: boolean;
  /** Shown above the orders. Scrolls away with them. */
  filters: React.ReactElement;
  /** Title if the user has no orders. If the filter hides all orders, another title is shown. */
  emptyTitle: string;
  render: (order: Order) => React.ReactElement;
  extraData: unknown;
}

/** Shows the orders that match the filter. All orders are loaded already, so the phone does the filtering. */
export function ActivityList<Order extends GroupBuyOrder | CutOneOrder>(props: Props<Order>) {
  const { screenData, filter, isFiltering, isJoined = false, filters, emptyTitle, render, extraData } = props;

  const isMatching = (order: Order) =>
    'groupCount' in order
      ? matchesFilter(
          { id: order.id, status: getGroupBuyDisplayStatus(order) },
          groupBuyRefTimeMs(order, isJoined),
          filter,
        )
      : matchesFilter(order, cutOneRefTimeMs(order as CutOneOrder), filter);
  const orders = screenData.data?.orders ?? [];
  const list = useDataAsPagedList(
    screenData,
    orders.filter(isMatching),
    screenData.data?.failure ?? screenData.failure,
  );
  return (
    <PagedListView
      list={list}
      keyOf={({ id }) => String(id)}
      ListHeaderComponent={filters}
      extraData={extraData}
      renderItem={({ item }) => render(item)}
      empty={<EmptyState title={isFiltering && orders.length > 0 ? '没有符合条件的订单' : emptyTitle} />}
    />
  );
}
