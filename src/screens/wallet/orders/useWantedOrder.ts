import { useEffect, useEffectEvent, useState } from 'react';

import type { OfflineOrder } from '../../../api/account/offlineOrders';
import type { Rows } from '../../../api/core/ApiResult';
import { readRows, readText } from '../../../api/core/fields';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { useIsScreenVisible } from '../../../services/navigation/useIsScreenVisible';
import { useParams } from '../../../services/navigation/useParams';
import { useOfflineOrders } from './useOfflineOrders';

/**
 * A notice names an order by its id or its number: it is opened as soon as the platform has listed it. Tells whether it
 * is waited for.
 */
export function useWantedOrder(): boolean {
  const navigation = useAppNavigation();
  const isScreenVisible = useIsScreenVisible();
  const { data, failure, isSignedOut, reload } = useOfflineOrders();
  const params = useParams('Orders');
  const id = readText(params.openOfflineOrderId);
  const number = readText(params.openOfflineOrderNo);
  const wanted = id || number ? `${id} ${number}` : '';
  /** What was known when it was asked for may be older than the order. */
  const [asked, setAsked] = useState({ wanted, known: data });
  if (asked.wanted !== wanted) setAsked({ wanted, known: data });

  const open = useEffectEvent((orders: Rows<OfflineOrder>) => {
    const order = readRows(orders.list).find((each) =>
      id ? readText(each.id) === id : readText(each.orderNumber) === number,
    );
    if (!order && orders === asked.known) return void reload();
    navigation.setParams({ openOfflineOrderId: undefined, openOfflineOrderNo: undefined });
    if (order) navigation.navigate('OfflineOrderDetail', { orderId: readText(order.id) });
  });
  useEffect(() => {
    if (isScreenVisible && wanted && data) open(data);
  }, [isScreenVisible, wanted, data]);
  return wanted !== '' && !failure && !isSignedOut;
}
