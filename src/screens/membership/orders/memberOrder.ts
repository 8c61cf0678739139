import type { MemberOrderExtra } from '../../../api/account/membership';
import { readText, trimmed } from '../../../api/core/fields';
import { addNonBreakingSpaces } from '../../../services/addresses/addresses';
import { toDay } from '../../../services/formats/calendar';
import { formatTimeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

export const ORDERS_TITLE = '我的兑换记录';

export const CLOSED_LABEL = '已关闭';

const STATUS_LABELS: Record<string, string> = {
  created: '兑换成功',
  paid: '兑换成功',
  success: '兑换成功',
  done: '兑换成功',
  completed: '已完成',
  complete: '已完成',
  pending: '处理中',
  cancelled: CLOSED_LABEL,
  failed: CLOSED_LABEL,
  closed: CLOSED_LABEL,
};

/** Returns the status in Chinese. Returns an unknown status unchanged. */
export function mapOrderStatus(status: unknown): string {
  const text = readText(status);
  const word = text.toLowerCase();
  return Object.hasOwn(STATUS_LABELS, word) ? STATUS_LABELS[word]! : text || '未知状态';
}

/** Formats a time as "2026-12-21 19:08". Returns an invalid time unchanged. */
export function formatOrderTime(value: unknown): string {
  const date = parseToDate(value);
  return date ? `${toDay(date)} ${formatTimeOfDay(date)}` : readText(value) || '--';
}

export interface ExtraRow {
  label: string;
  value: string;
}

export const CLAIM_LINK = '领取链接';

/** The fields to show for each type of delivery, in this order. With "counts", a value of 0 is shown, too. */
const DELIVERY_FIELDS: Record<string, [label: string, field: keyof MemberOrderExtra, zero?: 'counts'][]> = {
  logistics: [
    ['物流公司', 'company'],
    ['物流单号', 'tracking_no'],
    ['物流备注', 'remark'],
  ],
  code: [['券码', 'code']],
  link: [[CLAIM_LINK, 'url']],
  coupon: [['到账优惠券', 'amount', 'counts']],
  exp: [['到账经验', 'exp', 'counts']],
  remark: [['备注', 'remark']],
};

/** Returns what is known about the delivery of an exchanged product, such as its tracking number. */
export function getExtraRows(extra: MemberOrderExtra | null | undefined): ExtraRow[] {
  if (typeof extra !== 'object' || extra === null) return [];
  const type = readText(extra.type).toLowerCase();
  const facts = Object.hasOwn(DELIVERY_FIELDS, type) ? DELIVERY_FIELDS[type]! : [];
  return [
    ...addressRows(extra.shipping_address),
    ...facts.map(([label, field, zero]) => {
      const value = readText(extra[field]);
      return { label, value: value === '0' && !zero ? '' : value };
    }),
  ].filter(({ value }) => value !== '');
}

function addressRows(address: MemberOrderExtra['shipping_address']): ExtraRow[] {
  if (typeof address !== 'object' || address === null) return [];
  const { receiver_name, mobile, full_address, province, city, district, detail_address } = address;
  const place = [province, city, district, detail_address].map(trimmed).join('');
  return [
    { label: '收货人', value: [receiver_name, mobile].map(trimmed).filter(Boolean).join(' ') },
    { label: '收货地址', value: addNonBreakingSpaces(trimmed(full_address) || place) },
  ];
}
