/*
 * Checks the values that favorites and history rows show: shop distances, viewing times, and
 * favorites with gaps in their data. The tables cover the limits at which the wording or the unit
 * changes.
 */
import type { FavoriteRecord } from '../../api/account/favorites';
import { formatDistanceKm, parseKilometres } from '../../services/shops/shopFormats';
import { transformFavoriteItem } from './favorites';
import { formatViewedAt } from './formatViewedAt';

// Numbers are kilometres, while a text brings its own unit, so '800 m' is 0.8. A text without a
// number is shown as it is and counts as 0.
it.each([
  [0.35, '350m', 0.35],
  [0, '1m', 0],
  [2.345, '2.3km', 2.345],
  [2, '2.0km', 2],
  ['800 m', '800m', 0.8],
  ['1.5KM', '1.5km', 1.5],
  ['附近', '附近', 0],
  [undefined, '', 0],
])('shows the distance of a favorite shop in metres or kilometres: %p → %p', (distance, text, kilometres) => {
  expect(formatDistanceKm(distance)).toBe(text);
  expect(parseKilometres(distance)).toBe(kilometres);
});

/**
 * Months count from 0, so this is 14 March in local time, which formatViewedAt also uses for the
 * date.
 */
const now = new Date(2026, 2, 14, 9, 5).getTime();
const SECOND = 1000;
const HOUR = 3600 * SECOND;

// At exactly 7 days the age is no longer below the limit, so the date appears. A time 5 seconds
// ahead still counts as just now.
it.each([
  [-5 * SECOND, '刚刚'],
  [59 * SECOND, '刚刚'],
  [61 * 60 * SECOND, '1小时前'],
  [24 * HOUR, '1天前'],
  [7 * 24 * HOUR, '3-7 09:05'],
])('shows in the history when the user viewed an item: %d ms ago → %s', (age, text) => {
  expect(formatViewedAt(new Date(now - age).toISOString(), now)).toBe(text);
});

// Without an item_id, the favorite's own id 7 becomes the itemId. An originPrice of 0 counts as
// missing, so 128 is used.
it('shows a favorite although most of its data is missing', () => {
  const record = { id: 7, item_type: 'product', item_id: null, item_name: null } as unknown as FavoriteRecord;
  expect(transformFavoriteItem(record)).toMatchObject({ id: 7, itemId: '7', name: '', image: '' });
  const item_data = { originPrice: 0, origin_price: 128, shop_name: '一束花艺' };
  expect(transformFavoriteItem({ ...record, item_data })).toMatchObject({ originPrice: 128, shopName: '一束花艺' });
});
