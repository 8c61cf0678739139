/*
 * Translates the raw codes and times of wallet transactions into the labels, icons and colors that
 * the ledger pages show. Each lookup table is read through an own-property check and has a
 * fallback, so a code that the app doesn't know still gets a text. The functions keep no state and
 * can be called in any order.
 */
import type { BuzWalletTransaction } from '../../../api/account/businessWallet';
import { readText, trimmed } from '../../../api/core/fields';
import type { IconName } from '../../../components/icons/iconShapes';
import type { Color } from '../../../components/tokens';
import { toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

const BIZ_TYPE_LABELS: Record<string, string> = {
  offline_coupon_principal: '线下买单·订单本金',
  offline_coupon_channel_fee_rebate: '线下买单·应退手续费',
  offline_hybrid_coupon_principal: '线下买单·订单本金',
  offline_hybrid_channel_fee_rebate: '线下买单·应退手续费',
  offline_tax_free_fee_rebate: '线下买单·免税退费',
  offline_tax_free_fee_rebate_refund_reverse: '线下买单·免税退费冲销',
  offline_coupon: '线下消费券买单',
  dividend_in: '分红入账',
  pay_offline: '线下消费券支付',
  withdraw_bank: '提现至银行卡',
  offline_consumer_referrer_bonus: '消费者推荐奖励',
  offline_merchant_referrer_bonus: '商家推荐奖励',
  union_commission: '联盟佣金',
  union_rebate: '联盟返利',
  dividend_payout: '分红发放',
  withdraw: '提现',
  shop_order: '店铺订单',
  online_order: '线上订单',
  refund: '退款',
  adjustment: '账务调整',
};

/**
 * `Object.hasOwn` keeps inherited names out: a key such as "constructor" gives undefined instead
 * of a function.
 */
const findLabel = (labels: Record<string, string>, key: string) =>
  Object.hasOwn(labels, key) ? labels[key] : undefined;

/** Returns the label of a business type. Unknown types become "其他（cash_back）" (other). */
export function bizTypeLabel(bizType: unknown): string {
  // Spaces around the key don't matter, and a key of nothing but spaces counts as missing.
  const key = trimmed(bizType);
  if (!key) return '-';
  // Tries the exact key before the lower-case one: "REFUND" misses, then "refund" gives "退款". An
  // unknown key is shown in its original case.
  return findLabel(BIZ_TYPE_LABELS, key) ?? findLabel(BIZ_TYPE_LABELS, key.toLowerCase()) ?? `其他（${key}）`;
}

interface Category {
  label: string;
  icon: { name: IconName; color: Color; background: Color };
}

const CATEGORIES: Record<string, Category> = {
  shop: { label: '店铺', icon: { name: 'xdianpu', color: 'accent', background: 'accentSoft' } },
  withdraw: { label: '提现', icon: { name: 'bankCard', color: 'violet', background: 'violetSoft' } },
  service_fee: { label: '应退手续费', icon: { name: 'chart', color: 'levelMedium', background: 'warningSoft' } },
};
const OTHER: Category = { label: '其他', icon: { name: 'xqianbao', color: 'textSoft', background: 'sunken' } };

/**
 * The key must match exactly; other categories share the `OTHER` entry.
 */
export const getCategoryInfo = ({ category }: BuzWalletTransaction): Category =>
  Object.hasOwn(CATEGORIES, category) ? CATEGORIES[category]! : OTHER;

interface State {
  label: string;
  color: Color;
}

const STATES: Record<string, State> = {
  completed: { label: '已完成', color: 'success' },
  pending: { label: '处理中', color: 'warning' },
  frozen: { label: '冻结中', color: 'danger' },
};

/**
 * "Completed" with a capital would be unknown here, since the case isn't adjusted as it is for
 * business types.
 */
export const getStatusInfo = ({ status }: BuzWalletTransaction): State =>
  Object.hasOwn(STATES, status) ? STATES[status]! : { label: '未知', color: 'textSoft' };

/**
 * Anything but "income" counts as an expense, including a missing type. The signs and the totals
 * both depend on this.
 */
export const isIncome = ({ type }: BuzWalletTransaction): boolean => type === 'income';

/**
 * Returns a text such as "2026-12-23 12:36", in the time zone of the original text. A text that isn't a date is
 * returned as it is.
 */
export function formatTransactionTime(value: unknown): string {
  // Dropping the "Z" keeps the clock time from being shifted into the device's time zone:
  // "2025-03-01T08:05:09.000Z" becomes "2025-03-01 08:05:09" and is shown as "2025-03-01 08:05".
  const text = readText(value)
    .replace('T', ' ')
    .replace(/(\.\d{3})?Z?$/, '');
  const date = parseToDate(text);
  // Without a date, the text itself is shown, or "-" if it is empty.
  return date ? `${toDay(date)} ${formatTimeOfDay(date)}` : text || '-';
}
