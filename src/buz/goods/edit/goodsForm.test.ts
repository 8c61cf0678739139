/*
 * Follows product values from the server's format to form text and on to the request body, and
 * checks that nothing is lost or invented on the way. It also covers the placeholders of drafts,
 * the adjusted former price and the error messages of `getGoodsChecks`.
 */
import type { MerchantGoods } from '../../../api/mall/merchantGoods';
import { findFirstProblem } from '../../../hooks/useFieldErrors';
import { EMPTY_GOODS_FORM, getGoodsChecks, toGoodsForm, toGoodsRequestBody } from './goodsForm';

/**
 * Mixes numbers and numeric text on purpose. The rate '0.0700' becomes '7' in the form and 0.07 in
 * the request; the stock -1 becomes an empty field and then -1 again.
 */
const stored: MerchantGoods = {
  id: 4,
  goods_name: '手冲咖啡',
  category_id: 31,
  price: '28.00',
  original_price: '36.00',
  profit_rate: '0.0700',
  stock_quantity: -1,
  images: ['a.jpg', 'b.jpg'],
  spec: '2杯',
  limit_buy_quantity: 0,
  weight: 0.125,
  support_pickup: true,
  custom_menu_id: '2',
  status: 2,
  shelf_status: 1,
};

test('saves an unchanged product with the same values', () => {
  expect(toGoodsRequestBody(toGoodsForm(stored), 7, false)).toMatchObject({
    goods_name: '手冲咖啡',
    category_id: 31,
    price: 28,
    original_price: 36,
    profit_rate: 0.07,
    stock_quantity: -1,
    images: ['a.jpg', 'b.jpg'],
    spec: '2杯',
    limit_buy_quantity: 0,
    weight: 0.125,
    support_pickup: true,
    custom_menu_id: '2',
  });
});

test('shows empty fields for a product that was saved as a draft without any text', () => {
  // `as_draft` is split off because the stored copy below is marked by `status: 0` instead. With
  // another status, `toGoodsForm` would show the placeholder name and price as real values.
  const { as_draft, ...draft } = toGoodsRequestBody(EMPTY_GOODS_FORM, 7, true);
  // `toEqual` ignores properties that are undefined, so the empty optional fields needn't be
  // listed.
  expect({ as_draft, ...draft }).toEqual({
    merchant_id: 7,
    goods_name: '未命名商品',
    original_price: 0.01,
    price: 0.01,
    profit_rate: 0,
    stock_quantity: -1,
    support_pickup: false,
    support_instant_delivery: false,
    as_draft: true,
  });
  expect(toGoodsForm({ ...draft, id: 4, status: 0, shelf_status: 0 })).toEqual(EMPTY_GOODS_FORM);
});

// A new price of 20 leaves the former price at 28, but 30 exceeds 28 and replaces it.
test.each([
  ['28.00', '20', 28],
  ['28.00', '30', 30],
  ['36.00', '30', 36],
  ['36.00', '40', 40],
])('never shows a former price below the new price: ¥%s, now ¥%s → ¥%d', (original_price, price, before) => {
  const form = toGoodsForm({ ...stored, original_price });
  expect(toGoodsRequestBody({ ...form, price }, 7, false)).toMatchObject({
    price: Number(price),
    original_price: before,
  });
});

// Both limits, 5 and 25, are valid. An empty percentage passes as well, whereas '0' counts as an
// entered value and fails.
test.each([
  [{ goods_name: ' ' }, '请输入商品名称'],
  [{ price: '0' }, '请输入有效的折扣价'],
  [{ price: '.' }, '请输入有效的折扣价'],
  [{ profit_rate: '4.9' }, '让利积分比例需在 5%～25% 之间'],
  [{ profit_rate: '25.1' }, '让利积分比例需在 5%～25% 之间'],
  [{ profit_rate: '0' }, '让利积分比例需在 5%～25% 之间'],
  [{ profit_rate: '5' }, undefined],
  [{ profit_rate: '25' }, undefined],
  [{ profit_rate: '' }, undefined],
])('shows an error for an invalid name, price or points percentage of a product: %j → %s', (changes, problem) => {
  expect(findFirstProblem(getGoodsChecks({ ...toGoodsForm(stored), ...changes }))).toBe(problem);
});
