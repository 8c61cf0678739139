import type { TerminalCartItem } from './terminalGoods';
import { buildMallOrder, buildTerminalMiniQuery, formatLianlianTxnTime } from './terminalPurchase';

const line = (changes: Partial<TerminalCartItem>): TerminalCartItem => ({
  id: '1',
  productId: '8001',
  name: '码牌',
  price: 39,
  quantity: 2,
  ...changes,
});
const purchase = (...cartItems: TerminalCartItem[]) => ({
  merchantId: 7,
  cartItems,
  receiver: { name: ' 陈立 ', phone: '138', address: '花果街' },
  receiverSource: 'shop' as const,
});

test.each([
  ['rows of the cart by their ids', [line({ cartItemId: 3 }), line({ cartItemId: 4 })], { cart_item_ids: [3, 4] }],
  [
    'goods by theirs when one was never in the cart',
    [line({ cartItemId: 3 }), line({ productId: '8002', skuId: 9001, quantity: 1 })],
    {
      items: [
        { goods_id: 8001, quantity: 2 },
        { goods_id: 8002, quantity: 1, sku_id: 9001 },
      ],
    },
  ],
  ['nothing that has no number', [line({}), line({ productId: '12abc' })], undefined],
  ['no variant that has none', [line({ skuId: 'x1', cartItemId: 3 })], undefined],
  ['nothing at all', [], undefined],
])('an order names %s', (_what, lines, expected) => {
  const order = buildMallOrder(purchase(...lines), 'ORD1');
  if (expected)
    expect(order).toEqual(expect.objectContaining({ ...expected, receiver_name: '陈立', order_no: 'ORD1' }));
  else expect(order).toBeUndefined();
});

test('the mini-program gets only what a line has', () => {
  const query = buildTerminalMiniQuery(purchase(line({ image: 'https://cdn.example/a.jpg', specLabel: '' })), {
    withPictures: false,
  });
  expect([...query.keys()]).toEqual(['items', 'receiver', 'from_app', 'auto_wechat_pay', 'return_to_app']);
  expect(JSON.parse(String(query.get('items')))).toEqual([
    { id: '1', productId: '8001', name: '码牌', price: 39, quantity: 2 },
  ]);
});

test('the provider reads the time as fourteen digits', () => {
  expect(formatLianlianTxnTime(new Date(2026, 2, 1, 9, 5, 3))).toBe('20260301090503');
});
