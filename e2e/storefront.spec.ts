/*
 * Checks the shopping side of the app: the cart, long menus, scroll positions, error recovery,
 * embedded web pages, and screens that receive incomplete data. Most tests open a screen directly
 * by its name and hand it parameters, then act through roles and labels as a user would. Fake
 * replies of the sandbox server stand in for the backend where a test needs a large menu or a
 * failure. The scrolling tests compare exact positions, so they first wait until nothing moves.
 */
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

test('keeps the products in the cart when the user looks at another product', async ({ page }) => {
  await reloadAndOpenScreen(page, 'TakeoutPage');
  await page.getByRole('button', { name: '青云烤串 三人小份拼盘' }).click();
  await expect(page.getByRole('heading', { name: '汉堡整鸡小站（花果街店）' })).toBeVisible();

  const beef = '精装牛肉片 300g 新鲜配送';
  const add = page.getByRole('button', { name: `加入购物车：${beef}` });
  await add.click();
  await page.getByRole('button', { name: '确认' }).click();
  await add.click();
  await page.getByRole('button', { name: /^500g/ }).click();
  await page.getByRole('button', { name: '确认' }).click();
  // The first confirmation takes the preselected variant, the second one 500g. The label counts
  // both, 2件 for ¥118.80, and the same locator later proves that the cart is unchanged.
  const cart = page.getByRole('button', { name: '购物车，2件，¥118.80，去结算' });
  await expect(cart).toBeVisible();

  // The anchor `^` selects the product itself: the name of its add button contains the same text,
  // but starts with 加入购物车.
  await page.getByRole('button', { name: new RegExp(`^${beef}`) }).click();
  await expect(page.getByRole('heading', { name: beef })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(cart).toBeVisible();
});

test('scrolls through a menu of 500 dishes without blank areas', async ({ page, sandbox }) => {
  const ENTRIES = 25;
  const menu = Array.from({ length: ENTRIES }, (_, index) => ({ id: index + 1, name: `第${index + 1}类` }));
  // The dishes are dealt out in turn, so each of the 25 entries gets 20 of them: dish 1 and dish
  // 26 both belong to entry 1. Each third name, starting with dish 1, is long, which gives the
  // rows different heights.
  const goods = Array.from({ length: 500 }, (_, index) => ({
    id: index + 1,
    goods_name: `菜 ${index + 1}${index % 3 ? '' : '，名字很长，要写成两行才放得下的那一种'}`,
    price: 10,
    custom_menu_id: String((index % ENTRIES) + 1),
  }));
  const fakeResponse = (path: string, data: object) =>
    sandbox.server.fakeReplies.add({ method: 'GET', path, body: { success: true, data } });
  fakeResponse('/user/buz/public/shop/275002/custom-menu', { list: menu });
  fakeResponse('/product/merchant-mall/goods', { list: goods, total: goods.length, page: 1, pageSize: 500 });
  await reloadAndOpenScreen(page, 'ShopDetail', { shop: { id: '275002', name: '老黔贵酸汤鱼馆' } });
  // The comma is part of the long name and keeps 菜 10 or 菜 100 from matching.
  await expect(page.getByRole('button', { name: /^菜 1，/ }).first()).toBeVisible();

  // While the list scrolls, each point of it must show a row in every frame.
  const gapCount = await page.evaluate(async () => {
    // The scroll container is recognised by the height of its content. If no element is taller
    // than 20,000 pixels inside, the next line throws and the test fails.
    const list = [...document.querySelectorAll<HTMLElement>('*')].find((each) => each.scrollHeight > 20_000)!;
    const box = list.getBoundingClientRect();
    const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve));
    let gaps = 0;
    // 120 steps of 150 pixels cover up to 18,000 pixels. Two animation frames pass after each
    // step, so that one complete frame has been rendered before the points are probed.
    for (let frame = 0; frame < 120; frame += 1) {
      list.scrollTop += 150;
      await nextFrame();
      await nextFrame();
      // Probes a column of points 60 pixels apart, 60 pixels from the left edge of the list.
      for (let y = box.top + 5; y < box.bottom; y += 60) {
        const under = document.elementFromPoint(box.left + 60, y);
        // A point is blank if it hits nothing, the list itself, something around the list, or a
        // wrapper whose text is that of the whole list. Hitting a row or a part of it gives a
        // shorter text.
        if (!under || under === list || under.contains(list) || under.textContent === list.textContent) gaps += 1;
      }
    }
    return gaps;
  });
  expect(gapCount).toBe(0);

  const entry = (name: string) => page.getByRole('tab', { name, exact: true });
  await entry('第20类').click();
  await expect(page.getByRole('heading', { name: '第20类' })).toBeInViewport();
  await expect(entry('第20类')).toHaveAttribute('aria-selected', 'true');
  // The wheel scrolls whatever is under the mouse, so the mouse has to rest on a dish first.
  await page
    .getByRole('button', { name: /^菜 20/ })
    .first()
    .hover();
  await page.mouse.wheel(0, 3000);
  await expect(entry('第21类')).toHaveAttribute('aria-selected', 'true');
  // This is more than enough to reach the end, where the last entry must be selected. The row of
  // entries has to scroll along, or its tab would stay out of view.
  await page.mouse.wheel(0, 40_000);
  await expect(entry('第25类')).toHaveAttribute('aria-selected', 'true');
  await expect(entry('第25类')).toBeInViewport();
});

test('keeps the scroll position of a menu when the user returns from a dish', async ({ page }) => {
  await reloadAndOpenScreen(page, 'ShopDetail', { shop: { id: '275002', name: '老黔贵酸汤鱼馆' } });
  const entry = page.getByRole('tab', { name: '烧烤', exact: true });
  await entry.click();
  const group = page.getByRole('heading', { name: '主食点心' });
  // `click` waits until the heading has stopped moving.
  await group.click();
  const position = (await group.boundingBox())!;
  // Clicks the dish below the heading by coordinates. The click of a locator may scroll its target
  // into view, which would make `position` outdated.
  await page.mouse.click(position.x + 100, position.y + position.height + 40);
  await expect(page.getByRole('button', { name: '立即购买' })).toBeVisible();
  await page.goBack();
  await expect(group).toBeInViewport();
  // The box is relative to the viewport, so any difference in scroll position changes its `y`.
  expect(await group.boundingBox()).toEqual(position);
  await expect(entry).toHaveAttribute('aria-selected', 'true');
});

test('keeps the scroll position of a menu when the user returns from the reviews', async ({ page }) => {
  await reloadAndOpenScreen(page, 'ShopDetail', { shop: { id: '275002', name: '老黔贵酸汤鱼馆' } });
  const dishes = page.getByRole('button', { name: /^加入购物车/ });
  const group = page.getByRole('heading', { name: '烧烤' });
  await page.getByRole('tab', { name: '烧烤', exact: true }).click();
  await expect(group).toBeInViewport();
  const position = await group.boundingBox();
  const count = await dishes.count();
  // Rows outside the view are rendered when the browser is idle, in varying order. Repeat the check.
  for (let look = 0; look < 6; look += 1) {
    await page.getByRole('tab', { name: /^评价/ }).click();
    await page.getByRole('tab', { name: '商品', exact: true }).click();
    // Rows rendered above the heading can move it. Wait until as many dishes exist as before, then
    // until the heading stands still, and compare only then.
    await expect(dishes).toHaveCount(count);
    await (await group.elementHandle())!.waitForElementState('stable');
    expect(await group.boundingBox()).toEqual(position);
  }
});

test('loads a shop’s products when the user retries after an error', async ({ page, sandbox }) => {
  const goods = '/product/merchant-mall/goods';
  // The failure is used up by the first request, so the retry gets the regular products of the
  // sandbox.
  sandbox.server.fakeReplies.add({
    method: 'GET',
    path: goods,
    times: 1,
    body: { success: false, message: '系统繁忙' },
  });
  await reloadAndOpenScreen(page, 'ShopDetail', { shopId: '275002' });
  await expect(page.getByText('系统繁忙')).toBeVisible();
  await page.getByRole('button', { name: '重试' }).click();
  await expect(page.getByRole('button', { name: /^贵州辣子鸡/ }).first()).toBeVisible();
});

for (const url of ['javascript:parent.document.title="broken"', 'data:text/html,<script>parent.x=1</script>']) {
  // The first 11 characters are enough to tell the two titles apart: `javascript:` and
  // `data:text/h`.
  test(`refuses to open a link that would run code in the app: ${url.slice(0, 11)}`, async ({ page }) => {
    await reloadAndOpenScreen(page, 'InAppWeb', { url });
    // The button shows that the screen has been rendered. Without this wait, the count of 0 could
    // pass before a frame had a chance to appear.
    await expect(page.getByRole('button', { name: '返回' })).toBeVisible();
    await expect(page.locator('iframe[title="网页"]')).toHaveCount(0);
  });
}

test('opens a web page without access to the user’s session', async ({ page }) => {
  await reloadAndOpenScreen(page, 'InAppWeb', { url: '/rules.html' });
  const frame = page.locator('iframe[title="网页"]');
  await expect(frame).toHaveAttribute('src', /\/rules\.html$/);
  // Without `allow-same-origin`, the framed page has an opaque origin and can't read the storage
  // of the app. Without `allow-top-navigation`, it can't replace the app in the tab.
  await expect(frame).not.toHaveAttribute('sandbox', /allow-same-origin|allow-top-navigation/);
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('button', { name: '打开', exact: true })).toBeVisible();
});

test('shows the back button on the page of a product without images', async ({ page }) => {
  await reloadAndOpenScreen(page, 'ProductDetail', { product: { name: '酸汤底料', price: 12, images: [] } });
  await expect(page.getByRole('heading', { name: '酸汤底料' })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('button', { name: '打开', exact: true })).toBeVisible();
});

test('lets the user like a post even if most of its data is missing', async ({ page }) => {
  // The likes arrive as a string. They must be converted before counting, since `'128' + 1` would
  // give 1281 instead of 129.
  await reloadAndOpenScreen(page, 'DynamicDetail', { dynamic: { content: '一碗酸汤', likes: '128' } });
  await page.getByRole('button', { name: '点赞，128' }).click();
  await expect(page.getByRole('button', { name: '点赞，129' })).toBeVisible();
  const field = page.getByPlaceholder('说点什么吧～');
  // A comment of blanks isn't sent, so the field keeps them. Sending a real comment empties the
  // field, as the last line checks.
  await field.fill('   ');
  await page.getByRole('button', { name: '发送' }).click();
  await expect(field).toHaveValue('   ');
  await field.fill(' 明天就去 ');
  await page.getByRole('button', { name: '发送' }).click();
  await expect(page.getByText('评论 3')).toBeVisible();
  await expect(field).toHaveValue('');
});
