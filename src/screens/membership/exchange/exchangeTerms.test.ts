/*
 * Checks the terms of an exchange through the warning that the user would read, and the handling
 * of variants that the server sends damaged. Each case changes a few fields of the same product,
 * which costs 100 diamonds, so a balance of 100 is just enough.
 */
import type { DiamondProductDetail } from '../../../api/account/rewards';
import { formatSpecSuffix, getExchangeTerms, getSpecs } from './exchangeTerms';

const createProduct = (fields: Partial<DiamondProductDetail>): DiamondProductDetail => ({
  uuid: 'g',
  name: '蛋糕',
  diamond_price: 100,
  ...fields,
});
/**
 * Leaving out the stock gives undefined, which unlike 0 doesn't count as sold out.
 */
const spec = (name: string, stock?: number | null) => ({ name, diamond_price: 100, stock });

test.each<[string, Partial<DiamondProductDetail>, number | null, string | undefined]>([
  ['no obstacle without a limit', {}, 100, undefined],
  ['too few diamonds', {}, 60, '钻石不足，还需要 40 钻石'],
  ['no obstacle while the balance is unknown', {}, null, undefined],
  [
    'sold out, although the limit is reached, too',
    { stock: 0, exchange_limit_per_user: 1, user_exchange_count: 1 },
    100,
    '当前规格已售罄，请切换规格',
  ],
  [
    "the user's limit is reached",
    { exchange_limit_per_user: 3, user_exchange_count: 3 },
    100,
    '该商品每人限兑 3 次，您已达上限',
  ],
  [
    'no obstacle if the server says that one exchange is left',
    { exchange_limit_per_user: 3, user_exchange_count: 3, user_exchange_remaining: 1 },
    100,
    undefined,
  ],
  ['no obstacle if the limit is 0', { exchange_limit_per_user: 0, user_exchange_count: 9 }, 100, undefined],
  [
    'the product is sold out, and the variant has no stock of its own',
    { stock: 0, specs: [spec('6 寸', null)] },
    100,
    '当前规格已售罄，请切换规格',
  ],
  ['no obstacle if the variant has an unlimited stock', { stock: 0, specs: [spec('6 寸', -1)] }, 100, undefined],
])("explains why the user can't exchange diamonds for a product: %s", (_case, fields, balance, warning) => {
  // Without an obstacle the warning is undefined, which is what the cases without one expect.
  expect(getExchangeTerms(createProduct(fields), 0, balance).obstacle?.warning).toBe(warning);
});

test('shows a product variant with unreadable data as sold out', () => {
  // The null entry becomes a sold-out placeholder and keeps its place, so index 1 still means "6
  // 寸". Dropping it would shift the index that orders use.
  const specs = [null, spec('6 寸')] as DiamondProductDetail['specs'];
  expect(getSpecs(createProduct({ specs })).map(({ stock }) => stock)).toEqual([0, undefined]);
  expect(formatSpecSuffix(createProduct({ specs }), 1)).toBe('（6 寸）');
  expect(formatSpecSuffix(createProduct({}), 0)).toBe('');
});
