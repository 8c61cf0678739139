/*
 * Takes a merchant through the shop for supplies: cart, checkout, payment in Alipay or WeChat, and
 * orders. The tests act on the page but prepare and inspect the state of the sandbox server
 * directly, so they can change stock or prices in the middle of a purchase and compare payments
 * with orders. A payment and its order are separate records, and many tests make something go
 * wrong between the two. Changes on the server are therefore placed exactly between two steps on
 * the page, and moving them changes what is tested.
 */
import type { Page } from '@playwright/test';

import { PaymentProvider } from '../sandbox/mall/PaymentProvider';
import { TerminalMall } from '../sandbox/mall/TerminalMall';
import { findShopByOwner } from '../sandbox/shops/shopList';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, signInWithPassword, test } from './fixtures';

test.use({ signedInAs: '13800000002', initialStorage: AGREEMENT_ACCEPTED });

const SHOP_ID = String(findShopByOwner('person-chen')!.id);
const ORDER_PATH = '/product/merchant-mall/order';

/**
 * Reduces the orders of the last 600,000 ms, ten minutes, to status, product ids and quantities,
 * which leaves out older orders in the sandbox. A paid order of two speakers and one stand becomes
 * `['paid', [8002, 2], [8001, 1]]`.
 */
const getNewOrders = ({ server }: Sandbox) =>
  server
    .getState(TerminalMall)
    .orders.filter(({ createdAt }) => Date.now() - Number(createdAt) < 600_000)
    .map(({ lines, status }) => [status, ...lines.map(({ product, quantity }) => [product.id, quantity])]);
/**
 * Counts payments that were started, whether or not they were paid, so a test can tell a continued
 * payment from a second one.
 */
const getPayments = ({ server }: Sandbox) => server.getState(PaymentProvider).orders;
/**
 * Takes the last match in the document, since a plain click fails when several buttons share a
 * name. This also reaches a button in a dialog that repeats the label of the one behind it. A
 * string matches part of a name.
 */
const press = (page: Page, name: string | RegExp) => page.getByRole('button', { name }).last().click();
const alipay = (page: Page) => page.frameLocator('iframe[title="支付宝"]');
const wechat = (page: Page) => page.frameLocator('iframe[title="微信"]');

/** Opens the checkout with one stand for the payment code and some speakers, delivered to the shop's address. */
async function openCheckout(page: Page, { server }: Sandbox, speakers = 2): Promise<void> {
  // The cart is filled on the server before the page loads it. The speakers go in first, so they
  // are the first entry of the cart and the first line of the order. At 129 each, two of them and
  // the stand for 39 make the 297 that the tests expect.
  const mall = server.getState(TerminalMall);
  const spec = { skuId: 9001, specLabel: '颜色:深棕 / 网络:4G' };
  if (speakers > 0) mall.addToCart(SHOP_ID, { goodsId: 8002, quantity: speakers, ...spec });
  mall.addToCart(SHOP_ID, { goodsId: 8001, quantity: 1 });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalCart' });
  await press(page, /^结算/);
  await page.getByRole('radio', { name: /^使用店铺地址，陈建国/ }).click();
}

async function submit(page: Page): Promise<void> {
  await press(page, '提交订单');
  // The first press only brings up the payment method and the second one submits. Without this
  // wait, both presses could land before the page has changed.
  await expect(page.getByText('支付方式：支付宝')).toBeVisible();
  await press(page, '提交订单');
}

test('creates only one order after the user pays in Alipay', async ({ page, sandbox }) => {
  await openCheckout(page, sandbox);
  await submit(page);
  await alipay(page).getByText('¥297.00').waitFor();
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await expect(page.getByText('订单已提交')).toBeVisible();
  await press(page, '确定');
  await expect(page.getByText('Lumora物料商城订单').last()).toBeVisible();
  expect(getNewOrders(sandbox)).toEqual([['paid', [8002, 2], [8001, 1]]]);
  expect(sandbox.server.getState(TerminalMall).cartOf(SHOP_ID)).toEqual([]);
  // Going back must not lead to the checkout again, where the same order could be submitted twice.
  await press(page, '返回');
  await expect(page.getByRole('button', { name: '提交订单' })).toHaveCount(0);
});

test('creates the order after a restart if the phone closed the app during the payment', async ({ page, sandbox }) => {
  await openCheckout(page, sandbox);
  await submit(page);
  await alipay(page).getByText('¥297.00').waitFor();
  // Leaving the page stops the app while the payment is open. The payment is then completed on the
  // provider's side, so the app can learn of it only after its next start.
  await page.goto('about:blank');
  const provider = sandbox.server.getState(PaymentProvider);
  provider.pay(provider.orders[0]!);
  // The first attempt to create the order fails.
  sandbox.server.fakeReplies.add({
    method: 'POST',
    path: ORDER_PATH,
    body: { success: false, message: '系统维护中' },
    times: 1,
  });
  // The wait starts before the navigation, because the response may arrive while `goto` is still
  // running.
  const refusal = page.waitForResponse((response) => response.url().endsWith(ORDER_PATH));
  await page.goto('/');
  await refusal;
  const getStoredPayments = () => page.evaluate(() => localStorage.getItem('@mall:unconfirmed'));
  // The app marks a stored payment while its order is being sent. The reload has to wait until the
  // refusal has cleared that mark; otherwise it would interrupt the app while it handles the first
  // attempt.
  await expect.poll(getStoredPayments).not.toContain('orderSentAt');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalOrders' });
  await expect(page.getByText('订单已提交')).toBeVisible();
  expect(getNewOrders(sandbox)).toEqual([['paid', [8002, 2], [8001, 1]]]);
});

test('continues the same payment when the user submits an order again after cancelling in Alipay', async ({
  page,
  sandbox,
}) => {
  await openCheckout(page, sandbox);
  await submit(page);
  await alipay(page).getByRole('button', { name: '取消支付' }).click();
  // The button stays busy until the app has dealt with the cancellation, and a new submission has
  // to come after that.
  await expect(page.getByRole('button', { name: '提交订单' })).toHaveAttribute('aria-busy', 'false');
  await submit(page);
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await expect(page.getByText('订单已提交')).toBeVisible();
  // Two submissions but one payment: the second one has reopened the cancelled payment.
  expect(getPayments(sandbox)).toHaveLength(1);
  expect(getNewOrders(sandbox)).toHaveLength(1);
});

test('creates the order although the session ended during the payment in Alipay', async ({ page, sandbox }) => {
  const { users } = sandbox.server;
  await openCheckout(page, sandbox, 0);
  await submit(page);
  await alipay(page).getByText('¥39.00').waitFor();
  // The session ends after the payment has been opened and before it is confirmed, so the money is
  // paid while the app can no longer act for the user. The order has to follow after the new
  // sign-in.
  users.revokeAllTokens(users.findByPhone('13800000002')!);
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await signInWithPassword(page, sandbox, '13800000002');
  await expect(page.getByText('订单已提交')).toBeVisible();
  expect(getNewOrders(sandbox)).toEqual([['paid', [8001, 1]]]);
});

/** Opens the checkout with a single product, delivered to the shop's address. */
async function buyNow(page: Page, name: string): Promise<void> {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  await press(page, `购买${name}`);
  await page.getByRole('radio', { name: /^使用店铺地址，陈建国/ }).click();
}

test('shows the new order when a merchant continues shopping from the page of an old one', async ({
  page,
  sandbox,
}) => {
  // Keeps the server's own list and not a copy. The last line reads `orders[0]` after the
  // purchase, relying on the new order being put at the front of this same array.
  const { orders } = sandbox.server.getState(TerminalMall);
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalOrders' });
  await page.getByRole('tab', { name: '已完成' }).click();
  await page.getByText(orders.find(({ status }) => status === 'completed')!.orderNo).click();
  await press(page, '继续购物');
  await press(page, '购买收款码贴纸 5张');
  await page.getByRole('radio', { name: /^使用店铺地址，陈建国/ }).click();
  await submit(page);
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await press(page, '查看订单');
  await expect(page.getByText(orders[0]!.orderNo)).toBeVisible();
});

test("doesn't charge again when a product that was paid for but sold out is available again", async ({
  page,
  sandbox,
}) => {
  // Triples the time limit, as this test goes through three purchases.
  test.slow();
  const plate = sandbox.server.getState(TerminalMall).findProduct(8001)!;
  await buyNow(page, plate.name!);
  await submit(page);
  await alipay(page).getByText('¥39.00').waitFor();
  // The stock drops to 0 once the payment page is open, so the payment succeeds but its order
  // can't be created.
  plate.stock = 0;
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await press(page, '稍后处理');

  await press(page, '返回');
  await press(page, '购买收款码贴纸 5张');
  await page.getByRole('radio', { name: /^使用店铺地址，陈建国/ }).click();
  await submit(page);
  await alipay(page).getByText('¥6.60').waitFor();
  await alipay(page).getByRole('button', { name: '确认付款' }).click();
  await press(page, '确定');
  // The sticker's order exists alone: the stand is paid for but still has no order.
  expect(getNewOrders(sandbox)).toEqual([['paid', [8006, 1]]]);

  // The customer paid for this product before, but it was sold out. Buying it again delivers the paid one, and charges
  // nothing.
  plate.stock = 5;
  // Refuses every new order while the checkout is being opened. With stock available again, the
  // app could otherwise create the order for the earlier payment before the user presses the
  // button.
  sandbox.server.fakeReplies.add({ method: 'POST', path: ORDER_PATH, body: { success: false, message: '维护中' } });
  await buyNow(page, plate.name!);
  sandbox.server.fakeReplies.clear();
  await press(page, '提交订单');
  await press(page, '确定');
  await expect(page.getByText('Lumora物料商城订单').last()).toBeVisible();
  expect(getNewOrders(sandbox)).toHaveLength(2);
  // One payment for the stand and one for the sticker: the third purchase has added an order but
  // no payment.
  expect(getPayments(sandbox)).toHaveLength(2);
});

test('shows changed prices and quantities before the user pays', async ({ page, sandbox }) => {
  await openCheckout(page, sandbox);
  const mall = sandbox.server.getState(TerminalMall);
  // Entry 0 is the speaker, which `openCheckout` adds first. With 3 speakers at 129 and the stand
  // now at 42, the total becomes 387 + 42 = 429.
  mall.cartOf(SHOP_ID)[0]!.quantity = 3;
  mall.findProduct(8001)!.price = 42;
  await press(page, '提交订单');
  await expect(page.getByText('「云音响 4G版 收款实时播报」的数量已变为 3')).toBeVisible();
  await press(page, '好的');
  await expect(page.getByText('¥429').last()).toBeVisible();
  mall.findProduct(8001)!.stock = 0;
  // Two left for the three in the cart is a refusal. The stand's stock of 0 isn't what the message
  // is about; a stock of 0 alone leads to a question, as another test here shows.
  mall.findProduct(8002)!.skus![0]!.stock = 2;
  await press(page, '提交订单');
  await expect(page.getByText('「云音响 4G版 收款实时播报」库存不足，仅剩 2 件')).toBeVisible();
  expect(getPayments(sandbox)).toEqual([]);
});

test("shows the new order although WeChat doesn't report the payment", async ({ page, sandbox }) => {
  await openCheckout(page, sandbox, 0);
  await page.getByRole('radio', { name: '微信' }).click();
  await press(page, '提交订单');
  await press(page, '打开小程序');
  await wechat(page).getByText('¥39.00').waitFor();
  // The user pays but returns without a result being handed to the app, so it has to find out
  // about the order in another way.
  await wechat(page).getByRole('button', { name: '支付后直接切回 Lumora' }).click();
  await expect(page.getByText('订单已提交')).toBeVisible();
  await press(page, '查看订单');
  expect(getNewOrders(sandbox)).toHaveLength(1);
  await press(page, '返回');
  await expect(page.getByRole('button', { name: '提交订单' })).toHaveCount(0);
});

test('lets the user pay after cancelling in WeChat, without asking about the cancelled payment', async ({
  page,
  sandbox,
}) => {
  await openCheckout(page, sandbox);
  await page.getByRole('radio', { name: '微信' }).click();
  await press(page, '提交订单');
  await press(page, '打开小程序');
  await wechat(page).getByText('¥297.00').waitFor();
  await wechat(page).getByRole('button', { name: '取消支付' }).click();
  // No question may come up between these two presses: the button for the mini program has to
  // follow directly, or the test runs into its time limit.
  await press(page, '提交订单');
  await press(page, '打开小程序');
  await wechat(page).getByRole('button', { name: '立即支付' }).click();
  await expect(page.getByText('订单已提交')).toBeVisible();
  expect(getNewOrders(sandbox)).toEqual([['paid', [8002, 2], [8001, 1]]]);
});

test('lets a merchant pay for their first order in WeChat', async ({ page, sandbox }) => {
  // The added `s` gives the address of the list of orders, so creating an order still works. The
  // list answers with a refusal instead of an empty array, and the checkout has to get past that.
  sandbox.server.fakeReplies.add({ path: `${ORDER_PATH}s`, body: { success: false, message: '暂无订单' } });
  await openCheckout(page, sandbox, 0);
  await page.getByRole('radio', { name: '微信' }).click();
  await press(page, '提交订单');
  await press(page, '打开小程序');
  await wechat(page).getByText('¥39.00').waitFor();
  // The list has to be real again before the payment, so that the new order can be found in it.
  sandbox.server.fakeReplies.clear();
  await wechat(page).getByRole('button', { name: '立即支付' }).click();
  await expect(page.getByText('订单已提交')).toBeVisible();
});

test('asks before the user buys a product that is out of stock', async ({ page, sandbox }) => {
  await openCheckout(page, sandbox, 0);
  const plate = sandbox.server.getState(TerminalMall).findProduct(8001)!;
  // A locator searches only when it is used, so it can be defined before the question exists and
  // serve for both appearances.
  const question = page.getByText('「亚克力收款码牌 台式立牌」显示库存为 0，仍要购买？');
  await press(page, '提交订单');
  await expect(page.getByText('支付方式：支付宝')).toBeVisible();
  plate.stock = 0;
  await press(page, '提交订单');
  await question.waitFor();
  // Cancelling must not count as an answer: the next press asks again, and no payment has been
  // started so far.
  await press(page, '取消');
  await press(page, '提交订单');
  await question.waitFor();
  expect(getPayments(sandbox)).toEqual([]);
  await press(page, '继续购买');
  await expect(page.getByText('支付方式：支付宝')).toBeVisible();
  await press(page, '提交订单');
  await alipay(page).getByText('¥39.00').waitFor();
});

test('asks before it replaces an expired Alipay payment with a new one', async ({ page, sandbox }) => {
  await openCheckout(page, sandbox, 0);
  await submit(page);
  await alipay(page).getByRole('button', { name: '取消支付' }).click();
  // Moves only the date that the page reads, by 29 minutes, and freezes it there. The page's
  // timers run on, and the sandbox server keeps the real time.
  await page.clock.setFixedTime(Date.now() + 29 * 60_000);
  await press(page, '提交订单');
  await expect(page.getByText('上一笔支付尚未完成')).toBeVisible();
  await press(page, '继续支付');
  await expect(page.getByText('支付方式：支付宝')).toBeVisible();
  await press(page, '提交订单');
  await alipay(page).getByText('¥39.00').waitFor();
  expect(getPayments(sandbox)).toHaveLength(2);
});

test('shows an empty list of orders to a merchant who has never ordered', async ({ page, sandbox }) => {
  // The server reports the missing orders as a failure, yet the page has to show an empty list and
  // not an error.
  sandbox.server.fakeReplies.add({ path: `${ORDER_PATH}s`, body: { success: false, message: '未查询到订单' } });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalOrders' });
  await expect(page.getByText('暂无订单')).toBeVisible();
});

test('shows a delivery as confirmed although the response was lost', async ({ page, sandbox }) => {
  const order = sandbox.server.getState(TerminalMall).orders.find(({ status }) => status === 'shipped')!;
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalOrders' });
  await page.getByText(order.orderNo).first().click();
  // Applies once, to the confirmation itself, so later requests get their normal answers and can
  // show the order's real state.
  sandbox.server.fakeReplies.add({ path: `/product/merchant-mall/orders/${order.id}/confirm`, lost: true, times: 1 });
  await press(page, '确认收货');
  // The dialog repeats the label of the button that opened it. The second press has to wait for
  // it, or it would hit the first button again.
  await expect(page.getByText('确认已收到全部商品？')).toBeVisible();
  await press(page, '确认收货');
  await expect(page.getByText('已确认收货')).toBeVisible();
  await press(page, '好的');
  await expect(page.getByText('订单已完成，感谢您的支持')).toBeVisible();
  await expect(page.getByRole('button', { name: '确认收货' })).toHaveCount(0);
});

test('shows the whole name of a product in the cart', async ({ page, sandbox }) => {
  const mall = sandbox.server.getState(TerminalMall);
  const box = mall.findProduct(8002)!;
  box.name = '云音响 4G版 收款实时播报（含三年流量）';
  mall.addToCart(SHOP_ID, { goodsId: box.id, quantity: 1, skuId: 9001, specLabel: '颜色:深棕 / 网络:4G' });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalCart' });
  // Text that is cut off needs more room than its box offers, in width or in height. The function
  // runs in the browser, so it can't use variables of the test.
  const isTruncated = ({ scrollWidth, clientWidth, scrollHeight, clientHeight }: Element) =>
    scrollWidth > clientWidth || scrollHeight > clientHeight;
  expect(await page.getByText(box.name, { exact: true }).evaluate(isTruncated)).toBe(false);
});

test("aligns the delete button in the cart with the product's name", async ({ page, sandbox }) => {
  const mall = sandbox.server.getState(TerminalMall);
  mall.addToCart(SHOP_ID, { goodsId: 8003, quantity: 1 });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalCart' });
  const name = mall.findProduct(8003)!.name!;
  // A locator can't be passed into `evaluate`, but an element handle can, and it arrives there as
  // the second argument.
  const words = await page.getByText(name, { exact: true }).elementHandle();
  const verticalOffset = await page.getByRole('button', { name: `删除${name}` }).evaluate((bin, beside) => {
    const [own, other] = [bin.getBoundingClientRect(), beside!.getBoundingClientRect()];
    // Compares the vertical centres. A button at 100 with a height of 40 has its centre at 120, a
    // name at 108 with a height of 20 at 118; the offset of 2 is within the limit.
    return own.y + own.height / 2 - other.y - other.height / 2;
  }, words);
  expect(Math.abs(verticalOffset)).toBeLessThan(3);
});

test("shows a product that was added to the cart although other data of the page can't be loaded", async ({
  page,
  sandbox,
}) => {
  const name = sandbox.server.getState(TerminalMall).findProduct(8001)!.name!;
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', status: 503 });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  await press(page, `把${name}加入购物车`);
  await press(page, '确定');
  await press(page, /^购物车/);
  await expect(page.getByRole('button', { name: `删除${name}` })).toBeVisible();
  // The data that failed with status 503 offers a retry, while the cart is shown all the same.
  await expect(page.getByRole('button', { name: '重试' }).last()).toBeVisible();
});

test('scrolls to the first result when the user searches for a product', async ({ page, sandbox }) => {
  sandbox.server.triggerEvent('上架100多件商品');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  const first = page.locator('[data-place="0"]');
  // The wheel scrolls whatever is under the mouse, so the mouse has to be over the list first.
  await first.hover();
  await page.mouse.wheel(0, 3000);
  // Proves that the list has really moved; otherwise the check after the search would pass without
  // any scrolling.
  await expect(first).not.toBeInViewport();
  await page.getByPlaceholder('搜索商品...').fill('台卡');
  await expect(first).toBeInViewport();
  await expect(first).toContainText('台卡');
});

test('finds products beyond the first hundred in the search', async ({ page, sandbox }) => {
  sandbox.server.triggerEvent('上架100多件商品');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  // The spaces around the words must not spoil the search.
  await page.getByPlaceholder('搜索商品...').fill(' 台卡 118 ');
  await press(page, '把台卡 118 号加入购物车');
  await expect(page.getByText('已添加到购物车')).toBeVisible();
  expect(sandbox.server.getState(TerminalMall).cartOf(SHOP_ID)).toMatchObject([{ product: { id: 8218 }, quantity: 1 }]);
});

/** Delays the response to the next product that is added to the cart, until the returned function is called. */
function holdCartResponse({ server }: Sandbox): () => void {
  // The promise runs its function at once, so the empty placeholder has been replaced by the time
  // it is returned.
  let sendResponse = () => {};
  const after = new Promise<void>((resolve) => (sendResponse = resolve));
  server.fakeReplies.add({ method: 'POST', path: '/product/merchant-mall/cart', after, times: 1 });
  return sendResponse;
}

test('adds two variants of a product to the cart although the server is slow', async ({ page, sandbox }) => {
  const sendResponse = holdCartResponse(sandbox);
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  // Only the first of the two additions meets the delayed response. The second variant is chosen
  // while the first is still unanswered, and both must end up in the cart, in this order.
  for (const version of [/深棕.*4G/, /米白/]) {
    await press(page, '把云音响 4G版 收款实时播报加入购物车');
    await page.getByRole('radio', { name: version }).click();
    await press(page, '加入购物车');
    // The choice of variants has to close before the next round opens it again.
    await expect(page.getByRole('radio', { name: version })).toBeHidden();
  }
  sendResponse();
  await expect
    .poll(() => sandbox.server.getState(TerminalMall).cartOf(SHOP_ID))
    .toMatchObject([{ skuId: 9001 }, { skuId: 9002 }]);
  await expect(page.getByText('「云音响 4G版 收款实时播报」颜色:深棕 / 网络:4G\n已添加到购物车')).toBeVisible();
});

test('confirms that a product was added to the cart even if the user has already left its page', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'TerminalMall' });
  await page.getByText('亚克力收款码牌 台式立牌').click();
  await press(page, '加入购物车');
  await press(page, '继续购物');
  // Set up after the first addition, which is answered normally, so the delay affects the second
  // one. The user leaves before that response is sent.
  const sendResponse = holdCartResponse(sandbox);
  await press(page, '加入购物车');
  await press(page, '返回');
  sendResponse();
  await expect(page.getByText('「亚克力收款码牌 台式立牌」\n已添加 1 件商品到购物车')).toBeVisible();
  // The late message only informs: away from the product's page, no button to the cart may come
  // up.
  await expect(page.getByRole('button', { name: '去购物车' })).toHaveCount(0);
});
