/*
 * Fills the mall with an order history whose statuses, payment methods, goods and dates follow
 * from each order's age, so every start gives the same mix. It writes through `recordOrder`, which
 * leaves stock and carts alone.
 */
import { daysAgo } from '../core/dates';
import type { LocalServer } from '../core/LocalServer';
import { findShopByOwner } from '../shops/shopList';
import { TerminalMall } from './TerminalMall';

const STATUSES = ['shipped', 'paid', 'completed', 'completed', 'pending', 'cancelled'];
const METHODS = ['alipay', 'wechat', 'balance', 'bank', 'points'];

/** Adds 60 past orders of the demo merchant 陈建国, so that the list has several pages. */
export function addDemoData(server: LocalServer): void {
  const mall = server.getState(TerminalMall);
  const shop = findShopByOwner('person-chen')!;
  // Relies on the order of the first four entries in `createProducts`.
  const [plate, speaker, printer, paper] = mall.products as [(typeof mall.products)[0], ...typeof mall.products];
  // Counts down because `recordOrder` adds at the front: the newest order, with age 1, must come
  // last.
  for (let age = 60; age > 0; age -= 1) {
    const status = STATUSES[(age - 1) % STATUSES.length];
    const isPaid = status !== 'pending' && status !== 'cancelled';
    const isSent = status === 'shipped' || status === 'completed';
    const lines = [
      { product: speaker!, skuId: 9001, price: 129, quantity: 2 },
      { product: plate, price: 39, quantity: 3 },
      { product: paper!, skuId: 9011, price: 19.9, quantity: 1 },
    ];
    // Orders lie three days apart. Age 1 has all three lines, multiples of 9 a printer, the others
    // one line: age 4 gives `lines[1]`, the plates. A provider number appears at ages 1, 6, 11 and
    // so on, exactly the "alipay" orders. The seconds of `paidAt` stay between 10 and 59, so they
    // need no padding.
    mall.recordOrder({
      merchantId: String(shop.id),
      orderNo: `ORD${Number(daysAgo(3 * age, '12:45:30'))}${String(age).padStart(4, '0')}`,
      status,
      method: METHODS[(age - 1) % METHODS.length]!,
      lines: age === 1 ? lines : age % 9 === 0 ? [{ product: printer!, price: 269, quantity: 1 }] : [lines[age % 3]!],
      receiver: {
        receiver_name: '陈建国',
        receiver_phone: '13800000002',
        receiver_address: '贵州省贵阳市观山湖区林泉街道花果街36号',
      },
      providerNo: age % 5 === 1 ? `2026${String(88_123_000 + age).padStart(14, '0')}` : undefined,
      createdAt: daysAgo(3 * age, '12:45:30'),
      paidAt: isPaid ? daysAgo(3 * age, `12:46:${10 + ((age * 7) % 50)}`) : undefined,
      shippedAt: isSent ? daysAgo(3 * age, '17:20:05') : undefined,
    });
  }
}
