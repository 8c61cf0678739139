import { readNumber, trimmed } from '../../api/core/fields';
import { formatReceiptTime } from '../formats/displayDate';
import { withoutDust } from '../formats/money';
import { groupBuyStanding, type GroupBuyOrder, type GroupBuyStatus } from './groupBuyOrder';

/** For a choice among all: one order's own word is `groupBuyStatusWord`. */
export const GROUP_BUY_STATUS_WORDS: Record<GroupBuyStatus, string> = {
  pending_payment: '待支付',
  ongoing: '进行中',
  success: '已成团',
  failed: '未成团',
  cancelled: '已取消',
};

export const groupBuyStatusWord = (order: GroupBuyOrder): string => GROUP_BUY_STATUS_WORDS[groupBuyStanding(order)];

const PAYMENT_WORDS: Record<string, string> = {
  paid: '已支付',
  pending: '待支付',
  expired: '已过期',
  cancelled: '已取消',
  refunding: '退款中',
  refunded: '已退款',
};

const CHANNEL_WORDS: Record<string, string> = { wechat: '微信支付', alipay: '支付宝' };

/** A word that the app doesn't know is shown as it came. */
const wordsFor = (words: Record<string, string>, value: unknown) =>
  words[trimmed(value).toLowerCase()] ?? (trimmed(value) || '—');

export const formatParticipantPaymentStatus = (status: unknown): string => wordsFor(PAYMENT_WORDS, status);
export const formatPaymentChannelLabel = (channel: unknown): string => wordsFor(CHANNEL_WORDS, channel);

/** "2025-03-07 09:05:00"; nothing but milliseconds is taken for a time. */
export const formatDateTimeMs = (ms: unknown): string =>
  typeof ms === 'number' && Number.isFinite(ms) ? formatReceiptTime(new Date(ms)) : '—';

/** As the platform sent it, without decimals that say nothing. */
export function priceText(yuan: unknown): string {
  const sum = readNumber(yuan);
  return sum === null ? '—' : String(withoutDust(sum));
}

/** Who sends the parcel, and its number. */
export const parcelText = ({ shippingCompany, trackingNo }: Pick<GroupBuyOrder, 'shippingCompany' | 'trackingNo'>) =>
  [shippingCompany, trackingNo].map(trimmed).filter(Boolean).join(' ');
