import type { Tone } from '../../../components/controls/Badge';

/** How the orders of the mall stand, in the order in which they go on. */
export const ORDER_TABS = [
  { key: 'all', label: '全部', status: undefined, tone: 'neutral' },
  { key: 'pending_payment', label: '待付款', status: 'pending', tone: 'warning' },
  { key: 'pending_shipment', label: '待发货', status: 'paid', tone: 'info' },
  { key: 'pending_receipt', label: '待收货', status: 'shipped', tone: 'cyan' },
  { key: 'completed', label: '已完成', status: 'completed', tone: 'success' },
  { key: 'cancelled', label: '已取消', status: 'cancelled', tone: 'neutral' },
] as const satisfies { key: string; label: string; status?: string; tone: Tone }[];

export type OrderTab = (typeof ORDER_TABS)[number]['key'];

/** The platform may know more ways for an order to stand: it shows them in its own words. */
export function badgeOf(status: string): { label: string; tone: Tone } {
  const tab = ORDER_TABS.find((each) => each.status === status);
  return tab && status ? { label: tab.label, tone: tab.tone } : { label: status || '—', tone: 'neutral' };
}

/** The same on the order's own page, where there is room for what comes next. */
export const statusBackendToLabel = (status: string): string =>
  status === 'paid' ? '已支付 · 待发货' : badgeOf(status).label;
