import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readRows, readText } from '../../../api/core/fields';
import { toDay, type DayRange } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import { hasDividendEnded } from '../../../services/wallet/offlineDividend';
import { unpaidWord } from '../../../services/wallet/orderWords';

export type Dividend = 'all' | 'in_progress' | 'ended';

export interface OrderFilter {
  words: string;
  days: DayRange;
  /** A city or a district, by its name. */
  place?: string;
  dividend: Dividend;
  /** Of online orders, as are the tabs above their list. */
  status: string;
}

export const NO_FILTER: OrderFilter = { words: '', days: {}, dividend: 'all', status: 'all' };

const findOrders = (orders: OfflineOrder[], { words, days }: OrderFilter): OfflineOrder[] =>
  orders.filter((order) => isWithin(order, days) && mentions(order, words.trim()));

/** What the filters ask for goes before the open tab. */
export function filterOnlineOrders(orders: OfflineOrder[], filter: OrderFilter, tab: string): OfflineOrder[] {
  const wanted = filter.status === 'all' ? tab : filter.status;
  return findOrders(orders, filter).filter(({ status }) => wanted === 'all' || status === wanted);
}

export const filterOfflineOrders = (orders: OfflineOrder[], filter: OrderFilter): OfflineOrder[] => {
  const { place, dividend } = filter;
  return findOrders(orders, filter).filter(
    (order) =>
      (!place || order.cityName === place || order.regionName === place) &&
      (dividend === 'all' || (!unpaidWord(order) && hasDividendEnded(order) === (dividend === 'ended'))),
  );
};

/** An order without a readable date is never hidden by one. */
function isWithin({ createdAt }: OfflineOrder, { first, last }: DayRange): boolean {
  const date = parseToDate(createdAt);
  const day = date && toDay(date);
  return !day || ((!first || day >= first) && (!last || day <= last));
}

function mentions({ id, orderNumber, paymentOrderNo, shopName, products }: OfflineOrder, words: string): boolean {
  const wanted = words.toLowerCase();
  const names = [orderNumber, paymentOrderNo, shopName, id, ...readRows(products).map(({ name }) => name)];
  return names.some((name) => readText(name).toLowerCase().includes(wanted));
}

/** Every city, then every district, each once. */
export const placesOf = (orders: OfflineOrder[]): string[] =>
  [
    ...new Set(
      [...orders.map(({ cityName }) => cityName), ...orders.map(({ regionName }) => regionName)].map(readText),
    ),
  ].filter(Boolean);
