import { PagedListView } from '../../../components/lists/PagedListView';
import { EmptyState } from '../../../components/page/PageState';
import type { ScreenData } from '../../../hooks/useScreenData';
import { useSinglePageList } from '../../../hooks/useSinglePageList';
import {
  cutOneRefTimeMs,
  groupBuyRefTimeMs,
  passes,
  type ActivityFilter,
} from '../../../services/campaigns/activityFilters';
import type { CutOneOrder } from '../../../services/campaigns/cutOneOrder';
import { groupBuyStanding, type GroupBuyOrder } from '../../../services/campaigns/groupBuyOrder';
import type { Orders } from './useActivities';

interface Props<Order> {
  of: ScreenData<Orders<Order>>;
  filter: ActivityFilter;
  isFiltering: boolean;
  isJoined?: boolean;
  /** The filters scroll with the orders. */
  filters: React.ReactElement;
  /** What is said when the user has none. */
  empty: string;
  render: (order: Order) => React.ReactElement;
  extraData: unknown;
}

/** Orders that are there as a whole, as many as pass the filter. */
export function ActivityList<Order extends GroupBuyOrder | CutOneOrder>(props: Props<Order>) {
  const { of, filter, isFiltering, isJoined = false, filters, empty, render, extraData } = props;

  const isFound = (order: Order) =>
    'groupCount' in order
      ? passes({ id: order.id, status: groupBuyStanding(order) }, groupBuyRefTimeMs(order, isJoined), filter)
      : passes(order, cutOneRefTimeMs(order as CutOneOrder), filter);
  const orders = of.data?.orders ?? [];
  const list = useSinglePageList(of, orders.filter(isFound), of.data?.failure ?? of.failure);
  return (
    <PagedListView
      list={list}
      keyOf={({ id }) => String(id)}
      ListHeaderComponent={filters}
      extraData={extraData}
      renderItem={({ item }) => render(item)}
      empty={<EmptyState title={isFiltering && orders.length > 0 ? '没有符合条件的订单' : empty} />}
    />
  );
}
