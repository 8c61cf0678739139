/*
 * Runs the builders that turn a purchase into a mall order, a WeChat link and stored payment
 * details, plus the provider's time format. `line` and `purchase` make new input on each call, so
 * the tests share no changing state and can run in any order. Expected values are written out by
 * hand, so a renamed field or a changed fallback in the builders shows up here.
 */
import { buildMiniProgramPath } from '../payment/payMiniProgram';
import type { TerminalCartItem } from './terminalGoods';
import {
  buildMallOrderIfValid,
  buildMiniProgramCheckoutQuery,
  buildPaymentDetails,
  formatLianlianTxnTime,
} from './terminalPurchase';

/**
 * Sets neither `cartItemId` nor `skuId`: a case that depends on one has to pass it.
 */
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

// Cart ids are used only if each line has one: two lines with ids 3 and 4 give `[3, 4]`, while one
// id for two lines switches the whole order to `items`. The variant "x1" is refused despite its
// cart id, because product and variant ids are checked first.
test.each([
  [
    'orders products from the cart by their cart ids',
    [line({ cartItemId: 3 }), line({ cartItemId: 4 })],
    { cart_item_ids: [3, 4] },
  ],
  [
    'orders products by their own ids if one was never in the cart',
    [line({ cartItemId: 3 }), line({ productId: '8002', skuId: 9001, quantity: 1 })],
    {
      items: [
        { goods_id: 8001, quantity: 2 },
        { goods_id: 8002, quantity: 1, sku_id: 9001 },
      ],
    },
  ],
  ['refuses an order with an invalid product id', [line({}), line({ productId: '12abc' })], undefined],
  ['refuses an order with an invalid variant id', [line({ skuId: 'x1', cartItemId: 3 })], undefined],
  ['refuses an order without products', [], undefined],
])('%s', (_what, lines, expected) => {
  const order = buildMallOrderIfValid(purchase(...lines), 'ORD1');
  // The spaces around the name in `purchase` must be gone here.
  if (expected)
    expect(order).toEqual(expect.objectContaining({ ...expected, receiver_name: '陈立', order_no: 'ORD1' }));
  else expect(order).toBeUndefined();
});

test('can leave out pictures and variant names to shorten the link to WeChat', () => {
  const goods = purchase(line({ image: 'https://cdn.example/a.jpg', specLabel: '颜色:深棕' }));
  const query = buildMiniProgramCheckoutQuery(goods, ['image', 'specLabel']);
  expect([...query.keys()]).toEqual(['items', 'receiver', 'from_app', 'auto_wechat_pay', 'return_to_app']);
  // `JSON.stringify` drops undefined values, so omitted fields and missing ids leave no key
  // behind.
  expect(JSON.parse(String(query.get('items')))).toEqual([
    { id: '1', productId: '8001', name: '码牌', price: 39, quantity: 2 },
  ]);
});

test('fits two products into the longest link that WeChat accepts', () => {
  const goods = {
    ...purchase(
      line({ id: '7001', cartItemId: 7001, name: '亚克力收款码牌 台式立牌', image: 'https://cdn.example/a.jpg' }),
      line({
        id: '7002',
        cartItemId: 7002,
        name: '云音响 4G版 收款实时播报',
        skuId: 9001,
        specLabel: '颜色:深棕 / 网络:4G',
      }),
    ),
    receiver: { name: '陈建国', phone: '13800000002', address: '贵州省贵阳市观山湖区锦川街道 花果街15号' },
  };
  // The extra parameter counts towards the 1024 characters, as do longer names or new fields in
  // the query.
  const query = buildMiniProgramCheckoutQuery(goods, ['image']).set('pay_bridge', 'x'.repeat(36));
  const path = buildMiniProgramPath('packageBuz/pages/terminal-checkout/index', query, true);
  expect(path.length).toBeLessThanOrEqual(1024);
  // Decodes like the mini-program, which doesn't read "+" as a space.
  const read = (name: string) => JSON.parse(decodeURIComponent(new RegExp(`[?&]${name}=([^&]*)`).exec(path)![1]!));
  expect(read('items')[1]).toMatchObject({ name: '云音响 4G版 收款实时播报', specLabel: '颜色:深棕 / 网络:4G' });
  expect(read('receiver').full_address).toBe('贵州省贵阳市观山湖区锦川街道 花果街15号');
});

test('keeps the known payment number if the provider sends an empty one', () => {
  const created = { ret_code: '0000', platform_txno: 'P1' };
  // Both values count as empty. The transaction number then falls back to `orderNumber`, the
  // platform number to the one in `created`.
  const paid = { ret_code: '0000', txn_seqno: '', platform_txno: ' ' };
  expect(buildPaymentDetails(purchase(line({})), { orderNumber: 'ORD1', payer: 7, created, paid })).toMatchObject({
    lianlian_txn_seqno: 'ORD1',
    lianlian_platform_txno: 'P1',
  });
});

test('formats the time for the payment provider as 14 digits', () => {
  // Months count from 0, so 2 is March and gives "03".
  expect(formatLianlianTxnTime(new Date(2026, 2, 1, 9, 5, 3))).toBe('20260301090503');
});
