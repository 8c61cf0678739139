/*
 * Drives the address book in a real browser: adding, editing and deleting an address while
 * responses get lost, a save fails late or a guest still has to sign in. Each fault is set up just
 * before the press that sends the affected request. The tests mostly judge the result by what the
 * page shows; the first one also counts the requests recorded by the sandbox server. A signed-in
 * user is the default here, and the guest group overrides it with an empty signedInAs.
 */
import {
  AGREEMENT_ACCEPTED,
  expect,
  loseNextResponse,
  reloadAndOpenScreen,
  signInWithPassword,
  test,
} from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

test('adds an address pasted from the clipboard only once when the response is lost', async ({
  page,
  context,
  sandbox,
}) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write', 'geolocation']);
  // This is a function because the list of requests grows during the test: the filter has to run
  // again at each check.
  const getSaveRequests = () =>
    sandbox.server.requests.filter(({ method, path }) => method === 'POST' && path === '/user/addresses');
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '收货地址' }).click();
  await page.getByRole('button', { name: '添加新地址' }).click();

  // One line holds region, street, name and phone number. The app has to split it: 李四 goes to the
  // name field, and the detail field gets 世纪大道100号 without the region.
  await page.evaluate(() => navigator.clipboard.writeText('上海市浦东新区世纪大道100号 李四 13912345678'));
  await page.getByRole('button', { name: '粘贴并识别地址' }).click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByLabel('收货人姓名')).toHaveValue('李四');
  await expect(page.getByLabel('详细地址')).toHaveValue('世纪大道100号');

  await loseNextResponse(page, 'POST', '**/user/addresses');
  // Two things could create a duplicate here: the second press of the double click and a repeat
  // after the lost response. Exactly one POST may be recorded in spite of both.
  await page.getByRole('button', { name: '保存' }).dblclick();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByText('上海 上海 浦东新')).toBeVisible();
  expect(getSaveRequests()).toHaveLength(1);
  // Shanghai is a municipality, so province and city have the same name. The latitude has to be
  // null even though the page may read the device's position.
  expect(getSaveRequests()[0]?.body).toMatchObject({ province: '上海', city: '上海', latitude: null });

  await page.getByRole('button', { name: '删除李四的地址' }).click();
  await page.getByRole('button', { name: '取消' }).click();
  await expect(page.getByText('世纪大道100号')).toBeVisible();
  await loseNextResponse(page, 'DELETE', '**/user/addresses/*');
  await page.getByRole('button', { name: '删除李四的地址' }).click();
  await page.getByRole('button', { name: '删除', exact: true }).click();
  await expect(page.getByText('删除成功')).toBeVisible();
  await expect(page.getByText('世纪大道100号')).toHaveCount(0);
});

test('keeps the changes to an address if saving them fails after the user has left the form', async ({
  page,
  sandbox,
}) => {
  // Takes the first visible match, because a click on a locator that matches several buttons
  // fails.
  const press = (name: string | RegExp) => page.getByRole('button', { name }).filter({ visible: true }).first().click();
  const detail = page.getByLabel('详细地址');
  // The delay of 1.5 seconds leaves time to press 返回 before the save has finished. The entry
  // serves a single request, so the second save needs it to be added again.
  const slowSave = { method: 'PUT', path: '/user/addresses/', delayMs: 1500, times: 1 };
  await reloadAndOpenScreen(page, 'Address');
  await press(/^编辑/);
  await detail.fill('云栖路 9 号');
  sandbox.server.fakeReplies.add({ ...slowSave, body: { success: false, message: '地址含有敏感词' } });
  await press('保存');
  await press('返回');
  // The s flag lets the pattern span a line break between the server's message and the app's own
  // words.
  await expect(page.getByText(/敏感词.*已为您保留/s)).toBeVisible();
  await press('好的');

  await press(/^编辑/);
  // The server refused this text, so the form can only have it from what the app kept.
  await expect(detail).toHaveValue('云栖路 9 号');
  sandbox.server.fakeReplies.add(slowSave);
  await press('保存');
  await press('返回');
  await press('确定');
  await expect(page.getByText('云栖路 9 号')).toBeVisible();
});

test.describe('as a guest', () => {
  test.use({ signedInAs: '' });

  test('keeps a typed address when the user signs in to save it', async ({ page, context, sandbox }) => {
    await context.grantPermissions(['clipboard-read', 'clipboard-write', 'geolocation']);
    await reloadAndOpenScreen(page, 'AddAddress');
    await page.evaluate(() => navigator.clipboard.writeText('上海市浦东新区世纪大道100号 李四 13912345678'));
    await page.getByRole('button', { name: '粘贴并识别地址' }).click();
    await page.getByRole('button', { name: '好的' }).click();
    await page.getByRole('button', { name: '保存' }).click();
    await signInWithPassword(page, sandbox, '13800000001');
    // Wait until the sign-in form is gone. The address form behind it must still hold the pasted
    // name, and the user then saves again.
    await expect(page.getByPlaceholder('请输入密码')).toHaveCount(0);
    await expect(page.getByLabel('收货人姓名')).toHaveValue('李四');
    await page.getByRole('button', { name: '保存' }).click();
    await expect(page.getByText('地址添加成功')).toBeVisible();
  });
});
