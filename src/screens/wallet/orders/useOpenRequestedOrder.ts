import { useEffect, useEffectEvent, useState } from 'react';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import type { Rows } from '../../../api/core/ApiResult';
import { readRows, readText } from '../../../api/core/fields';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { useOfflineOrders } from './useOfflineOrders';

/**
 * Opens the order that a notification refers to. If the list of orders is too old to contain it, loads the list again,
 * once. Returns whether the app is still looking for the order.
 */
export function useOpenRequestedOrder(): boolean {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();
  const { data, failure, isSignedOut, loadNow } = useOfflineOrders();
  const params = useParams('Orders');
  const id = readText(params.openOfflineOrderId);
  const number = readText(params.openOfflineOrderNo);
  const requestedOrder = id || number ? `${id} ${number}` : '';
  /**
   * `knownOrders` is the list that was loaded before the user opened the notification. It may be older than the order.
   */
  const [request, setRequest] = useState({ requestedOrder, knownOrders: data });
  if (request.requestedOrder !== requestedOrder) setRequest({ requestedOrder, knownOrders: data });

  const open = useEffectEvent((orders: Rows<OfflineOrder>, knownOrders?: Rows<OfflineOrder>) => {
    const order = readRows(orders.list).find((each) =>
      id ? readText(each.id) === id : readText(each.orderNumber) === number,
    );
    if (!order && orders === knownOrders) {
      return void loadNow().then(({ data: reloaded }) => {
        // A list that is still empty can be the same object as before, although it was loaded again.
        if (reloaded === orders) setRequest({ requestedOrder, knownOrders: undefined });
      });
    }
    navigation.setParams({ openOfflineOrderId: undefined, openOfflineOrderNo: undefined });
    if (order) navigation.navigate('OfflineOrderDetail', { orderId: readText(order.id) });
  });
  useEffect(() => {
    if (isScreenVisible && requestedOrder && data) open(data, request.knownOrders);
  }, [isScreenVisible, requestedOrder, data, request.knownOrders]);
  return requestedOrder !== '' && !failure && !isSignedOut;
}
