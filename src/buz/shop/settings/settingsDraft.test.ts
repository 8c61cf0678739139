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

test('settings that were only looked at are no change, however the platform writes its numbers', () => {
  expect(draft).toMatchObject({ avatar: 'https://p/avatar', minimum: '20', radius: '' });
  expect(areSettingsEqual(draft, { ...draft, minimum: '20.00', radius: '3' })).toBe(true);
  expect(areSettingsEqual(draft, { ...draft, hours: '  ' })).toBe(false);
});

test.each([
  ['', 3],
  ['0', 0],
  ['.5', 0.5],
  ['.', 3],
])('a radius of "%s" is sent as %d', (radius, sent) => {
  expect(toSettingsPayload({ ...draft, radius }).delivery_radius_km).toBe(sent);
});
