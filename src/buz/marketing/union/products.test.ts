/*
 * Checks which ids `filterSampleUnionProducts` picks from the sample products, and in what order.
 */
import { filterSampleUnionProducts, SAMPLE_PRODUCTS } from './products';

const idsOf = (wanted: Parameters<typeof filterSampleUnionProducts>[1]) =>
  filterSampleUnionProducts(SAMPLE_PRODUCTS, wanted).map(({ id }) => id);

// The padded search text finds product 1 through its description, so trimming is covered too.
test.each([
  [{ filter: 'hot', searchText: '' }, ['1', '2', '5']],
  [{ filter: 'all', searchText: '  暖胃 ' }, ['1']],
  [{ filter: 'hot', searchText: '补光灯' }, []],
  [{ filter: 'all', searchText: '', productCategory: 'food' }, ['1', '4']],
])('finds affiliate products (联盟) by filter, text and category: %j → %j', (wanted, ids) =>
  expect(idsOf(wanted)).toEqual(ids),
);
