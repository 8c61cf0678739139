import { readNumber, trimmed } from '../../api/core/fields';
import { formatDateTimeWithSeconds } from '../formats/displayDate';
import { removeFloatError } from '../formats/money';
import { getGroupBuyDisplayStatus, type GroupBuyOrder, type GroupBuyStatus } from './groupBuyOrder';

/** Labels for a status filter. For a single order, use `getGroupBuyStatusLabel`, which also checks the payment. */
export const GROUP_BUY_STATUS_LABELS: Record<GroupBuyStatus, string> = {
  pending_payment: '待支付',
  ongoing: '进行中',
  success: '已成团',
  failed: '未成团',
  cancelled: '已取消',
};

export const getGroupBuyStatusLabel = (order: GroupBuyOrder): string =>
  GROUP_BUY_STATUS_LABELS[getGroupBuyDisplayStatus(order)];

const PAYMENT_STATUS_LABELS: Record<string, string> = {
  paid: '已支付',
  pending: '待支付',
  expired: '已过期',
  cancelled: '已取消',
  refunding: '退款中',
  refunded: '已退款',
};

const PAYMENT_CHANNEL_LABELS: Record<string, string> = { wechat: '微信支付', alipay: '支付宝' };

/** Returns the label of a value. If the app doesn't know the value, returns it unchanged. */
const findLabel = (labels: Record<string, string>, value: unknown) =>
  labels[trimmed(value).toLowerCase()] ?? (trimmed(value) || '—');

export const formatParticipantPaymentStatus = (status: unknown): string => findLabel(PAYMENT_STATUS_LABELS, status);
export const formatPaymentChannelLabel = (channel: unknown): string => findLabel(PAYMENT_CHANNEL_LABELS, channel);

/** Returns a time such as "2025-03-07 09:05:00", or "—" if the value isn't a number of milliseconds. */
export const formatDateTimeMs = (ms: unknown): string =>
  typeof ms === 'number' && Number.isFinite(ms) ? formatDateTimeWithSeconds(new Date(ms)) : '—';

/** Returns a price without unnecessary zeros, such as "12.5", or "—" if it is unknown. */
export function formatCampaignPrice(yuan: unknown): string {
  const price = readNumber(yuan);
  return price === null ? '—' : String(removeFloatError(price));
}

/** Returns the shipping company and the tracking number, as far as they are known. */
export const formatTracking = ({
  shippingCompany,
  trackingNo,
}: Pick<GroupBuyOrder, 'shippingCompany' | 'trackingNo'>) =>
  [shippingCompany, trackingNo].map(trimmed).filter(Boolean).join(' ');
