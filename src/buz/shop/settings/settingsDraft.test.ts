/*
 * Checks how form values turn into the payload: equal amounts, blanks and the default delivery
 * radius. The cases share one draft and override single fields of it.
 */
import type { ShopSettings } from '../../../api/account/shopSettings';
import { areSettingsEqual, toSettingsDraft, toSettingsPayload } from './settingsDraft';

const stored: ShopSettings = {
  store_avatar: null,
  store_cover_image: null,
  business_hours: null,
  description: '',
  announcement: null,
  support_pickup: false,
  min_order_amount: '20.00',
  delivery_radius_km: null,
};
const draft = toSettingsDraft(stored, 'https://p/avatar');

test('treats 20 and 20.00 as the same value in the shop settings', () => {
  expect(draft).toMatchObject({ avatar: 'https://p/avatar', minimum: '20', radius: '' });
  // The empty radius of `draft` is sent as 3, so it equals a typed "3".
  expect(areSettingsEqual(draft, { ...draft, minimum: '20.00', radius: '3' })).toBe(true);
  // Spaces aren't trimmed: they are sent as text, an empty field as null.
  expect(areSettingsEqual(draft, { ...draft, hours: '  ' })).toBe(false);
});

test.each([
  ['', 3],
  ['0', 0],
  ['.5', 0.5],
  ['.', 3],
])('sends 3 km if the delivery radius is missing: "%s" → %d', (radius, sent) => {
  expect(toSettingsPayload({ ...draft, radius }).delivery_radius_km).toBe(sent);
});
