/*
 * Maps an order's status, channel and kind to the words shown for them; status and channel also
 * get a colour.
 */
import type { Tag } from '../../../components/controls/Badge';
import type { AggregatePayOrder } from '../../../services/wallet/aggregateOrders';

interface Word {
  label: string;
  tone: React.ComponentProps<typeof Tag>['tone'];
}

const STATES: Record<string, Word> = {
  paid: { label: '已支付', tone: 'success' },
  refunded: { label: '已退款', tone: 'danger' },
  closed: { label: '已关闭', tone: 'neutral' },
};
const UNDER_WAY: Word = { label: '处理中', tone: 'warning' };

/**
 * The lookup must come after the `hasOwn` test: that is what makes the `!` valid, and other
 * statuses become '处理中'.
 */
export const stateOf = ({ status }: AggregatePayOrder): Word =>
  Object.hasOwn(STATES, status) ? STATES[status]! : UNDER_WAY;

/**
 * Everything but 'wechat' counts as Alipay.
 */
export const channelOf = ({ payChannel }: AggregatePayOrder): Word =>
  payChannel === 'wechat' ? { label: '微信', tone: 'success' } : { label: '支付宝', tone: 'info' };

const KINDS: Record<string, string> = { combined: '组合支付', aggregate: '聚合支付' };

/**
 * The default covers undefined, and `||` then turns the empty text into a dash.
 */
export const kindOf = ({ hybridKind = '' }: AggregatePayOrder): string =>
  Object.hasOwn(KINDS, hybridKind) ? KINDS[hybridKind]! : hybridKind || '—';
