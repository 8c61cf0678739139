/*
 * Checks that the keyword search of `filterOfflineOrders` finds an order by any of several fields,
 * ignoring case and outer spaces, and that a blank keyword keeps both orders.
 */
import { filterOfflineOrders, NO_FILTER } from './filterOrders';

test.each(['4200002871', '2871 ', 'kfc', 'XF7', '板烧', ''])(
  'finds an order by its number, shop or product: "%s"',
  (keyword) => {
    // `paymentOrderNo` is a number at run time, so it must be turned into text before searching.
    const order = {
      id: '7',
      orderNumber: 'xf7001',
      paymentOrderNo: 4200002871 as never,
      shopName: 'KFC（观山湖店）',
      amount: 28,
      status: 'finished',
      createdAt: '2026-12-30 12:00:00',
      products: [{ id: '1', name: '板烧鸡腿堡' }],
    };
    const other = { ...order, id: '8', orderNumber: '', paymentOrderNo: '1', shopName: '老陈牛肉粉', products: [] };
    const found = filterOfflineOrders([order, other], { ...NO_FILTER, keyword });
    expect(found).toEqual(keyword ? [order] : [order, other]);
  },
);
