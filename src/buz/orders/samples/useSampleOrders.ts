import { create } from 'zustand';

import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { SAMPLE_ORDERS } from './sampleOrders';

type Changes = Record<string, Partial<ShopOrder>>;

/** What somebody has done with the samples, by the numbers of the orders: list and detail show the same. */
const useChanges = create<{ owner?: string | null; changes: Changes }>(() => ({ changes: {} }));

export function changeOrder(orderNumber: string, change: Partial<ShopOrder>): void {
  const { userKey } = sessionState();
  useChanges.setState(({ owner, changes }) => {
    const own = owner === userKey ? changes : {};
    return { owner: userKey, changes: { ...own, [orderNumber]: { ...own[orderNumber], ...change } } };
  });
}

/** How an order stands by now. */
export function useChangedOrder(): (order: ShopOrder) => ShopOrder {
  const { userKey } = useAuth();
  const { owner, changes } = useChanges();
  return (order) => (owner === userKey ? { ...order, ...changes[order.orderNumber] } : order);
}

export const useSampleOrders = (): ShopOrder[] => SAMPLE_ORDERS.map(useChangedOrder());
