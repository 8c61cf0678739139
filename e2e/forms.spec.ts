/*
 * Tests that text typed into forms and bottom sheets isn't lost by accident, and is gone once the
 * user chooses to discard it. Each test fills a field, leaves in one or more ways (buttons, keys,
 * browser history, a reload or an ended session) and compares the field after returning. Screens
 * are mostly opened through the fake home icon of `reloadAndOpenScreen`. Its route stays active,
 * so a test can press 打开 again to come back to the same screen.
 */
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, signInWithPassword, test } from './fixtures';

const CONSUMER_PHONE = '13800000001';
test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: CONSUMER_PHONE });

const TEXT = '多次发送广告链接，提醒后仍未停止';

test('asks before it closes a bottom sheet with unsent text', async ({ page, sandbox }) => {
  const reason = page.getByPlaceholder('请简要描述举报原因或补充证据说明');
  // Takes the last match, because pages below the sheet can contain buttons of the same name.
  const press = (name: string) => page.getByRole('button', { name, exact: true }).last().click();
  await reloadAndOpenScreen(page, 'Contacts');
  await page.getByRole('button', { name: /^唐果/ }).first().click();
  await press('聊天详情');
  await press('投诉');
  await reason.fill(TEXT);

  const closeActions = [
    () => page.mouse.click(195, 12),
    () => page.keyboard.press('Escape'),
    () => page.goBack(),
    // Going back a second time must also close only the bottom sheet, and not the page below it.
    () => page.goBack(),
    () => press('关闭'),
    () => press('取消'),
  ];
  // Each attempt must lead to the question, and 继续填写 must bring back the same sheet for the next
  // attempt.
  for (const leave of closeActions) {
    await leave();
    await press('继续填写');
    await expect(reason).toHaveValue(TEXT);
  }

  // The session ends on the server while the sheet is open. Submitting then leads to the sign-in
  // page, and the text must survive that detour.
  sandbox.server.users.revokeAllTokens(sandbox.server.users.findByPhone(CONSUMER_PHONE)!);
  await press('提交举报');
  await signInWithPassword(page, sandbox, CONSUMER_PHONE);
  await expect(reason).toHaveValue(TEXT);

  await press('取消');
  await press('放弃');
  await press('投诉');
  await expect(reason).toHaveValue('');
});

const SHEETS = [
  { screen: 'RealNameAuth', opener: '提交身份证件进行认证', label: '真实姓名', words: '欧阳冬至' },
  { screen: 'AccountSecurity', opener: /^邮箱/, label: '邮箱地址', words: 'dongzhi@example.com' },
];
for (const { screen, opener, label, words } of SHEETS) {
  test(`keeps the text of a closed bottom sheet until the user leaves the page: ${screen}`, async ({
    page,
    sandbox,
  }) => {
    // Changes the profile directly in the sandbox, before the app loads it, so that the user has
    // no email address yet.
    Object.assign(sandbox.server.users.findByPhone(CONSUMER_PHONE)!.profile, { email: '', hasEmail: false });
    const open = page.getByRole('button', { name: opener });
    const field = page.getByLabel(label);
    await reloadAndOpenScreen(page, screen);
    await open.click();
    await field.fill(words);
    // Closing the sheet asks nothing here, because the page below keeps the text.
    for (const close of [() => page.getByRole('button', { name: '取消' }).click(), () => page.goBack()]) {
      await close();
      await expect(field).toHaveCount(0);
      await open.click();
      await expect(field).toHaveValue(words);
    }
    // The first step back closes only the sheet. The second one leaves the page, where the text
    // would be lost, so the app asks.
    await page.goBack();
    await expect(field).toHaveCount(0);

    await page.goBack();
    await page.getByRole('button', { name: '放弃' }).click();
    await page.getByRole('button', { name: '打开', exact: true }).click();
    await open.click();
    await expect(field).toHaveValue('');
  });
}

test('restores a half-filled form after the page is reloaded', async ({ page }) => {
  await reloadAndOpenScreen(page, 'AddAddress');
  const name = page.getByLabel('收货人姓名');
  await name.fill('欧阳冬至');
  await page.getByLabel('详细地址').fill('花果街 36 号 2 栋 1202');
  // The reload ends on the home page, so the form is opened again through the icon.
  await page.reload();
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(name).toHaveValue('欧阳冬至');

  // Discarding must also delete the stored copy, or the next visit would restore it.
  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '放弃' }).click();
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(name).toHaveValue('');
});

test('asks before the user goes back several pages from a half-filled form', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  for (const name of ['设置', '收货地址', '添加新地址']) await page.getByRole('button', { name }).click();
  const name = page.getByLabel('收货人姓名');
  await name.fill('欧阳冬至');
  const address = page.url();
  // Two steps back from the new address lead past the list of addresses to the settings.
  const jump = () => page.evaluate(() => history.go(-2));
  await jump();
  await page.getByRole('button', { name: '继续填写' }).click();
  // The browser has already moved when the app asks, so staying must also restore the address.
  await expect(page).toHaveURL(address);
  await expect(name).toHaveValue('欧阳冬至');

  await jump();
  await page.getByRole('button', { name: '放弃' }).click();
  await expect(page.getByText('账户设置')).toBeVisible();
  // One step back from the settings must reach the account tab. This shows that the two jumps left
  // the history in order.
  await page.goBack();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('restores a half-written question to customer service when the user returns', async ({ page }) => {
  const question = page.getByLabel('输入消息').filter({ visible: true });
  await reloadAndOpenScreen(page, 'Buz', { screen: 'CustomerService' });
  await question.fill(TEXT);
  // Leaving asks nothing here. The text is simply kept for the next visit.
  await page.getByRole('button', { name: '返回' }).click();
  await page.goBack();
  await page.getByRole('button', { name: '打开', exact: true }).click();
  await expect(question).toHaveValue(TEXT);
});
