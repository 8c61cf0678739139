/*
 * Tests how a merchant creates, edits, finds and deletes products and manages images, with most
 * cases about lost, late or refused responses. The tests fill in the merchant's pages and then
 * read the shop's catalogue in the sandbox with `findGoods`, because only the server shows whether
 * a product was saved once, twice or with the wrong values. Waits for requests and file choosers
 * start before the click that causes them, or they could miss the event. `submit` returns after
 * the app has confirmed the save, so the catalogue can be read right after it.
 */
import type { Page } from '@playwright/test';

import { ShopCatalogues } from '../sandbox/goods/ShopCatalogues';
import { findShopByOwner } from '../sandbox/shops/shopList';
import type { Sandbox } from '../sandbox/startSandbox';
import {
  AGREEMENT_ACCEPTED,
  expect,
  loseNextResponse,
  reloadAndOpenScreen,
  replaceStoredSession,
  signInWithPassword,
  test,
} from './fixtures';

const CHEN_PHONE = '13800000002';
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: CHEN_PHONE });

/**
 * Read while the module loads: without a shop of this owner in the sandbox, none of the tests here
 * could start.
 */
const shopId = String(findShopByOwner('person-chen')!.id);
/**
 * Returns a list and not a single product, so that a test can also notice duplicates.
 */
const findGoods = ({ server }: Sandbox, name: string) =>
  server
    .getState(ShopCatalogues)
    .getCatalogue(shopId)
    .goods.filter(({ goods_name }) => goods_name === name);

/**
 * Considers only visible buttons, because covered pages can stay in the document. Playwright
 * ignores `exact` for a regular expression. If several visible buttons match, the click fails.
 */
const press = (page: Page, name: string | RegExp) =>
  page.getByRole('button', { name, exact: true }).filter({ visible: true }).click();

/**
 * 确定 belongs to the message that appears after the save, so pressing it also waits for the
 * server's answer.
 */
async function submit(page: Page): Promise<void> {
  await press(page, '提交审核');
  await press(page, '确定');
}

test('keeps earlier changes to a product when the merchant edits it again', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await page.getByPlaceholder('搜索商品名称、分类...').fill('辣子鸡');
  await press(page, /^编辑，/);
  // The unit is typed on purpose. The form must drop it: 45元 comes back as 45 and is stored as
  // 45.00.
  await page.getByLabel('折扣价（售价）').fill('45元');
  await page.getByLabel('重量（kg）').fill('0.125');
  await submit(page);

  // Makes the product fail to load once, so the form can be filled only after the retry.
  await page.route(/\/merchant\/goods\/\d+/, (route) => route.abort(), { times: 1 });
  await press(page, /^编辑，/);
  await press(page, '重试');
  await expect(page.getByLabel('折扣价（售价）')).toHaveValue('45');
  await page.getByLabel('商品名称', { exact: true }).fill('花溪辣子鸡');
  // Wait for the category before saving, because the request is expected to contain its ID.
  await expect(page.getByText('家常小炒')).toBeVisible();
  const saved = page.waitForRequest((request) => request.method() === 'PUT');
  await submit(page);
  await expect(page.getByText('花溪辣子鸡')).toBeVisible();
  // Price and weight come from the first edit and the name from the second. A form that sent
  // outdated values would undo the first edit.
  expect(findGoods(sandbox, '花溪辣子鸡')).toMatchObject([
    { price: '45.00', profit_rate: '0.1000', weight: 0.125, status: 1 },
  ]);
  // The app must send the ID as the shop's menu has it, as a number, although the product's own record has it as text.
  expect((await saved).postDataJSON()).toMatchObject({ custom_menu_id: 3 });

  sandbox.server.triggerEvent('待审核的商品全部通过');
  // An approved product isn't on sale yet. The merchant must switch it on before customers see it
  // in the shop.
  await page.getByRole('tab', { name: '已下架' }).click();
  await page.getByRole('switch', { name: '上架花溪辣子鸡' }).click();
  await press(page, '确定');
  await reloadAndOpenScreen(page, 'ShopDetail', { shopId });
  await expect(page.getByText('花溪辣子鸡').first()).toBeVisible();
});

test('keeps the id of a product’s category when the merchant types another name for it', async ({ page, sandbox }) => {
  const account = { merchant_id: shopId, store_name: '老黔贵酸汤鱼馆' };
  // This account names only the shop and has no categories to choose from, so the form offers a
  // text field for the category instead.
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', body: { success: true, data: account } });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await page.getByPlaceholder('搜索商品名称、分类...').fill('辣子鸡');
  await press(page, /^编辑，/);
  await page.getByPlaceholder('请输入商品分类（未绑定可选分类时填写）').fill('招牌菜');
  const saved = page.waitForRequest((request) => request.method() === 'PUT');
  await submit(page);
  // The typed name must not push out the ID that the product already had.
  expect((await saved).postDataJSON()).toMatchObject({ category_id: expect.any(Number) });
});

test('creates a product only once when the response is lost', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoodsEdit' });
  await page.getByRole('button', { name: /^添加图片/ }).click();
  await press(page, '从素材库选择');
  await press(page, '拿铁拉花');
  await press(page, '确定选择');

  await page.getByRole('button', { name: /^添加图片/ }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, '从相册选择');
  // One image from the library is there already, so 20 more would make 21. The app takes 19 and
  // reports the limit of 20.
  await (await chooser).setFiles(Array.from({ length: 20 }, () => 'src/assets/icon.png'));
  // 19 images must be uploaded first, which can take longer than the default time limit.
  await expect(page.getByText('最多只能添加20张图片，已添加19张')).toBeVisible({ timeout: 20_000 });
  await press(page, '好的');
  // Making the second image the cover moves the one from the library from index 0 to index 1,
  // where the last check looks for it.
  await press(page, '第 2 张图片，设为封面，已上传');

  await page.getByLabel('商品名称', { exact: true }).fill('酸汤料包');
  await page.getByLabel('折扣价（售价）').fill('19.9');
  // The sandbox stores the product, but the app sees a network error. It must find out that the
  // product exists instead of creating another one.
  await loseNextResponse(page, 'POST', '**/product/merchant/goods');
  await submit(page);
  const [added, ...others] = findGoods(sandbox, '酸汤料包');
  expect(others).toEqual([]);
  expect(added!.images).toHaveLength(20);
  expect(added!.images![1]).toContain('/pictures/coffee/');
});

test('restores the list price when the merchant corrects a selling price that was typed too high', async ({ page }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoodsEdit' });
  const originalPrice = page.getByLabel('商品原价');
  const price = page.getByLabel('折扣价（售价）');
  await originalPrice.fill('128');
  // 1200 is above the list price of 128, so the list price rises with it. 120 is below 128, so the
  // list price that the merchant typed must come back, and not stay at 1200.
  for (const [typedPrice, expectedOriginalPrice] of [
    ['1200', '1200'],
    ['120', '128'],
  ] as const) {
    await price.fill(typedPrice);
    // The list price is compared after the field loses the focus, when the merchant has finished
    // typing.
    await price.blur();
    await expect(originalPrice).toHaveValue(expectedOriginalPrice);
  }
});

test('saves a product with its image although the session is renewed during the upload', async ({ page, sandbox }) => {
  const { users, fakeReplies } = sandbox.server;
  // Ends the old session while a request is on its way. The order matters: the request leaves with
  // the old token, then the sandbox revokes that token, the new session goes into the app's
  // storage, and only then is the reply released.
  const renewSessionDuring = async (method: string, path: string, start: () => Promise<void>) => {
    let sendResponse = () => {};
    // `times: 1` keeps the entry from affecting a repeated request.
    fakeReplies.add({ method, path, after: new Promise<void>((resolve) => (sendResponse = resolve)), times: 1 });
    const sent = page.waitForRequest((request) => request.method() === method && request.url().includes(path));
    await start();
    // Without this wait, the request could leave with the new token, and the test would no longer
    // cover a renewal in between.
    await sent;
    users.revokeAllTokens(users.findByPhone(CHEN_PHONE)!);
    await replaceStoredSession(page, sandbox, CHEN_PHONE);
    sendResponse();
  };

  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoodsEdit' });
  await page.getByLabel('商品名称', { exact: true }).fill('酸汤料包');
  await page.getByLabel('折扣价（售价）').fill('19.9');
  await page.getByRole('button', { name: /^添加图片/ }).click();
  const chooser = page.waitForEvent('filechooser');
  await press(page, '从相册选择');
  // The renewal falls into the request for upload credentials here, and into the request that
  // creates the product further below.
  await renewSessionDuring('GET', '/user/cos/user-upload-credentials', async () =>
    (await chooser).setFiles('src/assets/icon.png'),
  );
  await expect(page.getByRole('button', { name: /已上传/ })).toBeVisible();
  await renewSessionDuring('POST', '/product/merchant/goods', () => press(page, '提交审核'));
  await press(page, '确定');
  expect(findGoods(sandbox, '酸汤料包')).toMatchObject([{ price: '19.90', images: [expect.any(String)] }]);
});

test('shows a new product in the list although the merchant left the form before it was saved', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await press(page, '添加商品');
  const name = page.getByLabel('商品名称', { exact: true });
  await name.fill('酸汤料包');
  // Six seconds leave enough time to see the message, try the field and leave the form before the
  // save ends.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/product/merchant/goods', delayMs: 6000, times: 1 });
  await press(page, '保存草稿');
  await expect(page.getByText(/仍在提交/)).toBeVisible();
  // The page closes as soon as the product is saved. Its fields must not take the focus any more: new text would be
  // lost.
  await name.focus();
  await expect(name).not.toBeFocused();
  await press(page, '返回');
  // The confirmation must appear although its form is already closed, and the list must then
  // contain the draft without a reload by the user.
  await page.getByRole('alert').filter({ hasText: '草稿已保存' }).getByRole('button').click();
  await expect(page.getByText('酸汤料包')).toBeVisible();
  expect(findGoods(sandbox, '酸汤料包')).toHaveLength(1);
});

test('keeps the text of a new product if saving it fails after the merchant has left the form', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await press(page, '添加商品');
  const name = page.getByLabel('商品名称', { exact: true });
  await name.fill('酸汤料包');
  await page.getByLabel('折扣价（售价）').fill('19.9');
  const body = { success: false, message: '商品名称含有敏感词，请修改' };
  // The refusal arrives 1.5 seconds after the submission, when the merchant is already back at the
  // list. It applies once, so the second submission succeeds.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/product/merchant/goods', delayMs: 1500, body, times: 1 });
  await page.getByLabel('商品描述').fill('一袋煮两斤鱼');
  await press(page, '提交审核');
  await press(page, '返回');
  // The `s` flag lets the dot match line breaks between the two parts of the message.
  await expect(page.getByText(/敏感词.*已为您保留/s)).toBeVisible();
  await press(page, '好的');
  await press(page, '添加商品');
  await expect(name).toHaveValue('酸汤料包');
  await submit(page);
  // The test never types price and description again, so these values prove that the whole form
  // was restored, and not just the name.
  expect(findGoods(sandbox, '酸汤料包')).toMatchObject([{ price: '19.90', description: '一袋煮两斤鱼' }]);
});

test('keeps a draft in the list if the server is too busy to delete it', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await press(page, '删除，折耳根炒腊肉');
  const body = { success: false, message: '系统繁忙，请稍后再试' };
  // Before the deletion, the app checks whether the draft exists. The server becomes busy after that.
  sandbox.server.fakeReplies.add({ method: 'GET', path: '/product/merchant/goods/', times: 1 });
  // Without `times`, this reply also meets a repeated deletion, so trying again can't help the
  // app.
  sandbox.server.fakeReplies.add({ path: '/product/merchant/goods/', body });
  await press(page, '删除');
  await expect(page.getByRole('alert', { name: '删除失败' })).toContainText('系统繁忙');
  await press(page, '好的');
  await expect(page.getByText('折耳根炒腊肉')).toBeVisible();
});

test('keeps a price changed on another device when the merchant edits the description', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await page.getByPlaceholder('搜索商品名称、分类...').fill('辣子鸡');
  await press(page, /^编辑，/);
  await page.getByLabel('商品描述').fill('花溪辣椒，现炒现卖');
  // The form has loaded the old price by now. Saving the description must not write that price
  // back over the new one.
  findGoods(sandbox, '贵州辣子鸡')[0]!.price = '45.00';
  await page.route(/\/merchant\/goods\/\d+$/, async (route) => {
    // Only the save is disturbed. Reading the product still works, so the app can compare it with
    // what it sent.
    if (route.request().method() !== 'PUT') return route.fallback();
    // The sandbox stores the change, but the app is told that it failed. Each further attempt gets
    // the same answer, so the success message below can't come from a repeated save.
    await route.fetch();
    await route.fulfill({ status: 502, json: { success: false, message: '更新商品失败' } });
  });
  await press(page, '提交审核');
  await expect(page.getByText('已提交审核，审核通过后可上架销售。')).toBeVisible();
  expect(findGoods(sandbox, '贵州辣子鸡')).toMatchObject([
    { price: '45.00', description: '花溪辣椒，现炒现卖', status: 1 },
  ]);
});

test('keeps the text of a new product when the merchant must sign in again to save it', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoodsEdit' });
  await page.getByLabel('商品名称', { exact: true }).fill('酸汤料包');
  await page.goBack();
  // The declined step back must leave the form and its text in place for the save that follows.
  await press(page, '继续填写');
  // The save is refused once as if the session had ended, so the app asks the merchant to sign in
  // and must return to the filled form.
  sandbox.server.fakeReplies.add({ path: '/product/merchant/goods', status: 401, times: 1 });
  await press(page, '保存草稿');
  await signInWithPassword(page, sandbox, '13800000002');
  await expect(page.getByLabel('商品名称', { exact: true })).toHaveValue('酸汤料包');
  await press(page, '保存草稿');
  await press(page, '确定');
  // The refused attempt must not have left a product of its own.
  expect(findGoods(sandbox, '酸汤料包')).toHaveLength(1);
});

test('finds a product at the end of a long list by its name', async ({ page, sandbox }) => {
  // The product searched for is the last of 230, so a search among only the first loaded part of
  // the list could miss it.
  sandbox.server.triggerEvent('再上架 230 件商品');
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopGoods' });
  await page.getByPlaceholder('搜索商品名称、分类...').fill('第 230 批');
  await expect(page.getByText('酸汤料包 第 230 批')).toBeVisible();
});

test('reports how many images couldn’t be added to the image library', async ({ page, sandbox }) => {
  await reloadAndOpenScreen(page, 'Buz', { screen: 'MaterialLibrary' });
  await expect(page.getByRole('button', { name: '删除图片' })).toHaveCount(2);
  const refusal = { success: false, message: '素材库已满' };
  // One of the two uploads is refused, whichever comes first. The result is the same: one image
  // added, one not, and 2 + 1 = 3 in the library.
  sandbox.server.fakeReplies.add({ method: 'POST', path: '/product/my-materials', body: refusal, times: 1 });
  const chooser = page.waitForEvent('filechooser');
  await press(page, '上传素材');
  await (await chooser).setFiles(['src/assets/icon.png', 'src/assets/icon.png']);
  await expect(page.getByText('已添加 1 张，1 张未添加。素材库已满')).toBeVisible();
  await press(page, '好的');
  await expect(page.getByRole('button', { name: '删除图片' })).toHaveCount(3);

  await page.getByRole('tab', { name: '公共素材库' }).click();
  await press(page, '收藏草莓奶油蛋糕');
  await expect(page.getByRole('button', { name: '取消收藏草莓奶油蛋糕' })).toBeVisible();
  await page.getByRole('tab', { name: '我的素材' }).click();
  // The public image was only added to the merchant's own library, so it is removed there.
  await press(page, '删除草莓奶油蛋糕');
  await press(page, '删除');
  await expect(page.getByText('草莓奶油蛋糕')).toHaveCount(0);
});
