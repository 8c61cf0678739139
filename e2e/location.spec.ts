/*
 * Drives the choice of a place from the home page, by city list, search and map, and checks that
 * the button for the current place and the shops follow it. Other tests disturb one source at a
 * time: the permission, the network, the replies of the sandbox server, the clock or the phone's
 * position. Such a disturbance is set up before the step that meets it, mostly before the page
 * loads. Button names match as substrings, so '当前位置' finds the button both before and after a
 * place has been added to its name.
 */
import { AGREEMENT_ACCEPTED, expect, holdRequests, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

test('shows the shops of the city that the user has chosen', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('tab', { name: '国内城市' }).click();
  // Without `exact`, the name would match any button whose label contains a z, in either case.
  await page.getByRole('button', { name: 'Z', exact: true }).click();
  await page.getByRole('button', { name: '遵义' }).last().click();
  await expect(page.getByRole('button', { name: '当前位置：遵义' })).toBeVisible();
  await expect(page.getByText(/^红花岗区.*号$/).first()).toBeVisible();

  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('tab', { name: '国内城市' }).click();
  // The first choice, 遵义, has to be made before this, since the heading lists earlier choices.
  await expect(page.getByRole('heading', { name: '最近选择' })).toBeVisible();
  await page.getByPlaceholder('搜索城市或区县').fill('花溪');
  await page.getByRole('button', { name: '花溪区' }).click();
  await expect(page.getByRole('button', { name: '（花溪店）' }).first()).toBeVisible();
});

test('shows the shops around a place that the user has chosen on the map', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('button', { name: '重新定位' }).click();
  await expect(page.getByTestId('map-marker').last()).toBeVisible();
  await page.getByPlaceholder('搜索小区、写字楼、街道').fill('贵阳市花溪区');
  await page.getByRole('button', { name: '花溪区' }).click();
  await expect(page.getByText('附近地址')).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '当前位置：花溪区' })).toBeVisible();
  await expect(page.getByRole('button', { name: '（花溪店）' }).first()).toBeVisible();
});

test.describe('without the location permission', () => {
  // An empty list grants the browser context no permissions, for this group only.
  test.use({ permissions: [] });

  test('finds a place on the map by its name when the app may not use the location', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('button', { name: '重新定位' }).click();
    // A locator that matches several elements makes `click` throw, so this also requires the alert
    // to have exactly one button.
    await page.getByRole('alert').getByRole('button').click();
    await expect(page.getByText('定位失败', { exact: true })).toBeVisible();
    await page.getByPlaceholder('搜索小区、写字楼、街道').fill('贵阳市花溪区');
    await page.getByRole('button', { name: '花溪区' }).click();
    await expect(page.getByText('附近地址')).toBeVisible();
  });
});

test('loads the addresses on the map when the user retries after a network error', async ({ page }) => {
  await page.goto('/');
  // The full name with the district makes the click wait until the starting position has been
  // resolved. Only then are requests aborted, so the failure hits the map and not the first
  // positioning.
  await page.getByRole('button', { name: '当前位置：观山湖区' }).click();
  await page.route(/\/v3\//, (route) => route.abort());
  await page.getByRole('button', { name: '重新定位' }).click();
  await expect(page.getByText('网络连接失败', { exact: true })).toBeVisible();
  // Playwright compares regular expressions by source and flags, so an equal literal removes the
  // route. It has to be gone before the retry, which would otherwise be aborted too.
  await page.unroute(/\/v3\//);
  await page.getByRole('button', { name: '重试' }).click();
  await expect(page.getByText('附近地址')).toBeVisible();
});

test.describe('signed in', () => {
  test.use({ signedInAs: '13800000001' });

  test('shows the valid addresses and cities of a response with damaged entries', async ({ page, sandbox }) => {
    const { fakeReplies } = sandbox.server;
    // Each list is damaged differently: the addresses contain a null, the hot cities are an object
    // instead of an array, and the first city has no name. The intact address must still appear
    // with its parts joined by spaces, and 贵阳 must still be offered.
    const address = { id: 1, province: '贵州省', city: '贵阳市', detail_address: '学士路16号', mobile: null };
    fakeReplies.add({ path: '/user/addresses', body: { success: true, data: [address, null] } });
    fakeReplies.add({ path: '/api/public/cities/hot', body: { success: true, data: { a: 1 } } });
    fakeReplies.add({
      path: '/api/public/cities',
      body: { success: true, data: [{ id: 1 }, { id: 2, name: '贵阳' }] },
    });
    await page.goto('/');
    await page.getByRole('button', { name: '当前位置' }).click();
    await expect(page.getByRole('button', { name: '贵州省 贵阳市 学士路16号' })).toBeVisible();
    await page.getByRole('tab', { name: '国内城市' }).click();
    await expect(page.getByRole('button', { name: '贵阳', exact: true })).toBeVisible();
  });
});

test('offers the recommended cities when the list of all cities can’t be loaded', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({ path: '/api/public/cities/hot', body: { success: true, data: [{ id: 275, name: '贵阳' }] } });
  fakeReplies.add({ path: '/api/public/cities', status: 500 });
  await page.goto('/');
  await page.getByRole('button', { name: '当前位置' }).click();
  await expect(page.getByText('推荐城市')).toBeVisible();
  await page.getByRole('button', { name: '贵阳', exact: true }).click();
  await expect(page.getByRole('button', { name: '当前位置：贵阳' })).toBeVisible();
});

test('finds a district that the user searches for before the districts have loaded', async ({ page }) => {
  const releaseRequest = await holdRequests(page, '**/api/public/areas');
  await page.goto('/');
  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('tab', { name: '国内城市' }).click();
  await page.getByPlaceholder('搜索城市或区县').fill('花溪');
  // The heading proves that the search has run. Without it, the next check would pass at once,
  // because a text that isn't on the page counts as hidden.
  await expect(page.getByRole('heading', { name: '搜索结果' })).toBeVisible();
  await expect(page.getByText('未找到相关城市或区县')).toBeHidden();
  releaseRequest();
  await expect(page.getByRole('button', { name: '花溪区' })).toBeVisible();
});

test('shows an error instead of loading forever when a district has no coordinates', async ({ page, sandbox }) => {
  // The geocoder answers successfully but with an empty list, which differs from a failed request.
  sandbox.server.fakeReplies.add({ path: '/v3/geocode/geo', body: { status: '1', geocodes: [] } });
  // The fake clock has to be installed before the page loads, so that the app's timers run on it.
  // `runFor` then fires whatever is due within 16 seconds without a real wait.
  await page.clock.install();
  await page.goto('/');
  await page.getByRole('button', { name: '当前位置' }).click();
  await page.getByRole('tab', { name: '国内城市' }).click();
  await page.getByPlaceholder('搜索城市或区县').fill('碧江区');
  await page.getByRole('button', { name: '碧江区' }).click();
  await expect(page.getByRole('button', { name: '当前位置：碧江区' })).toBeVisible();
  await page.clock.runFor(16_000);
  await expect(page.getByText('当前城市解析失败，暂无法加载附近店铺。请先选择城市后重试。')).toBeVisible();

  await page.getByRole('button', { name: '美食', exact: true }).click();
  // The clock may move on only after loading has visibly begun; otherwise the 16 seconds could
  // pass before the app has set its timer.
  await expect(page.getByRole('progressbar', { name: '加载附近店铺中…' })).toBeVisible();
  await page.clock.runFor(16_000);
  await expect(page.getByText('暂无店铺')).toBeVisible();
});

test('if the phone finds no location while the user scans a code, asks for a city only afterwards', async ({
  page,
}) => {
  // Imitate a phone that takes long to find its position, and fails when the test calls `refuse`.
  await page.addInitScript(() => {
    // Holds the failure callback of each request for the position that is still open. The array is
    // also put on `globalThis`, since the functions below run in the page separately and can reach
    // it only there.
    const refusals: (() => void)[] = [];
    navigator.geolocation.getCurrentPosition = (_found, failed) => {
      refusals.push(() => failed?.({ code: 2, message: 'no position' } as GeolocationPositionError));
    };
    Object.assign(globalThis, { refusals });
  });
  // Removes the request as it refuses it, so the list is empty again and `asked` waits for a new
  // one: 1 open, then 0 after the refusal, then 1 when the app asks again.
  const refuse = () => page.evaluate(() => (globalThis as unknown as { refusals: (() => void)[] }).refusals.pop()?.());
  const asked = () =>
    page.waitForFunction(() => (globalThis as unknown as { refusals: unknown[] }).refusals.length > 0);

  await page.goto('/');
  await asked();
  await refuse();
  await asked();
  await page.getByRole('button', { name: '扫一扫' }).click();
  await refuse();
  // Only presence in the document is required here, as the scanner is the screen in front. The
  // question for a city has to wait until the user goes back.
  await expect(page.getByText('已回退到贵阳附近门店')).toBeAttached();
  await expect(page.getByRole('heading', { name: '扫一扫' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('heading', { name: '城市/区县/商场等地点' })).toBeVisible();
});
