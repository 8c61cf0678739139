/*
 * Turns the codes of a payment order into labels and tag colours, with a fallback for codes it
 * doesn't know.
 */
import type { Tag } from '../../../components/controls/Badge';
import type { AggregatePayOrder } from '../../../services/wallet/aggregateOrders';

interface TagProps {
  label: string;
  tone: React.ComponentProps<typeof Tag>['tone'];
}

const STATES: Record<string, TagProps> = {
  paid: { label: '已支付', tone: 'success' },
  refunded: { label: '已退款', tone: 'danger' },
  closed: { label: '已关闭', tone: 'neutral' },
};
/**
 * Used for every status not listed in `STATES`, 'pending' included.
 */
const PROCESSING: TagProps = { label: '处理中', tone: 'warning' };

/**
 * `Object.hasOwn` ignores inherited keys, so a status such as 'constructor' gets the fallback and
 * not a function.
 */
export const getStatusTag = ({ status }: AggregatePayOrder): TagProps =>
  Object.hasOwn(STATES, status) ? STATES[status]! : PROCESSING;

export const getChannelTag = ({ payChannel }: AggregatePayOrder): TagProps =>
  payChannel === 'wechat' ? { label: '微信', tone: 'success' } : { label: '支付宝', tone: 'info' };

const KINDS: Record<string, string> = { combined: '组合支付', aggregate: '聚合支付' };

/**
 * 'combined' gives '组合支付', an unknown kind is shown as it is, and a missing or empty one becomes
 * '—'.
 */
export const getOrderTypeLabel = ({ hybridKind = '' }: AggregatePayOrder): string =>
  Object.hasOwn(KINDS, hybridKind) ? KINDS[hybridKind]! : hybridKind || '—';
