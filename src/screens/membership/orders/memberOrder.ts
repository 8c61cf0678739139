import type { MemberOrderExtra } from '../../../api/account/membership';
import { readText, trimmed } from '../../../api/core/fields';
import { readableAddress } from '../../../services/addresses/addresses';
import { toDay } from '../../../services/formats/calendar';
import { timeOfDay } from '../../../services/formats/clock';
import { parseToDate } from '../../../services/formats/displayDate';

export const ORDERS_TITLE = '我的兑换记录';

export const CLOSED = '已关闭';

const STATES: Record<string, string> = {
  created: '兑换成功',
  paid: '兑换成功',
  success: '兑换成功',
  done: '兑换成功',
  completed: '已完成',
  complete: '已完成',
  pending: '处理中',
  cancelled: CLOSED,
  failed: CLOSED,
  closed: CLOSED,
};

/** A state that the app doesn't know is shown as it came. */
export function mapOrderStatus(status: unknown): string {
  const text = readText(status);
  const word = text.toLowerCase();
  return Object.hasOwn(STATES, word) ? STATES[word]! : text || '未知状态';
}

/** 2026-12-21 19:08 */
export function formatOrderTime(value: unknown): string {
  const date = parseToDate(value);
  return date ? `${toDay(date)} ${timeOfDay(date)}` : readText(value) || '--';
}

export interface ExtraRow {
  label: string;
  value: string;
}

export const CLAIM_LINK = '领取链接';

/** What each kind of delivery tells, in the order of the page. A sum of 0 is told, too. */
const FACTS: Record<string, [label: string, field: keyof MemberOrderExtra, zero?: 'counts'][]> = {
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

/** How an exchanged good reaches its buyer, as far as it is known. */
export function getExtraRows(extra: MemberOrderExtra | null | undefined): ExtraRow[] {
  if (typeof extra !== 'object' || extra === null) return [];
  const type = readText(extra.type).toLowerCase();
  const facts = Object.hasOwn(FACTS, type) ? FACTS[type]! : [];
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
    { label: '收货地址', value: readableAddress(trimmed(full_address) || place) },
  ];
}
