/*
 * Checks the texts shown for an order paid with diamonds: its status, its time, and the rows about
 * its delivery.
 */
import type { MemberOrderExtra } from '../../../api/account/membership';
import { formatOrderTime, getExtraRows, mapOrderStatus } from './memberOrder';

// `constructor` exists on every plain object through its prototype, so this case fails if the
// labels are looked up without checking for an own key.
test.each([
  ['PAID', '兑换成功'],
  ['refunding', 'refunding'],
  ['constructor', 'constructor'],
  ['', '未知状态'],
  [null, '未知状态'],
])('shows the status of an order paid with diamonds: %p → %s', (status, shown) =>
  expect(mapOrderStatus(status)).toBe(shown),
);

test.each([
  ['2026-12-21 19:08:30', '2026-12-21 19:08'],
  ['昨天', '昨天'],
  [undefined, '--'],
])('shows the time of an order paid with diamonds: %p → %s', (value, shown) =>
  expect(formatOrderTime(value)).toBe(shown),
);

/**
 * The empty district must leave no gap in the joined address. In the last case below,
 * `full_address` is filled as well and wins over these parts.
 */
const place = { province: '贵州省', city: '贵阳市', district: '', detail_address: '云栖路8号' };

test.each<[string, MemberOrderExtra | undefined, string[]]>([
  ['no details', undefined, []],
  [
    'a parcel',
    {
      type: 'LOGISTICS',
      company: '同城专送',
      tracking_no: 'TC1',
      shipping_address: { receiver_name: '林晓雨', ...place },
    },
    ['收货人 林晓雨', '收货地址 贵州省贵阳市云栖路8号', '物流公司 同城专送', '物流单号 TC1'],
  ],
  ['a coupon of 0', { type: 'coupon', amount: 0 }, ['到账优惠券 0']],
  ['an empty code', { type: 'code', code: '' }, []],
  [
    'an unknown kind',
    { type: 'constructor', code: 'A', shipping_address: { mobile: '138', full_address: ' 全址 ', ...place } },
    ['收货人 138', '收货地址 全址'],
  ],
])('lists the delivery details of an order paid with diamonds: %s', (_case, extra, rows) => {
  expect(getExtraRows(extra).map(({ label, value }) => `${label} ${value}`)).toEqual(rows);
});
