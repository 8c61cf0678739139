import { apiService } from '../../../api/ApiService';
import { readRows, readText } from '../../../api/core/fields';
import { useLatest } from '../../../hooks/useLatest';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useInFront } from '../../../services/navigation/useInFront';
import { useParams } from '../../../services/navigation/useParams';
import { useAuth } from '../../../services/session/AuthContext';

/**
 * A notice names an order by its id or its number: it is opened as soon as the platform has listed it. Tells whether one
 * is wanted.
 */
export function useWantedOrder(): boolean {
  const navigation = useAppNavigation();
  const { isLoggedIn } = useAuth();
  const inFront = useInFront();
  const params = useParams('Orders');
  const id = readText(params.openOfflineOrderId);
  const number = readText(params.openOfflineOrderNo);

  useLatest(inFront && isLoggedIn && (id || number) ? `${id} ${number}` : undefined, async (isCurrent) => {
    const { success, data } = await apiService.getMyOfflineOrders();
    // Whoever comes back to the list later gets another attempt.
    if (!success || !isCurrent()) return;
    const order = readRows(data?.list).find((each) =>
      id ? readText(each.id) === id : readText(each.orderNumber) === number,
    );
    navigation.setParams({ openOfflineOrderId: undefined, openOfflineOrderNo: undefined });
    if (order) navigation.navigate('OfflineOrderDetail', { orderId: readText(order.id) });
  });
  return Boolean(id || number);
}
