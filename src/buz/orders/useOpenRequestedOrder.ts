import type { ShopOfflineOrder } from '../../api/account/shopOrders';
import { apiService } from '../../api/ApiService';
import { readRows, readText } from '../../api/core/fields';
import { useLatestResult } from '../../hooks/useLatestResult';
import { useAppNavigation } from '../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';
import { useParams } from '../../services/navigation/useParams';
import { useAuth } from '../../services/session/AuthContext';

const PAGE_SIZE = 100;
const MAX_PAGES = 5;

/**
 * Opens the order that the route parameters name, for example from a notification. The order may be far down in the
 * list, so several pages are searched. Returns whether the search is still running.
 */
export function useOpenRequestedOrder(): boolean {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const isScreenVisible = useIsScreenVisible();
  const { profitRatio, initialOrderId, initialOrderNo } = useParams('ShopOfflineOrders');
  const wanted = { id: readText(initialOrderId), number: readText(initialOrderNo) };
  const openOrder = (order: ShopOfflineOrder | undefined) => {
    navigation.setParams({ initialOrderId: undefined, initialOrderNo: undefined });
    if (order) navigation.navigate('ShopOfflineOrderDetail', { order, profitRatio });
  };

  const isRequested = isScreenVisible && isLoggedIn && (wanted.id || wanted.number) !== '';
  const { data: hasFailed = false } = useLatestResult(
    isRequested ? wanted : undefined,
    async ({ id, number }, isCurrent) => {
      let order: ShopOfflineOrder | undefined;
      // The server can only search by order number. If only the id is known, look through the newest orders.
      let seen = 0;
      for (let page = 1; !order && page <= MAX_PAGES; page += 1) {
        const query = { orderKeyword: number, page, pageSize: PAGE_SIZE };
        const { success, data } = await apiService.getMyShopOfflineOrders(query);
        // Stop the search and show the order list: `true` means that the search has failed. The search starts again
        // when the user comes back to this page.
        if (!success || !isCurrent()) return true;
        const orders = readRows(data?.list);
        order =
          orders.find((each) => id !== '' && readText(each.id) === id) ??
          orders.find((each) => number !== '' && readText(each.orderNumber) === number);
        seen += orders.length;
        if (orders.length === 0 || seen >= (data?.total ?? PAGE_SIZE * MAX_PAGES)) break;
      }
      openOrder(order);
      return false;
    },
  );
  return isRequested && !hasFailed;
}
