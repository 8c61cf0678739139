import type { Tone } from '../../../components/controls/Badge';

/** The statuses of an order, in the sequence in which it goes through them. */
export const ORDER_TABS = [
  { key: 'all', label: '全部', status: undefined, tone: 'neutral' },
  { key: 'pending_payment', label: '待付款', status: 'pending', tone: 'warning' },
  { key: 'pending_shipment', label: '待发货', status: 'paid', tone: 'info' },
  { key: 'pending_receipt', label: '待收货', status: 'shipped', tone: 'cyan' },
  { key: 'completed', label: '已完成', status: 'completed', tone: 'success' },
  { key: 'cancelled', label: '已取消', status: 'cancelled', tone: 'neutral' },
] as const satisfies { key: string; label: string; status?: string; tone: Tone }[];

export type OrderTab = (typeof ORDER_TABS)[number]['key'];

/** Returns the label and colour of a status. Unknown statuses are shown as the server sends them. */
export function getStatusBadge(status: string): { label: string; tone: Tone } {
  const tab = ORDER_TABS.find((each) => each.status === status);
  return tab && status ? { label: tab.label, tone: tab.tone } : { label: status || '—', tone: 'neutral' };
}

/** Returns the label for the detail page, which has room for the next step: "已支付 · 待发货" (paid, to be shipped). */
export const statusBackendToLabel = (status: string): string =>
  status === 'paid' ? '已支付 · 待发货' : getStatusBadge(status).label;
