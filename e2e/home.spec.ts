/*
 * Checks what the home page shows when it starts with or without a location, a network connection
 * or a stored city. The pages talk to a sandbox server that logs requests and can be told to lose
 * replies, so some tests also count the calls behind what the user sees. Those counts are read
 * once, without waiting, and therefore come after an assertion that has waited for a shop to
 * appear.
 */
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

const STORED_LOCATION = {
  '@life:current_city': '贵阳市',
  '@life:current_precise_location': '观山湖区云栖街道',
  '@life:search_latitude': '26.6477',
  '@life:search_longitude': '106.6302',
  '@life:search_city_id': '275',
  '@life:search_area_id': '3379',
};

test('shows the shops near the user on the first start', async ({ page, sandbox }) => {
  await page.goto('/');
  await expect(page.getByRole('button', { name: '当前位置：观山湖区' })).toBeVisible();
  await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
  const nearbyRequests = sandbox.server.requests.filter(({ path }) => path === '/api/public/shops/nearby');
  expect(nearbyRequests).toHaveLength(1);
  expect(nearbyRequests[0]?.query).toMatchObject({ sort: 'distance', limit: '50', cityId: '275', areaId: '3379' });

  await page.reload();
  await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
  // The log covers both starts, so a single entry means that the reload did not look up the
  // address again.
  expect(sandbox.server.requests.filter(({ path }) => path === '/v3/geocode/regeo')).toHaveLength(1);
});

test('loads the home page by itself when the network returns', async ({ page }) => {
  const servers = /\/(api|v3)\//;
  // Aborts only server calls. The page itself still loads, so the app can start and show its
  // error.
  await page.route(servers, (route) => route.abort());
  await page.goto('/');
  await expect(page.getByText('网络连接失败', { exact: true })).toBeVisible();
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible();

  await page.unroute(servers);
  // The browser was never really offline, so it wouldn't send this event itself. The block has to
  // be lifted first, or the requests that follow the event would fail too.
  await page.evaluate(() => dispatchEvent(new Event('online')));
  await expect(page.getByRole('button', { name: '当前位置：观山湖区' })).toBeVisible();
  await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
});

test('opens a tab from an icon of the home page a second time', async ({ page }) => {
  await reloadAndOpenScreen(page, 'MainTabs', { screen: 'Profile' });
  const profile = page.getByRole('tab', { name: '我的', selected: true });
  await expect(profile).toBeVisible();
  await page.getByRole('tab', { name: '首页' }).click();
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(profile).toBeVisible();
});

test('opens a tab after a long press', async ({ page }) => {
  await page.goto('/');
  // Holds the mouse button down for 700 ms before releasing it.
  await page.getByRole('tab', { name: '我的' }).click({ delay: 700 });
  await expect(page.getByRole('tab', { name: '我的', selected: true })).toBeVisible();
});

test.describe('without the location permission', () => {
  test.use({ permissions: [] });

  test('asks the user to choose a city when the app may not use their location', async ({ page }) => {
    await page.goto('/');
    await expect(page.getByRole('heading', { name: '城市/区县/商场等地点' })).toBeVisible();
    await expect(page.getByText(/^未能获取您的位置/)).toBeVisible();
    await page.goBack();
    await expect(page.getByText('暂时无法获取当前位置，已回退到贵阳附近门店。')).toBeVisible();
    await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
  });
});

test.describe('with a stored location', () => {
  // A nested `use` replaces the outer value instead of merging with it, so the accepted agreement
  // has to be repeated here.
  test.use({ initialStorage: { ...AGREEMENT_ACCEPTED, ...STORED_LOCATION } });

  test('filters nearby shops by category without another request', async ({ page, sandbox }) => {
    await page.goto('/');
    await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
    await page.getByRole('button', { name: '全部分类' }).last().click();
    await page.getByRole('radio', { name: '咖啡甜点' }).click();
    await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeHidden();
    await expect(page.getByRole('button', { name: '慢时光咖啡' })).toBeVisible();
    // The one request comes from opening the page. A second one would mean that the filter had
    // asked the server.
    expect(sandbox.server.requests.filter(({ path }) => path === '/api/public/shops/nearby')).toHaveLength(1);
  });

  test('loads nearby shops when the user retries after a network error', async ({ page, sandbox }) => {
    // Has no `times` limit, so it applies until `clear()`. That must happen before the click on
    // the retry button.
    sandbox.server.fakeReplies.add({ path: '/api/public/shops/nearby', lost: true });
    await page.goto('/');
    await expect(page.getByText('网络连接失败', { exact: true })).toBeVisible();
    sandbox.server.fakeReplies.clear();
    await page.getByRole('button', { name: '重试' }).click();
    await expect(page.getByRole('button', { name: '花溪牛肉粉（云栖店）' })).toBeVisible();
  });

  test('keeps showing the shops of the last start when new ones can’t be loaded', async ({ page, sandbox }) => {
    await page.goto('/');
    const shop = page.getByRole('button', { name: '花溪牛肉粉（云栖店）' });
    await expect(shop).toBeVisible();
    // Added only after the first start has shown the shop, so that only the reload fails and there
    // is an earlier result to show.
    sandbox.server.fakeReplies.add({ path: '/api/public/shops/nearby', lost: true });
    await page.reload();
    await expect(page.getByText('网络连接失败')).toBeVisible();
    await expect(shop).toBeVisible();
  });
});
