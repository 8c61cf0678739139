/*
 * Checks which call a tap on an icon or banner of the home page ends in. The navigation and the
 * link opener are replaced by mocks, so the tests compare arguments and no screen or app opens.
 * Most cases sit in tables that pair an entry with the arguments expected for it.
 */
import { openLinkFromServer } from '../../platform/otherApps/links';
import { parseShopHomeIconsCache } from '../../services/home/homeEntries';
import { openRoute } from '../../services/navigation/openRoute';
import { openHomeIcon, openRecommendBanner } from './openHomeEntry';

jest.mock('../../platform/otherApps/links', () => ({ openLinkFromServer: jest.fn() }));
// Both exports share one mock, so the tables can check the arguments without caring which of the
// two functions was called. It is created inside the factory because Jest moves `jest.mock` above
// the other statements.
jest.mock('../../services/navigation/openRoute', () => {
  const openRoute = jest.fn();
  return { openRoute, openRouteByName: openRoute };
});

// Calls must not carry over: later tests expect that nothing was opened, or compare the full list
// of calls.
beforeEach(() => jest.clearAllMocks());

it('ignores damaged icons in the cache of the home page', () => {
  const icon = { key: '1', label: '美食', icon: 'xmeishi', color: '' };
  expect(parseShopHomeIconsCache(JSON.stringify([icon, { ...icon, icon: undefined }, null]))).toEqual([
    { ...icon, link_type: undefined, link_target: undefined, link_params: null },
  ]);
  for (const text of [null, '', 'nonsense', '{}', '[]', '[{"key":1}]'])
    expect(parseShopHomeIconsCache(text)).toBeNull();
});

const icon = { key: '3', label: '超市', icon: '', color: '', link_params: null };

it.each([
  [{ ...icon }, ['PlateListPage', { plateKey: '3', plateName: '超市' }]],
  [{ ...icon, key: 'takeout' }, ['TakeoutPage']],
  [{ ...icon, link_type: 'navigation', link_target: 'MemberCenter' }, ['MemberCenter', undefined]],
  [{ ...icon, link_type: 'navigation', link_target: 'Talent' }, ['MainTabs', { screen: 'Talent' }]],
  [
    { ...icon, link_type: 'internal_web', link_target: 'https://lumora.test' },
    ['InAppWeb', { url: 'https://lumora.test' }],
  ],
])('opens the screen that belongs to an icon on the home page: %j', (entry, route) => {
  openHomeIcon(entry);
  expect(openRoute).toHaveBeenCalledWith(...route);
});

it('opens another app from an icon on the home page', () => {
  openHomeIcon({ ...icon, link_type: 'navigation', link_target: '' });
  // A link type without a target opens nothing. It doesn't fall back to the plate list, which is
  // only for icons without a link type.
  expect(openRoute).not.toHaveBeenCalled();
  openHomeIcon({ ...icon, link_type: 'other_app', link_target: 'pay://' });
  expect(openLinkFromServer).toHaveBeenCalledWith('pay://');
});

const banner = { id: 1, image: '' };

it.each([
  [
    { ...banner, app_link_target: 'MainTabs', app_link_params: { screen: ' Video ', params: { a: 1 } } },
    ['MainTabs', { screen: 'Video', params: { a: 1 } }],
  ],
  [
    { ...banner, app_link_target: 'MainTabs', app_link_params: { screen: 'Nowhere' } },
    ['MainTabs', { screen: 'Nowhere' }],
  ],
  [
    { ...banner, app_link_target: 'Message', app_link_params: { a: 1 } },
    ['MainTabs', { screen: 'Message', params: { a: 1 } }],
  ],
  [{ ...banner, app_link_target: ' Coupon ' }, ['Coupon', undefined]],
])('opens the screen that belongs to a banner on the home page: %j', (each, route) => {
  // ' Video ' is trimmed and recognised as a tab. 'Nowhere' is no tab, so its params pass through
  // unchanged. 'Message' is a tab itself, so it moves into `MainTabs` and takes all its params
  // along.
  openRecommendBanner(each);
  expect(openRoute).toHaveBeenCalledWith(...route);
});

it('a banner on the home page opens its web address if it names no screen of the app', () => {
  openRecommendBanner({ ...banner, external_link: ' weixin://x ', click_value: 'https://other' });
  openRecommendBanner({ ...banner, click_value: 'HTTPS://lumora.test' });
  // Opens nothing, because a `click_value` must start with http or https, in any case. An
  // `external_link` may have any scheme and comes first.
  openRecommendBanner({ ...banner, click_value: 'javascript:alert(1)' });
  expect(jest.mocked(openLinkFromServer).mock.calls).toEqual([['weixin://x'], ['HTTPS://lumora.test']]);
});
