import type { AgentRegionShop, AgentRegionShopOrder } from '../../../api/account/agent';
import { readNumber, readText } from '../../../api/core/fields';
import type { Tone } from '../../../components/controls/Badge';
import { sumYuan } from '../../../services/formats/money';
import { formatProfitRatioPct } from '../../../services/shops/shopFormats';

interface Status {
  label: string;
  tone: Tone;
}

const STATUSES: Record<string, Status> = {
  active: { label: '营业中', tone: 'success' },
  inactive: { label: '已暂停', tone: 'warning' },
  pending: { label: '待审核', tone: 'info' },
};

export const getStatusInfo = (status: string): Status =>
  Object.hasOwn(STATUSES, status) ? STATUSES[status]! : { label: '未知', tone: 'neutral' };

/** Returns a percentage such as "12.5%", or "—" if there is none. */
export function formatOfflineProfitRatioPct(ratio: unknown): string {
  const number = readNumber(ratio);
  return number === null ? '—' : `${formatProfitRatioPct(number)}%`;
}

export const isBoundShop = ({ isBoundToAgent, is_bound_to_agent }: AgentRegionShop): boolean =>
  isBoundToAgent === true || is_bound_to_agent === true;

/** Whether this row is an application for a new shop. */
export const isApplication = ({ source }: AgentRegionShop): boolean => source === 'pending_application';

/** Whether the shop still awaits approval. Some rows show this only by an id such as "pending-12". */
export const isPendingShop = (shop: AgentRegionShop): boolean =>
  isApplication(shop) || readText(shop.id).startsWith('pending-');

/** Counts the completed orders, and adds up their amounts and rebates. Other orders are left out. */
export function calculateStats(orders: AgentRegionShopOrder[]) {
  const completed = orders.filter(({ status }) => status === 'completed');
  const total = (field: 'orderAmount' | 'rebateAmount') => sumYuan(completed.map((order) => readNumber(order[field])));
  return { totalOrders: completed.length, totalAmount: total('orderAmount'), totalRebate: total('rebateAmount') };
}
