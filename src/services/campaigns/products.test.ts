/*
 * Checks the texts and limits that the app derives from a product of either campaign. The products
 * pass through `talentProductFromApi` first, so prices sent as text or null are covered as well.
 */
import type { TalentProduct } from '../../api/base/talentCampaigns';
import {
  formatProductPrice,
  formatSpecPriceAndStock,
  getTargetHelpHeads,
  isSoldOut,
  talentProductFromApi,
} from './products';

const createProduct = (fields: object): TalentProduct =>
  talentProductFromApi({ id: 1, original_price: 99, group_count: 3, ...fields } as TalentProduct);

/**
 * Each price becomes a variant, stored under the field that the campaign reads.
 */
const createSpecs = (name: string, ...prices: (number | string)[]) => ({
  specs: prices.map((price) => ({ name: `${price}`, [name]: price, original_price: 99 })),
});

// Equal prices give an exact price, different ones the lowest with "起". If `price_from` is null,
// the lowest price of the variants is used. A target of 0 has its own words, while an unknown
// price becomes "—".
test.each([
  ['groupBuy', { group_price: '30.00' }, '¥30 拼团价 · 原价¥99', '¥30 拼团价 · 原价¥99 · 3人成团'],
  ['groupBuy', createSpecs('group_price', 19.9, 19.9), '¥19.9 拼团价 · 原价¥99 · 2种规格', undefined],
  ['groupBuy', createSpecs('group_price', 19.9, 9.9, 29.9), '¥9.9起 拼团 · 多规格', '¥9.9起 拼团 · 多规格 · 3人成团'],
  // A missing price must not be shown as a free offer.
  ['groupBuy', { ...createSpecs('group_price', 19.9, 9.9), price_from: null }, '¥9.9起 拼团 · 多规格', undefined],
  ['groupBuy', { group_price: null }, '¥— 拼团价 · 原价¥99', undefined],
  ['cutOne', createSpecs('target_price', '0.00', 9.9), '含0元砍成档 · 原价多档 · 2种规格', undefined],
  ['cutOne', { ...createSpecs('target_price', 5, 9.9), price_from: null }, '目标¥5起 · 多规格', undefined],
  ['cutOne', { target_price: '0.00' }, '砍到0元 · 原价¥99', undefined],
  ['cutOne', { target_price: 9.9 }, '目标¥9.9 · 原价¥99', undefined],
] as const)(
  'shows the price of a product in a group buy or a bargain: %s, %j → %s',
  (variant, fields, line, onItsPage) => {
    expect(formatProductPrice(variant, createProduct(fields))).toBe(line);
    if (onItsPage) expect(formatProductPrice(variant, createProduct(fields), true)).toBe(onItsPage);
  },
);

// A missing stock means no limit, so nothing is added to the price.
test.each([
  [undefined, false, ''],
  [null, false, ''],
  [0, true, ' · 已售罄'],
  ['12', false, ' · 剩余12'],
])('marks a product as sold out only if its stock is 0: %s', (stock, soldOut, words) => {
  const spec = { name: '大', group_price: 10, original_price: 20, stock: stock as number };
  expect(isSoldOut(spec)).toBe(soldOut);
  expect(formatSpecPriceAndStock('groupBuy', spec)).toBe(`拼团¥10 · 原价¥20${words}`);
});

// Null and undefined give the default of 10, 0 is raised to 1, 12.7 is rounded down and 800 is
// capped.
test('a bargain never needs more than 500 helpers', () => {
  const wanted = [null, undefined, 0, 12.7, 800].map((heads) =>
    getTargetHelpHeads(createProduct({ target_help_heads: heads })),
  );
  expect(wanted).toEqual([10, 10, 1, 12, 500]);
});
