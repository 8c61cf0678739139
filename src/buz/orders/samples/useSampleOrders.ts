import { create } from 'zustand';

import type { ShopOrder } from '../../../services/navigation/routeRecords';
import { useAuth } from '../../../services/session/AuthContext';
import { sessionState } from '../../../services/session/session';
import { SAMPLE_ORDERS } from './sampleOrders';

type Changes = Record<string, Partial<ShopOrder>>;

/**
 * The user's changes to the sample orders, by order number. A global store, so that the list and the details show the
 * same changes.
 */
const useOrderChanges = create<{ owner?: string | null; changes: Changes }>(() => ({ changes: {} }));

export function changeSampleOrder(orderNumber: string, change: Partial<ShopOrder>): void {
  const { userKey } = sessionState();
  useOrderChanges.setState(({ owner, changes }) => {
    const own = owner === userKey ? changes : {};
    return { owner: userKey, changes: { ...own, [orderNumber]: { ...own[orderNumber], ...change } } };
  });
}

/** Returns a function that applies the user's changes to a sample order. */
export function useApplySampleChanges(): (order: ShopOrder) => ShopOrder {
  const { userKey } = useAuth();
  const { owner, changes } = useOrderChanges();
  return (order) => (owner === userKey ? { ...order, ...changes[order.orderNumber] } : order);
}

export const useSampleOrders = (): ShopOrder[] => SAMPLE_ORDERS.map(useApplySampleChanges());
