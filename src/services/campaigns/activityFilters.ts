import type { Id } from '../../api/core/fields';
import { toDay, type DayRange } from '../formats/calendar';
import type { CutOneOrder } from './cutOneOrder';
import type { GroupBuyOrder } from './groupBuyOrder';
import { parcelText } from './groupBuyWords';

/** What the user looks for among their own campaigns. */
export interface ActivityFilter {
  /** Part of an order's number, as it was typed. */
  typed: string;
  days: DayRange;
  /** Empty for all. */
  status: string;
}

export const isFiltering = ({ typed, days, status }: ActivityFilter): boolean =>
  [typed.trim(), days.first, days.last, status].some(Boolean);

/** An order whose time isn't known passes the days. */
export function passes(order: { id: Id; status: string }, time: number | undefined, filter: ActivityFilter): boolean {
  const digits = filter.typed.replace(/\D/g, '');
  if (!String(order.id).includes(digits)) return false;
  if (filter.status && order.status !== filter.status) return false;
  if (time === undefined) return true;
  const day = toDay(new Date(time));
  return day >= (filter.days.first ?? day) && day <= (filter.days.last ?? day);
}

/** When the user began it, or joined it. */
export const groupBuyRefTimeMs = ({ joinedAt, createdAt, paidAt }: GroupBuyOrder, isJoined: boolean) =>
  (isJoined ? joinedAt : undefined) ?? createdAt ?? paidAt;

export const cutOneRefTimeMs = ({ createdAt, paidAt }: CutOneOrder) => createdAt ?? paidAt;

/** How far the parcel is; empty while there is nothing to send. */
export function groupBuyDeliveryHint(order: GroupBuyOrder): string {
  const { status, deliveryStatus } = order;
  const isSuccess = status === 'success';
  if (deliveryStatus === 'shipped') return `${isSuccess ? '履约：' : ''}已发货 ${parcelText(order)}`.trim();
  if (isSuccess) return '履约：待发货';
  return deliveryStatus === 'pending_shipment' ? '待发货' : '';
}
