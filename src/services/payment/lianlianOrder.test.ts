/*
 * Checks the helpers for the LianLian payment provider without sending a request: which defaults
 * fill a goods line, and how the code and status of an answer are read. Each case passes a plain
 * object and compares the result.
 */
import {
  isLianlianIpayCreateSuccess,
  isLianlianIpayOrderPaid,
  isLianlianIpayTxnFailed,
  LianlianIpayCreateOrder,
} from './lianlianOrder';

test('fills only missing fields of a product that is sent to the payment provider', () => {
  expect(LianlianIpayCreateOrder.goodsLine({ goods_id: 7, goods_name: '收款音箱' })).toEqual({
    goods_category: 'default',
    goods_quantity: 1,
    goods_price: 0,
    goods_body: '收款音箱',
    goods_id: 7,
    goods_name: '收款音箱',
  });
  // Zero and the empty string count as given, because `??` replaces only null and undefined. So
  // `goods_body` stays '' here and doesn't become the name.
  expect(
    LianlianIpayCreateOrder.goodsLine({ goods_id: 7, goods_name: '收款音箱', goods_quantity: 0, goods_body: '' }),
  ).toMatchObject({ goods_quantity: 0, goods_body: '' });
});

test.each([
  [{ ret_code: '0000' }, true],
  [{ ret_code: '0000 ' }, false],
  [{}, false],
  [null, false],
])('recognises whether the payment provider has created an order: %j', (response, created) => {
  expect(isLianlianIpayCreateSuccess(response)).toBe(created);
});

test.each([
  ['0000', ' trade success ', 'paid'],
  ['0000', 's', 'paid'],
  ['0000', 'closed', 'failed'],
  ['0000', 'TRADE_CLOSED', 'failed'],
  // Spaces around the status are only ignored for paid orders.
  ['0000', ' CLOSED', 'open'],
  ['0000', undefined, 'open'],
  ['1001', 'TRADE_SUCCESS', 'open'],
])('reads code %s and status %j of the payment provider as "%s"', (ret_code, txn_status, state) => {
  const response = { ret_code, txn_status };
  // Both checks are compared together, so "open" means that neither holds.
  expect([isLianlianIpayOrderPaid(response), isLianlianIpayTxnFailed(response)]).toEqual([
    state === 'paid',
    state === 'failed',
  ]);
});
