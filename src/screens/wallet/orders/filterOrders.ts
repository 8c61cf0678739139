/*
 * Narrows lists of orders by the criteria that the user selected. Both kinds of order first pass
 * the shared check of keyword and days; online orders are then checked by status, offline orders
 * by place and dividend. An order must meet all criteria, and the result is a new array in the
 * original order.
 */
import type { OfflineOrder } from '../../../api/account/offlineOrders';
import { readRows, readText } from '../../../api/core/fields';
import { toDay, type DayRange } from '../../../services/formats/calendar';
import { parseToDate } from '../../../services/formats/displayDate';
import { hasDividendEnded } from '../../../services/wallet/offlineDividend';
import { getUnpaidStatusLabel } from '../../../services/wallet/orderTexts';

export type DividendStatus = 'all' | 'in_progress' | 'ended';

export interface OrderFilter {
  keyword: string;
  days: DayRange;
  /** Name of a city or a district. */
  place?: string;
  dividend: DividendStatus;
  /** Only for online orders. */
  status: string;
}

/**
 * `place` is left out, which means any place. An empty `days` has no first or last day, so it
 * accepts every date.
 */
export const NO_FILTER: OrderFilter = { keyword: '', days: {}, dividend: 'all', status: 'all' };

const filterByKeywordAndDays = (orders: OfflineOrder[], { keyword, days }: OrderFilter): OfflineOrder[] =>
  orders.filter((order) => isInDayRange(order, days) && containsKeyword(order, keyword.trim()));

/** The status in the filter has priority over the selected tab. */
export function filterOnlineOrders(orders: OfflineOrder[], filter: OrderFilter, tab: string): OfflineOrder[] {
  // For example, 'pending' in the filter and the tab 'toRate' give 'pending'. With 'all' in the
  // filter, the tab decides.
  const wanted = filter.status === 'all' ? tab : filter.status;
  return filterByKeywordAndDays(orders, filter).filter(({ status }) => wanted === 'all' || status === wanted);
}

export const filterOfflineOrders = (orders: OfflineOrder[], filter: OrderFilter): OfflineOrder[] => {
  const { place, dividend } = filter;
  // A place may match the city or the district. An unpaid order has no dividend to judge, so it
  // appears only under 'all'. For 'in_progress', `dividend === 'ended'` is false, which keeps the
  // paid orders whose dividend hasn't ended.
  return filterByKeywordAndDays(orders, filter).filter(
    (order) =>
      (!place || order.cityName === place || order.regionName === place) &&
      (dividend === 'all' || (!getUnpaidStatusLabel(order) && hasDividendEnded(order) === (dividend === 'ended'))),
  );
};

/** Orders without a readable date are always included. */
function isInDayRange({ createdAt }: OfflineOrder, { first, last }: DayRange): boolean {
  const date = parseToDate(createdAt);
  const day = date && toDay(date);
  // Days are texts such as '2026-12-22', whose alphabetical order is also their date order. Both
  // ends are included: with that day as `first`, an order from 00:05 on the same day passes and
  // one from the day before doesn't.
  return !day || ((!first || day >= first) && (!last || day <= last));
}

function containsKeyword(
  { id, orderNumber, paymentOrderNo, shopName, products }: OfflineOrder,
  words: string,
): boolean {
  const wanted = words.toLowerCase();
  // Each value is searched separately, so a keyword that spans the shop and a product finds
  // nothing.
  const names = [orderNumber, paymentOrderNo, shopName, id, ...readRows(products).map(({ name }) => name)];
  return names.some((name) => readText(name).toLowerCase().includes(wanted));
}

/** Returns the names of all cities, then of all districts, without duplicates. */
export const getCitiesAndDistricts = (orders: OfflineOrder[]): string[] =>
  [
    ...new Set(
      [...orders.map(({ cityName }) => cityName), ...orders.map(({ regionName }) => regionName)].map(readText),
    ),
  ].filter(Boolean);
