/*
 * Walks through identity verification in a browser while a sandbox server plays the backend. The
 * first test completes the form despite a failed agreement load, a refused photo upload and a lost
 * submit response, then looks at the requests the server recorded and at the photo's blob address.
 * The second test changes the server's status while the form is open and expects the form to close
 * quietly. A fake reply has to be added before the step that sends the matching request, so the
 * order of the steps matters.
 */
import { drawQrCode, encodePng } from '../sandbox/pictures/qrCode';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

// This user has never applied. The server may report the missing application as an error.
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001', behaviour: { missingRecords: 'refused' } });

/**
 * The same picture serves as front, back and selfie, so the name and the issuing authority
 * expected below can't come from its content.
 */
const PHOTO = { name: 'card.png', mimeType: 'image/png', buffer: Buffer.from(encodePng(drawQrCode('card'))) };

test('submits an identity verification only once when the response is lost', async ({ page, sandbox }) => {
  const getSubmitRequests = () => sandbox.server.requests.filter(({ path }) => path === '/user/realname/submit');
  const choose = async (frame: string, button: string) => {
    // Start waiting before the clicks and await only afterwards. The chooser may open during the
    // second click, and a later wait would miss the event.
    const chooser = page.waitForEvent('filechooser');
    await page.getByRole('button', { name: frame }).click();
    await page.getByRole('button', { name: button }).click();
    await (await chooser).setFiles(PHOTO);
  };
  const { fakeReplies } = sandbox.server;
  // This must be in place before the page loads. It applies once, so the retry through the link
  // gets the regular answer.
  fakeReplies.add({ path: '/help/rules/realname_auth_agreement', body: { success: false }, times: 1 });
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '设置' }).click();
  await page.getByRole('button', { name: '实名认证' }).click();
  await page.getByRole('button', { name: '提交身份证件进行认证' }).click();

  // On a bad network, neither the agreement nor the permission to upload a photo arrives at first.
  await page.getByRole('link', { name: '认证协议未能加载，点击重试' }).click();
  fakeReplies.add({ path: '/user/cos', body: { success: false, message: '系统繁忙' }, times: 1 });
  await choose('点击上传身份证正面', '从相册选择');
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  await page.getByRole('link', { name: '上传失败，点击重试' }).click();
  await expect(page.getByLabel('真实姓名')).toHaveValue('林晓雨');
  await choose('点击上传身份证反面', '从相册选择');
  await expect(page.getByLabel('签发机关')).toHaveValue('贵阳市公安局观山湖分局');
  // Keep the address while the form still shows the photo, because it is needed after the form has
  // closed.
  const card = await page.locator('img[src^="blob:"]').first().getAttribute('src');
  await choose('点击拍摄自拍照', '知道了，去拍摄');
  await page.getByRole('dialog', { name: '裁剪图片' }).getByRole('button', { name: '确定' }).click();
  await page.getByRole('checkbox').click();

  fakeReplies.add({ path: '/user/realname/submit', lost: true, times: 1 });
  await page.getByRole('button', { name: '提交并人脸核验' }).dblclick();
  await expect(page.getByText('您的实名认证已通过', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('身份证：', { exact: false })).toBeVisible();
  // The app must have removed the photos from memory.
  const isPhotoInMemory = () => page.evaluate((address) => fetch(address!).then(Boolean, () => false), card);
  // Fetching a blob address that has been revoked fails, which gives false. Poll, because the
  // removal may come a little after the screen changes.
  await expect.poll(isPhotoInMemory).toBe(false);
  // The set merges identical bodies, so repeating the same request is allowed. Two different
  // submissions would give 2, and no submission at all would give 0.
  expect(new Set(getSubmitRequests().map(({ body }) => JSON.stringify(body))).size).toBe(1);
});

test('closes identity verification without a warning if it was submitted on another phone', async ({
  page,
  sandbox,
}) => {
  await reloadAndOpenScreen(page, 'RealNameAuth');
  await page.getByRole('button', { name: '提交身份证件进行认证' }).click();
  await page.getByLabel('真实姓名').fill('林晓雨');
  // This reply has no limit on its uses, so the status stays pending however often the app asks.
  sandbox.server.fakeReplies.add({
    path: '/user/realname/status',
    body: { success: true, data: { status: 'pending' } },
  });
  await page.getByRole('button', { name: '取消' }).click();
  await expect(page.getByRole('button', { name: '已提交审核' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: '打开', exact: true })).toBeVisible();
});
