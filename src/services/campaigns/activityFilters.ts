import type { Id } from '../../api/core/fields';
import { toDay, type DayRange } from '../formats/calendar';
import type { CutOneOrder } from './cutOneOrder';
import type { GroupBuyOrder } from './groupBuyOrder';
import { formatTracking } from './groupBuyTexts';

/** Filters for the list of the user's own group buys and bargains. */
export interface ActivityFilter {
  /** Part of an order number, as the user typed it. Only its digits count. */
  orderNumber: string;
  days: DayRange;
  /** An empty text means all statuses. */
  status: string;
}

export const hasActiveFilter = ({ orderNumber, days, status }: ActivityFilter): boolean =>
  [orderNumber.trim(), days.first, days.last, status].some(Boolean);

/** Returns whether an order matches the filter. If the time of the order is unknown, the days are ignored. */
export function matchesFilter(
  order: { id: Id; status: string },
  time: number | undefined,
  filter: ActivityFilter,
): boolean {
  const digits = filter.orderNumber.replace(/\D/g, '');
  if (!String(order.id).includes(digits)) return false;
  if (filter.status && order.status !== filter.status) return false;
  if (time === undefined) return true;
  const day = toDay(new Date(time));
  return day >= (filter.days.first ?? day) && day <= (filter.days.last ?? day);
}

/** Returns the time that the date filter uses: when the user started or joined the group buy. */
export const groupBuyRefTimeMs = ({ joinedAt, createdAt, paidAt }: GroupBuyOrder, isJoined: boolean) =>
  (isJoined ? joinedAt : undefined) ?? createdAt ?? paidAt;

export const cutOneRefTimeMs = ({ createdAt, paidAt }: CutOneOrder) => createdAt ?? paidAt;

/** Returns the delivery status, or an empty text if there is nothing to deliver. */
export function groupBuyDeliveryHint(order: GroupBuyOrder): string {
  const { status, deliveryStatus } = order;
  const isSuccess = status === 'success';
  if (deliveryStatus === 'shipped') return `${isSuccess ? '履约：' : ''}已发货 ${formatTracking(order)}`.trim();
  if (isSuccess) return '履约：待发货';
  return deliveryStatus === 'pending_shipment' ? '待发货' : '';
}
