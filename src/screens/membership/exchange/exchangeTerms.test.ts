import type { DiamondProductDetail } from '../../../api/account/rewards';
import { formatSpecSuffix, getExchangeTerms, getSpecs } from './exchangeTerms';

const createProduct = (fields: Partial<DiamondProductDetail>): DiamondProductDetail => ({
  uuid: 'g',
  name: '蛋糕',
  diamond_price: 100,
  ...fields,
});
const spec = (name: string, stock?: number | null) => ({ name, diamond_price: 100, stock });

test.each<[string, Partial<DiamondProductDetail>, number | null, string | undefined]>([
  ['without any figures it can be had without end', {}, 100, undefined],
  ['too dear', {}, 60, '钻石不足，还需要 40 钻石'],
  ['an unknown balance is not too small', {}, null, undefined],
  [
    'sold out counts before the limit',
    { stock: 0, exchange_limit_per_user: 1, user_exchange_count: 1 },
    100,
    '当前规格已售罄，请切换规格',
  ],
  [
    'the limit is reached',
    { exchange_limit_per_user: 3, user_exchange_count: 3 },
    100,
    '该商品每人限兑 3 次，您已达上限',
  ],
  [
    'the platform knows better what is left',
    { exchange_limit_per_user: 3, user_exchange_count: 3, user_exchange_remaining: 1 },
    100,
    undefined,
  ],
  ['no limit', { exchange_limit_per_user: 0, user_exchange_count: 9 }, 100, undefined],
  [
    'a spec without a stock has that of the good',
    { stock: 0, specs: [spec('6 寸', null)] },
    100,
    '当前规格已售罄，请切换规格',
  ],
  ['a spec below 0 has no limit', { stock: 0, specs: [spec('6 寸', -1)] }, 100, undefined],
])('%s', (_case, fields, balance, warning) => {
  expect(getExchangeTerms(createProduct(fields), 0, balance).obstacle?.warning).toBe(warning);
});

test('a damaged spec keeps its place and can not be chosen', () => {
  const specs = [null, spec('6 寸')] as DiamondProductDetail['specs'];
  expect(getSpecs(createProduct({ specs })).map(({ stock }) => stock)).toEqual([0, undefined]);
  expect(formatSpecSuffix(createProduct({ specs }), 1)).toBe('（6 寸）');
  expect(formatSpecSuffix(createProduct({}), 0)).toBe('');
});
