/*
 * Feeds the readers of mall images and cart goods with the mixed forms that a server may send,
 * such as JSON text, lists, objects and numbers as text, and compares the results with fixed
 * expectations. The tests share only the two image addresses.
 */
import { getDisplayableImageUrl, parseAllImageUrls, parseImageUrl } from './mallImages';
import { formatSpec, isSameGoods, parseWholeNumber, readCartRow, readSkuId } from './terminalGoods';

const A = 'https://cdn.example/a.jpg';
const B = 'http://cdn.example/b.jpg';

test.each([
  [` ${A} `, A, [A]],
  [JSON.stringify([A, { url: B }, { image: A }, 'goods/c.jpg']), A, [A, B, A]],
  [JSON.stringify([{ image: B }]), B, [B]],
  [JSON.stringify(A), undefined, []],
  [[{ url: 'goods/c.jpg' }], 'goods/c.jpg', []],
  [[` ${A}`, { url: '', image: B }], A, []],
  [{ url: B }, B, [B]],
  ['goods/c.jpg', undefined, []],
  [[], undefined, []],
  [7, undefined, []],
  [null, undefined, []],
])('finds the pictures of a product: %j', (value, first, all) => {
  expect(parseImageUrl(value)).toBe(first);
  expect(parseAllImageUrls(value)).toEqual(all);
  // A picture can be found and still not be displayable: `goods/c.jpg` in a list is returned as
  // the first one, but only addresses that start with http pass here.
  expect(getDisplayableImageUrl(value)).toBe(first?.startsWith('http') ? first : undefined);
});

test('accepts only whole numbers as product ids', () => {
  expect([12, '12', ' 12 ', '12abc', 1.5, '', null, -3].map(parseWholeNumber)).toEqual([
    12,
    12,
    12,
    undefined,
    undefined,
    undefined,
    undefined,
    undefined,
  ]);
  // An id that isn't a whole number stays as it is, so "x1" is still a usable variant id.
  expect([{ id: '9002' }, { sku_id: 9003 }, { id: 'x1' }, {}, undefined].map(readSkuId)).toEqual([
    9002,
    9003,
    'x1',
    undefined,
    undefined,
  ]);
});

test('reads a product in the cart although the server sends its numbers as text', () => {
  const spec = [
    { name: '颜色', value: '深棕' },
    { name: '网络', value: '4G' },
  ];
  expect(formatSpec({ price: 1, spec })).toBe('颜色:深棕 / 网络:4G');
  expect(formatSpec({ price: 1, spec: [] })).toBeUndefined();
  // The row has neither name nor quantity, so the defaults "" and 1 are expected.
  expect(
    readCartRow({ id: '31', goods_id: 8002, price: '129', sku_id: '9002', spec_desc: '米白', image_url: [{ url: A }] }),
  ).toEqual({
    id: '31',
    cartItemId: 31,
    productId: '8002',
    name: '',
    image: A,
    price: 129,
    quantity: 1,
    skuId: 9002,
    specLabel: '米白',
  });
  expect(readCartRow({ id: 31, goods_id: 8002, spec }).specLabel).toBe('颜色:深棕 / 网络:4G');
});

// In the first row both ids are 9002, so the different labels don't matter. The others have no id,
// so the labels decide, and a missing one equals "".
test.each([
  ['a variant with another name', { sku_id: '9002', spec: '米白 4G' }, 9002, '颜色:米白'],
  ['no variant, sent as 0', { sku_id: 0, spec_label: '' }, undefined, undefined],
  ['no variant, sent as an empty text', { sku_id: '' }, undefined, undefined],
  ['no variant, sent as an empty list', { spec: [] }, undefined, undefined],
])('recognises a product that is already in the cart: %s', (_what, row, skuId, label) => {
  const wanted = { productId: '8002', skuId, specLabel: label };
  expect(isSameGoods(readCartRow({ id: 31, goods_id: 8002, ...row }), wanted)).toBe(true);
});
