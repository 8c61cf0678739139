/*
 * Drives the shop pages of the app in a browser against a sandbox server: opening a shop, its
 * photos and certificates, the search, favorites, the route and the chat with the merchant. The
 * tests start with the agreement already accepted, and the group at the end of the favorites and
 * chat cases also starts signed in. Many cases depend on timing, so they hold a request, do
 * something in the page and then let the request go. Others queue fake replies on the sandbox
 * server or damage a real one. Results are checked on the page and, for favorites and the search,
 * also in the requests that the server has received.
 */
import { AGREEMENT_ACCEPTED, dragSlider, expect, holdRequests, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

const SHOP = '花溪牛肉粉（云栖店）';

/** Returns a promise, and the function that resolves it. */
function createDeferred() {
  // The executor of a promise runs at once, so this empty function has been replaced by the real
  // resolver before the function returns.
  let finish = () => {};
  const promise = new Promise<void>((resolve) => (finish = resolve));
  return { promise, finish };
}

test('asks a guest to sign in before they add a shop to their favorites', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: SHOP }).click();
  await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible();

  await page.getByRole('button', { name: '收银台' }).click();
  // The counter shows that the album opens at the pressed photo, the second of four, and not at
  // the first one.
  await expect(page.getByText('2 / 4')).toBeVisible();
  await page.getByLabel('商家相册').getByRole('button', { name: '关闭' }).click();

  await page.getByRole('button', { name: '查看店铺资质' }).click();
  // The certificates appear only after the slider check, so the next line would time out without
  // it.
  await dragSlider(page);
  await expect(page.getByLabel('店铺资质').getByText('营业执照')).toBeVisible();
  await page.getByLabel('店铺资质').getByRole('button', { name: '关闭' }).click();

  await page.getByRole('button', { name: '收藏' }).click();
  await expect(page.getByText('请先登录后再收藏')).toBeVisible();
});

test('opens a shop from a banner that contains only the shop’s ID', async ({ page }) => {
  // Passes just shopId, without the shop object that other ways of opening this screen hand over.
  // The name checked below must therefore come from the server.
  await reloadAndOpenScreen(page, 'ShopSimpleDetail', { shopId: '275001' });
  // The name can occur more than once in the document, also in hidden elements. Playwright rejects
  // a locator that matches several elements here, so the visible ones are filtered out first and
  // one is taken.
  await expect(page.getByText(SHOP).filter({ visible: true }).first()).toBeVisible();
  await expect(page.getByText('示例店铺')).toHaveCount(0);
});

test('shows a retry button instead of empty fields when a shop’s details can’t be loaded', async ({
  page,
  sandbox,
}) => {
  sandbox.server.fakeReplies.add({ path: '/api/public/shops/275001', status: 500 });
  // The name is handed over with the shop, so the page has something to show although its details
  // can't be loaded.
  await reloadAndOpenScreen(page, 'ShopSimpleDetail', { shop: { id: '275001', name: SHOP } });
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible();
  await expect(page.getByText('未填写')).toHaveCount(0);
  await page.getByRole('button', { name: '查看店铺资质' }).click();
  await dragSlider(page);
  // The dash stands for "unknown". The text checked below would claim that the shop has no
  // certificates, which a failed request can't tell.
  await expect(page.getByLabel('店铺资质').getByText('—')).toBeVisible();
  await expect(page.getByText('暂无资质')).toHaveCount(0);
});

test('opens the route to a shop on the map service', async ({ page, context }) => {
  // The route is set on the context because the map opens in a new page. A route on the page
  // wouldn't catch the first request of a popup. The empty reply also keeps the test off the real
  // map service.
  await context.route(/uri\.amap|navigation/, (route) => route.fulfill({ body: '' }));
  await page.goto('/');
  await page.getByRole('button', { name: SHOP }).click();
  // The wait must begin before the click, or the popup could open before anybody listens for it.
  const map = page.waitForEvent('popup');
  await page.getByRole('button', { name: '到店去' }).click();
  // The Chinese name is percent-encoded in the URL, so it must be decoded before the comparison.
  expect(decodeURIComponent((await map).url())).toContain(SHOP);
});

test('finds a shop by its name', async ({ page, sandbox }) => {
  await page.goto('/');
  await page.getByRole('button', { name: '搜索店铺' }).click();
  const field = page.getByPlaceholder('全站搜索店铺（名称/地址）');
  // The spaces around the words are deliberate: the request checked below must contain the keyword
  // without them.
  await field.fill(' 老火锅 ');
  await field.press('Enter');
  await expect(page.getByText('贵阳市 · 观山湖区')).toBeVisible();
  // Query values arrive as text, hence '40' and '275' in quotes. toMatchObject ignores further
  // parameters, so the request may contain more than these four.
  expect((await sandbox.server.waitForRequest('/api/public/shops/search')).query).toMatchObject({
    keyword: '老火锅',
    sort: 'default',
    limit: '40',
    cityId: '275',
  });

  await page.getByRole('button', { name: '山城记忆老火锅' }).first().click();
  await expect(page.getByRole('heading', { name: '店铺详情' })).toBeVisible();
  await page.goBack();
  await page.getByRole('button', { name: '清空' }).click();
  await expect(page.getByRole('button', { name: '山城记忆老火锅' })).toHaveCount(0);
  // Clearing must also leave the cursor in the field, so that the user can type the next search at
  // once.
  await expect(field).toBeFocused();
});

test('removes the old results when the user searches for another shop', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: '搜索店铺' }).click();
  const field = page.getByPlaceholder('全站搜索店铺（名称/地址）');
  await field.fill('老火锅');
  await field.press('Enter');
  await expect(page.getByRole('button', { name: '山城记忆老火锅' }).first()).toBeVisible();
  await page.getByRole('button', { name: '清空' }).click();
  await expect(page.getByRole('button', { name: '山城记忆老火锅' })).toHaveCount(0);

  // Hold requests only now, after the first search has finished. The second search then stays in
  // its loading state until releaseRequest is called, which leaves time to check that no old
  // result is on the page.
  const releaseRequest = await holdRequests(page, '**/api/public/shops/search*');
  await field.fill('牛肉粉');
  await field.press('Enter');
  await expect(page.getByRole('progressbar', { name: '搜索中…' })).toBeVisible();
  await expect(page.getByRole('button', { name: '山城记忆老火锅' })).toHaveCount(0);
  releaseRequest();
  await expect(page.getByRole('button', { name: '花溪牛肉粉' }).first()).toBeVisible();
});

test('searches for shops as soon as the user’s position is known', async ({ page }) => {
  // An init script runs before the scripts of the page, so the app finds the replaced function
  // from its first call. The script is sent to the browser as text and can't use variables of this
  // test.
  await page.addInitScript(() => {
    const { geolocation } = navigator;
    // Without bind, the browser would reject the call, because the method would have lost its
    // geolocation object.
    const getCurrentPosition = geolocation.getCurrentPosition.bind(geolocation);
    const heldRequests: (() => void)[] = [];
    geolocation.getCurrentPosition = (...args) => void heldRequests.push(() => getCurrentPosition(...args));
    // splice(0) empties the list while it returns the held calls, so a call is released once even
    // if releasePosition runs again. The function is put on globalThis because the test reaches it
    // by name from outside the page.
    Object.assign(globalThis, { releasePosition: () => heldRequests.splice(0).forEach((release) => release()) });
  });
  await page.goto('/');
  await page.getByRole('button', { name: '搜索店铺' }).click();
  const field = page.getByPlaceholder('全站搜索店铺（名称/地址）');
  await field.fill('老火锅');
  await field.press('Enter');
  await expect(page.getByRole('progressbar', { name: '正在获取位置用于计算距离…' })).toBeVisible();
  // The search was submitted before the position was known. It must now run by itself, without
  // another press of Enter.
  await page.evaluate('releasePosition()');
  await expect(page.getByRole('button', { name: '山城记忆老火锅' }).first()).toBeVisible();
});

test.describe('signed in', () => {
  // The server shows changes a second late here. A new favourite is then harder to find and to remove.
  test.use({ signedInAs: '13800000001', behaviour: { changesVisible: 'a second later' } });

  test('removes a favorite shop that isn’t on the first page of favorites', async ({ page, sandbox }) => {
    await page.goto('/');
    await page.getByRole('button', { name: SHOP }).click();
    // Wait until the shop page has loaded the favorites. If the fake reply were queued earlier,
    // this first load would use it up, and the search for the favorite to remove would get the
    // real list.
    await sandbox.server.waitForRequest('/user/favorites');
    // Imitate a user with many newer favourites: the first page of the list doesn't contain this shop.
    sandbox.server.fakeReplies.add({
      method: 'GET',
      path: '/user/favorites',
      times: 1,
      body: { success: true, data: { list: [] } },
    });
    // exact is needed because Playwright also accepts part of a name, and the button for removing
    // a favorite contains the same word.
    await page.getByRole('button', { name: '收藏', exact: true }).click();
    await page.getByRole('button', { name: '取消收藏' }).click();
    await expect(page.getByRole('button', { name: '收藏', exact: true })).toBeVisible();
    // This is a function so that expect.poll filters the growing list of requests again on each
    // try. The path ends with the ID of the favorite itself, not with the ID of the shop.
    const getRemoveRequests = () =>
      sandbox.server.requests.filter(({ method, path }) => method === 'DELETE' && path === '/user/favorites/1');
    await expect.poll(getRemoveRequests).toHaveLength(1);
  });

  test('adds a favorite shop only once if the user taps again before the favorites have loaded', async ({
    page,
    sandbox,
  }) => {
    const getAddRequests = () =>
      sandbox.server.requests.filter(({ method, path }) => method === 'POST' && path === '/user/favorites');
    await page.goto('/');
    await page.getByRole('button', { name: SHOP }).click();
    await page.getByRole('button', { name: '收藏', exact: true }).click();
    await expect(page.getByRole('button', { name: '取消收藏' })).toBeVisible();
    // The shop is a favorite now. Leaving and opening it again makes the app load the favorites a
    // second time, and that load is the one held below.
    await page.goBack();

    const pressed = createDeferred();
    // The question mark in the pattern limits the hold to requests with a query, which means
    // loading the list. A POST to the plain address passes, so a second add would reach the server
    // and be counted.
    await page.route(/\/user\/favorites\?/, async (route) => {
      await pressed.promise;
      await route.continue();
    });
    await page.getByRole('button', { name: SHOP }).click();
    // The button still offers to add the shop, because the app can't know yet that it is a
    // favorite.
    await page.getByRole('button', { name: '收藏', exact: true }).click();
    pressed.finish();
    await expect(page.getByRole('button', { name: '取消收藏' })).toBeVisible();
    // The one request is from the first visit. The press during loading must not send another.
    expect(getAddRequests()).toHaveLength(1);
  });

  test('opens a shop even if the data of its photos is damaged', async ({ page, sandbox }) => {
    // The pattern ends after the digits, so it matches the details of a shop but not the search.
    // The real reply is fetched and three fields get the wrong type: an object, a text, and a list
    // that contains null.
    await page.route(/\/api\/public\/shops\/\d+$/, async (route) => {
      const response = (await (await route.fetch()).json()) as { data: object };
      const data = { ...response.data, interior_photos: { a: 1 }, cashier_photos: 'none', store_certificates: [null] };
      await route.fulfill({ json: { ...response, data } });
    });
    sandbox.server.fakeReplies.add({
      method: 'GET',
      path: '/user/favorites',
      body: { success: true, data: { list: {} } },
    });
    await page.goto('/');
    await page.getByRole('button', { name: SHOP }).click();
    await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible();
    // The list of favorites is damaged as well, an object instead of an array, and adding the shop
    // must still work.
    await page.getByRole('button', { name: '收藏', exact: true }).click();
    await expect(page.getByRole('button', { name: '取消收藏' })).toBeVisible();
  });

  test('opens the chat with a merchant before the shop’s details have loaded', async ({ page }) => {
    const detailsSent = createDeferred();
    await page.route(/\/api\/public\/shops\/\d+$/, async (route) => {
      await detailsSent.promise;
      await route.continue();
    });
    await page.goto('/');
    await page.getByRole('button', { name: SHOP }).click();
    // Pressed while the details are held back, so the app must remember the press and open the
    // chat once they arrive.
    await page.getByRole('button', { name: '在线联系' }).click();
    detailsSent.finish();
    await expect(page.getByRole('button', { name: '语音', exact: true })).toBeVisible();
  });

  test("a slow chat doesn't replace the page that the user has opened meanwhile", async ({ page }) => {
    const contact = '/user/friend/ensure-merchant-contact';
    const screenLeft = createDeferred();
    await page.route(`**${contact}`, async (route) => {
      await screenLeft.promise;
      await route.continue();
    });
    await page.goto('/');
    await page.getByRole('button', { name: SHOP }).click();
    // Wait for the address. The same response tells the app who owns the shop, and the next button contacts the owner.
    await expect(page.getByText('贵州省贵阳市观山湖区')).toBeVisible();
    const asked = page.waitForRequest(`**${contact}`);
    await page.getByRole('button', { name: '在线联系', exact: true }).click();
    // Leave the shop only after the request has been sent, so that its answer really arrives while
    // another page is open.
    await asked;
    await page.getByRole('button', { name: '扫码买单' }).click();
    await expect(page.getByRole('heading', { name: '扫一扫' })).toBeVisible();
    // Listen before the request is released, because the response could otherwise arrive
    // unnoticed.
    const answered = page.waitForResponse(`**${contact}`);
    screenLeft.finish();
    await (await answered).finished();
    // Wait until the app has processed the response.
    await page.evaluate(() => new Promise((resolve) => requestIdleCallback(resolve)));
    // Going back from the scanner must lead to the shop. If the late chat had replaced the scanner
    // or opened on top of it, this heading wouldn't be the one that appears.
    await page.goBack();
    await expect(page.getByRole('heading', { name: '店铺详情' })).toBeVisible();
  });
});

test('enlarges a shop’s photo with two fingers', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('button', { name: SHOP }).click();
  await page.getByRole('button', { name: '收银台' }).click();
  const photo = page.getByLabel('商家相册').getByRole('img', { name: '收银台' });
  await expect(photo).toBeVisible();
  // Measures the photo as it is drawn, including its enlargement. It is a function so that
  // expect.poll can measure again.
  const width = async () => Math.round((await photo.boundingBox())!.width);
  const whole = await width();

  const browser = await page.context().newCDPSession(page);
  // Playwright's own touchscreen can only tap, so the events go through the DevTools protocol of
  // Chromium. The index serves as the ID of a finger and keeps the two fingers apart from event to
  // event. touchEnd is sent without fingers, as all have been lifted.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: [x: number, y: number][]) =>
    browser.send('Input.dispatchTouchEvent', { type, touchPoints: fingers.map(([x, y], id) => ({ x, y, id })) });
  await touch('touchStart', [185, 400], [205, 400]);
  // The fingers start 20 pixels apart, at 185 and 205, and end 160 apart, at 115 and 275. That is
  // eight times the distance, well above the doubled width expected below.
  for (const apart of [10, 20, 40, 80]) await touch('touchMove', [195 - apart, 400], [195 + apart, 400]);
  await touch('touchEnd');
  await expect.poll(width).toBeGreaterThan(whole * 2);

  // On an enlarged photo, one finger moves the picture. The same pull of 160 pixels closes the
  // album at the end of the test, when the photo has its normal size.
  await touch('touchStart', [195, 300]);
  await touch('touchMove', [195, 460]);
  await touch('touchEnd');
  await expect(photo).toBeVisible();

  await page.getByLabel('商家相册').getByRole('button', { name: '关闭' }).click();
  await page.getByRole('button', { name: '收银台' }).click();
  // The enlargement must not survive closing the album, so the photo is back at the width measured
  // at the start.
  await expect.poll(width).toBe(whole);
  await touch('touchStart', [195, 300]);
  for (const y of [340, 400, 460]) await touch('touchMove', [195, y]);
  await touch('touchEnd');
  await expect(photo).toBeHidden();
});
