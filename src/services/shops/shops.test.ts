/*
 * Tests the path of a shop from a server row to the screen: `shopItemFromApi` converts the row,
 * then the list is filtered and sorted, and numbers are formatted. `readRow` fills in an id and a
 * name, so each case states only the fields it is about.
 */
import type { ShopRow } from '../../api/base/shops';
import { filterAndSortShops } from './filterAndSortShops';
import { shopItemFromApi, toShopSummary } from './shop';
import { formatDistance, formatProfitRatioPct } from './shopFormats';

const readRow = (fields: Partial<ShopRow>) => shopItemFromApi({ merchant_id: 1, name: '花溪牛肉粉', ...fields });

it("shows a shop's rating and distance although the server sends them as text", () => {
  expect(
    readRow({ merchant_id: ' 12 ', rating: '4.7', distance_km: '0.25', sales: '90', offline_profit_ratio: '12.345' }),
  ).toMatchObject({
    id: '12',
    rating: 4.7,
    distance: 0.25,
    sales: 90,
    offlineProfitRatio: 12.345,
    category: 'all',
  });
  // A merchant id of 0 is falsy, so `id` is used. A rating of 0 is kept, because only null gets
  // the default.
  expect(readRow({ merchant_id: 0, id: 7, rating: 0, distance_km: null })).toMatchObject({
    id: '7',
    rating: 0,
    distance: 0,
    sales: 0,
  });
  // Unreadable text gives a null distance, whereas a missing distance counts as 0.
  expect(readRow({ rating: null, primary_category_id: 3, distance_km: 'near' })).toMatchObject({
    rating: 4.8,
    category: '3',
    distance: null,
  });
  expect(toShopSummary(readRow({ distance_km: 'near' })).distance).toBe(0);
});

// The unit is chosen before rounding: 0.9996 is below 1, so it becomes 1000m and not 1km.
it.each([
  [0, '0m'],
  [0.25, '250m'],
  [0.9996, '1000m'],
  [1.04, '1km'],
  [1.45, '1.5km'],
  [9.96, '10km'],
  [null, ''],
])('shows a short distance in metres and a long one in kilometres: %s km', (kilometres, text) => {
  expect(formatDistance(kilometres)).toBe(text);
});

it('shows the points ratio with at most one decimal', () => {
  expect([15, 12.34, 12.96].map(formatProfitRatioPct)).toEqual(['15', '12.3', '13']);
});

it('sorts shops with the same rating by distance', () => {
  const shops = [
    readRow({ merchant_id: 'far', rating: 4.8, sales: 5, distance_km: 3.01 }),
    readRow({ merchant_id: 'near', rating: 4.8, sales: 5, distance_km: 1 }),
    readRow({ merchant_id: 'best', rating: 4.9, sales: 1, distance_km: 3 }),
  ];
  const arranged = (distance: string, order: string) =>
    filterAndSortShops(shops, { distance, order }).map(({ id }) => id);
  expect(arranged('all', 'default')).toEqual(['far', 'near', 'best']);
  // The limit is inclusive: 'best' at exactly 3 km stays, 'far' at 3.01 km goes.
  expect(arranged('3', 'rating')).toEqual(['best', 'near']);
  // 'near' and 'far' both have 5 sales, so the shorter distance decides.
  expect(arranged('all', 'sales')).toEqual(['near', 'far', 'best']);
  expect(arranged('1', 'distance')).toEqual(['near']);
});
