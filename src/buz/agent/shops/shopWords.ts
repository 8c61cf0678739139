/*
 * Turns raw shop rows and orders into values for display: a status label with its tone, a ratio in
 * percent, answers about binding and approval, and order totals. The functions keep no state and
 * don't change their input.
 */
import type { AgentRegionShop, AgentRegionShopOrder } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import type { Tone } from '../../../components/controls/Badge';
import { addUp } from '../../../services/formats/money';
import { formatProfitRatioPct } from '../../../services/shops/format';

interface Status {
  label: string;
  tone: Tone;
}

const STATUSES: Record<string, Status> = {
  active: { label: '营业中', tone: 'success' },
  inactive: { label: '已暂停', tone: 'warning' },
  pending: { label: '待审核', tone: 'info' },
};

/**
 * Object.hasOwn ignores inherited keys. Otherwise, a status such as "toString" would find a
 * function of Object.prototype instead of getting the neutral 未知.
 */
export const getStatusInfo = (status: string): Status =>
  Object.hasOwn(STATUSES, status) ? STATUSES[status]! : { label: '未知', tone: 'neutral' };

/** "12.5%" */
export function formatOfflineProfitRatioPct(ratio: unknown): string {
  const number = readNumber(ratio);
  return number === null ? '—' : `${formatProfitRatioPct(number)}%`;
}

/**
 * Either spelling of the flag is enough, but it must be exactly true: 1 or "true" doesn't count.
 */
export const isBound = ({ isBoundToAgent, is_bound_to_agent }: AgentRegionShop): boolean =>
  isBoundToAgent === true || is_bound_to_agent === true;

/** It is still an application for a shop. */
export const isApplication = ({ source }: AgentRegionShop): boolean => source === 'pending_application';

/** The same, also where only its number tells. */
export const isPending = (shop: AgentRegionShop): boolean =>
  isApplication(shop) || readText(shop.id).startsWith('pending-');

/** What the completed ones come to. */
export function calculateStats(orders: AgentRegionShopOrder[]) {
  // Filtering first makes the count and both sums cover the same orders. Completed orders of 10
  // and 5 and a cancelled one of 7 give 2 orders and 15.
  const completed = orders.filter(({ status }) => status === 'completed');
  const total = (field: 'orderAmount' | 'rebateAmount') => addUp(completed.map((order) => readNumber(order[field])));
  return { totalOrders: completed.length, totalAmount: total('orderAmount'), totalRebate: total('rebateAmount') };
}
