import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';

const PAGE = 100;
const MOST_PAGES = 5;

/**
 * Opens the one order that a notice or a schedule has led to, however far down the list it stands. Tells whether it is
 * being looked for.
 */
export function useWantedOrder(): boolean {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { profitRatio, initialOrderId, initialOrderNo } = useParams('ShopOfflineOrders');
  const wanted = { id: readText(initialOrderId), number: readText(initialOrderNo) };
  const lead = (order: ShopOfflineOrder | undefined) => {
    navigation.setParams({ initialOrderId: undefined, initialOrderNo: undefined });
    if (order) navigation.navigate('ShopOfflineOrderDetail', { order, profitRatio });
  };

  const isWanted = isScreenVisible && isLoggedIn && (wanted.id || wanted.number) !== '';
  const { latest: hasFailed = false } = useLatestResult(
    isWanted ? wanted : undefined,
    async ({ id, number }, isCurrent) => {
      let order: ShopOfflineOrder | undefined;
      // The platform finds orders by their number alone: by its id, one is looked for among the newest.
      let seen = 0;
      for (let page = 1; !order && page <= MOST_PAGES; page += 1) {
        const query = { orderKeyword: number, page, pageSize: PAGE };
        const { success, data } = await apiService.getMyShopOfflineOrders(query);
        // Whoever comes back to the list later gets another attempt.
        if (!success || !isCurrent()) return true;
        const orders = readRows(data?.list);
        order =
          orders.find((each) => id !== '' && readText(each.id) === id) ??
          orders.find((each) => number !== '' && readText(each.orderNumber) === number);
        seen += orders.length;
        if (orders.length === 0 || seen >= (data?.total ?? PAGE * MOST_PAGES)) break;
      }
      lead(order);
      return false;
    },
  );
  return isWanted && !hasFailed;
}
