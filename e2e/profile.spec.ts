/*
 * Checks the profile tab and the account pages behind it: as a guest, as a signed-in user, and
 * when another user takes over. The tests act through the page and compare the result with the
 * users, requests and SMS codes in the sandbox server. Many of them disturb one moment on purpose,
 * with a response that is lost, late or an error, and then check that the page shows the right
 * state and that nothing was sent twice. SMS codes are read from the server, which has one only
 * after the page has asked for it.
 */
import type { Page } from '@playwright/test';

import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import {
  AGREEMENT_ACCEPTED,
  dragSlider,
  expect,
  loseNextResponse,
  reloadAndOpenScreen,
  signInAsOtherUser,
  test,
} from './fixtures';

// Turn animations off: a bottom sheet that slides in would move its buttons away from the mouse pointer.
test.use({ initialStorage: AGREEMENT_ACCEPTED, contextOptions: { reducedMotion: 'reduce' } });

/**
 * Stops once the photo is selected and leaves the crop dialog to `changeAvatar`, because one test
 * makes that dialog fail to load.
 */
async function chooseAvatar(page: Page): Promise<void> {
  // The listener must exist before the taps that open the file chooser, or the event could be
  // missed.
  const choosing = page.waitForEvent('filechooser');
  await page.getByRole('button', { name: '更换头像' }).click();
  await page.getByRole('button', { name: '从相册选择' }).click();
  await (await choosing).setFiles('public/120.png');
}

async function changeAvatar(page: Page): Promise<void> {
  await chooseAvatar(page);
  await page.getByRole('dialog', { name: '裁剪头像' }).getByRole('button', { name: '确定' }).click();
}

test('asks guests to sign in before it opens account pages', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await expect(page.getByText('登录后查看会员信息、积分等')).toBeVisible();

  // Each round ends by going back, so the next one also proves that leaving the sign-in page leads
  // to the profile tab again.
  for (const way of ['未登录', '设置', '商家入口', '钱包', '待收货', '我的购物分红池', '联系客服']) {
    await page.getByRole('button', { name: way, exact: true }).click();
    await expect(page.getByText('欢迎登录')).toBeVisible();
    await page.getByRole('button', { name: '返回' }).click();
  }
  await page.getByRole('button', { name: '帮助中心' }).click();
  await expect(page.getByRole('heading', { name: '帮助中心' })).toBeVisible();
});

test.describe('signed in', () => {
  test.use({ signedInAs: '13800000002' });

  test('after a restart, hides the security warning that the user has turned off', async ({ page }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await expect(page.getByText('还需成长值 1000 升级至 黄金会员')).toBeVisible();
    await expect(page.getByRole('button', { name: '我的店铺商品分红' })).toBeVisible();

    const warning = page.getByText('账户安全等级中等');
    await page.getByRole('link', { name: '不再提示' }).click();
    await expect(warning).toBeHidden();
    await page.reload();
    await page.getByRole('tab', { name: '我的' }).click();
    // Wait for content of the loaded page first. Right after the reload, the warning would be
    // hidden simply because nothing is there yet.
    await expect(page.getByRole('button', { name: '我的店铺商品分红' })).toBeVisible();
    await expect(warning).toBeHidden();
  });

  test('updates the diamond balance each time the user opens the profile tab', async ({ page, sandbox }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    const warning = page.getByText('账户安全等级中等');
    await expect(warning).toBeVisible();
    // Unlike the link in the test above, this button only closes the warning. It must still stay
    // closed when the user comes back to the tab.
    await page.getByRole('button', { name: '关闭' }).click();
    await page.getByRole('tab', { name: '首页' }).click();
    // The balance changes on the server while the user is on the Home tab, so the page can show
    // 4,321 only if it asks again.
    sandbox.server.users.findByPhone('13800000002')!.account.diamond_balance = 4321;
    await page.getByRole('tab', { name: '我的' }).click();
    await expect(page.getByText('4,321')).toBeVisible();
    await expect(warning).toBeHidden();
  });
});

test.describe('the user’s account', () => {
  test.use({ signedInAs: '13800000001' });

  // Loads the app anew, then taps the named buttons one after another: '设置', '账户安全' opens the
  // settings and from there the security page. Without names it stays on the profile tab.
  const openFromProfile = async (page: Page, ...ways: string[]) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    for (const way of ways) await page.getByRole('button', { name: way, exact: true }).click();
  };

  // `read` is a function because the code doesn't exist until the slider has been solved and the
  // server has sent it. The countdown on the button shows that this has happened; reading earlier
  // could give `undefined` or an older code.
  const requestAndEnterSmsCode = async (page: Page, placeholder: string, read: () => string | undefined) => {
    // The second tap of the double click must not get in the way of the slider.
    await page.getByRole('button', { name: '发送验证码' }).dblclick();
    await dragSlider(page);
    await expect(page.getByText(/秒后重发/)).toBeVisible();
    await page.getByPlaceholder(placeholder).fill(read()!);
  };

  test('changes nothing in the DOM while the profile page is idle', async ({ page }) => {
    // The options at the top turn animations off, which would also hide the DOM changes that they
    // cause, so allow them here.
    await page.emulateMedia({ reducedMotion: 'no-preference' });
    await openFromProfile(page);
    await expect(page.getByText('我的购物分红池')).toBeVisible();
    // Counts the changes during half a second. The poll repeats this until one such period is
    // quiet, so late loading is tolerated, but a page that keeps changing never gets to 0.
    const countDomChanges = () =>
      page.evaluate(
        () =>
          new Promise((resolve) => {
            let count = 0;
            const observer = new MutationObserver((changes) => (count += changes.length));
            observer.observe(document.body, { subtree: true, childList: true, attributes: true });
            setTimeout(() => resolve(count), 500);
          }),
      );
    await expect.poll(countDomChanges).toBe(0);
  });

  test('disables saving a profile that couldn’t be loaded', async ({ page, sandbox }) => {
    await openFromProfile(page);
    await expect(page.getByText('林晓雨')).toBeVisible();
    // Add the error only after the tab shows the name, so that an earlier request can't use it up.
    // It applies once, which lets the retry succeed.
    sandbox.server.fakeReplies.add({ path: '/user/profile', status: 500, times: 1 });
    await page.getByRole('button', { name: '林晓雨' }).click();
    const retry = page.getByRole('button', { name: '重试' });
    await expect(retry).toBeVisible();
    await expect(page.getByRole('button', { name: '保存' })).toBeDisabled();
    await retry.click();
    await expect(page.getByLabel('昵称')).toHaveValue('林晓雨');
  });

  test('saves a changed profile only once when the response is lost', async ({ page, sandbox }) => {
    await openFromProfile(page, '林晓雨');
    await page.getByLabel('昵称').fill('晓雨在贵阳');
    await page.getByRole('radio', { name: '男' }).click();
    // The app gets no response, but finds the change when it reloads the profile.
    await loseNextResponse(page, 'PUT', '**/user/profile');
    // A double click and a lost response are two ways to send the same change twice. The request
    // log below must still hold a single `PUT`.
    await page.getByRole('button', { name: '保存' }).dblclick();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(page.getByText('当前昵称：林晓雨')).toBeVisible();
    await expect(page.getByLabel('昵称')).toHaveValue('晓雨在贵阳');
    // The path alone isn't enough, because loading the profile uses the same one. The body also
    // has the birthday, which this test never touched, so saving must keep fields that the user
    // left alone.
    const sent = sandbox.server.requests.filter(({ method, path }) => method === 'PUT' && path === '/user/profile');
    expect(sent.map(({ body }) => body)).toEqual([
      expect.objectContaining({ nickname: '晓雨在贵阳', gender: 'male', birthday: '1996-04-18' }),
    ]);
  });

  test('shows the current nickname while the new one is under review', async ({ page }) => {
    await openFromProfile(page, '林晓雨');
    await page.getByLabel('昵称').fill('晓雨在贵阳');
    await page.getByRole('button', { name: '保存' }).click();
    await expect(page.getByRole('alert', { name: '提示' })).toBeVisible();
    // This loads the app again, so the note about the current nickname can't come from the form
    // that has just been saved.
    await openFromProfile(page, '林晓雨');
    await expect(page.getByText('当前昵称：林晓雨')).toBeVisible();
  });

  test('shows that a new profile picture is under review', async ({ page, sandbox }) => {
    await openFromProfile(page, '林晓雨');
    await changeAvatar(page);
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(page.getByText('头像待审核')).toBeVisible();
    // Look at the server too, since the page could show its label without the picture having been
    // saved.
    expect(sandbox.server.users.findByPhone('13800000001')?.profile.pendingAudit?.avatar).toMatch(/\/avatar\//);
  });

  test('shows an error when a new profile picture can’t be cropped', async ({ page }) => {
    // Set this up before the page opens, in case the script is fetched early. It fails once, so
    // the second attempt further down, without a reload, must be able to load it.
    await page.route(/CropPage/, (route) => route.abort(), { times: 1 });
    await openFromProfile(page, '林晓雨');
    await chooseAvatar(page);
    const resultAlert = page.getByRole('alert', { name: '错误' });
    await expect(resultAlert).toContainText('更换头像失败，请稍后重试');
    await resultAlert.getByRole('button').click();
    await changeAvatar(page);
    await expect(page.getByRole('alert', { name: '提示' })).toContainText('修改已提交');
  });

  test('sends SMS codes to the new phone number after the user has changed it', async ({ page, sandbox }) => {
    const { requests } = sandbox.server;
    const smsCodes = sandbox.server.getState(VerificationCodes);
    const NEW_PHONE = '13911112222';
    // Store what the app knows after a sign-in by SMS code or password: only the user's phone number.
    await page.addInitScript(() => {
      // This script runs again at each page load. The mark in `sessionStorage` survives a reload
      // and keeps the old number from being written back, which would spoil the last check of this
      // test.
      if (!sessionStorage.getItem('plain')) localStorage.setItem('@life:userInfo', '{"phone":"13800000001"}');
      sessionStorage.setItem('plain', 'yes');
    });
    await openFromProfile(page, '设置', '账户安全');
    await page.getByRole('button', { name: /^手机号/ }).click();
    await requestAndEnterSmsCode(page, '请输入旧手机号验证码', () =>
      smsCodes.getLastCode('13800000001', 'reset_password'),
    );
    await page.getByRole('button', { name: '验证旧手机号' }).click();
    await expect(page.getByRole('heading', { name: '更新手机号' })).toBeFocused();
    await page.getByPlaceholder('请输入新手机号', { exact: true }).fill(NEW_PHONE);
    await requestAndEnterSmsCode(page, '请输入新手机号收到的验证码', () =>
      smsCodes.getLastCode(NEW_PHONE, 'bind_phone'),
    );
    // The double click must lead to one request only, which the count near the end verifies.
    await page.getByRole('button', { name: '确认更新' }).dblclick();
    await expect(page.getByRole('alert', { name: '提示' })).toContainText('手机号更新成功');
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(page.getByRole('button', { name: /^手机号/ })).toContainText('139****2222');

    await page.getByRole('button', { name: '修改密码' }).click();
    // Until now the new number has received only a `bind_phone` code. A `reset_password` code
    // exists for it only if the app has stopped using the old number.
    await requestAndEnterSmsCode(page, '请输入验证码', () => smsCodes.getLastCode(NEW_PHONE, 'reset_password'));
    await page.getByPlaceholder('8-20位，数字与字母组合').fill('lantern2026');
    await page.getByPlaceholder('请再次输入新密码').fill('lantern2026');
    // A tap outside closes the bottom sheet, but its text must still be there when it opens again.
    await page.mouse.click(195, 20);
    await expect(page.getByPlaceholder('请再次输入新密码')).toBeHidden();
    await page.getByRole('button', { name: '修改密码' }).click();
    await page.getByRole('button', { name: '确认修改' }).click();
    await expect(page.getByText('密码修改成功')).toBeVisible();
    expect(requests.filter(({ path }) => path === '/user/security/update-phone')).toHaveLength(1);
    await page.reload();
    expect(await page.evaluate(() => localStorage.getItem('@life:userInfo'))).toContain(NEW_PHONE);
  });

  test('lets the user type the new payment password again after a typing mistake', async ({ page }) => {
    await reloadAndOpenScreen(page, 'AccountSecurity');
    await page.getByRole('button', { name: /^支付密码/ }).click();
    // The test never gets past the two passwords that differ, so this needn't be a code that was
    // really sent.
    await page.getByPlaceholder('请输入验证码').fill('123456');
    await page.getByPlaceholder('请输入6位数字支付密码').fill('246810');
    const repeated = page.getByPlaceholder('请再次输入支付密码');
    await repeated.fill('246811');
    await page.getByRole('button', { name: '确认修改' }).click();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(repeated).toBeFocused();
    // Types without clearing the field first. The value can be exactly 246810 only if the app has
    // removed or selected the wrong 246811.
    await page.keyboard.type('246810');
    await expect(repeated).toHaveValue('246810');
  });

  test('if the user opens the payment password form while the login password is saved, keeps it open', async ({
    page,
    sandbox,
  }) => {
    const readCode = () => sandbox.server.getState(VerificationCodes).getLastCode('13800000001', 'reset_password');
    await reloadAndOpenScreen(page, 'AccountSecurity');
    let sendResponse = () => {};
    const isSent = new Promise<void>((resolve) => (sendResponse = resolve));
    await page.route('**/user/password/change', async (route) => {
      // The server changes the password right away, and only its response is held back. The user
      // can thus move on to another form while the app still waits.
      const response = await route.fetch();
      await isSent;
      await route.fulfill({ response });
    });
    await page.getByRole('button', { name: '修改密码' }).click();
    await requestAndEnterSmsCode(page, '请输入验证码', readCode);
    await page.getByPlaceholder('8-20位，数字与字母组合').fill('lantern2026');
    await page.getByPlaceholder('请再次输入新密码').fill('lantern2026');
    await page.getByRole('button', { name: '确认修改' }).click();
    // This tap lands outside the bottom sheet and closes it while the request is still under way.
    await page.mouse.click(195, 20);
    await page.getByRole('button', { name: /^支付密码/ }).click();
    await requestAndEnterSmsCode(page, '请输入验证码', readCode);
    sendResponse();
    const resultAlert = page.getByRole('alert', { name: '提示' });
    // The alert must name the login password, because by now a different form is open and the
    // message alone would seem to belong to that.
    await expect(resultAlert).toContainText(/登录密码\s*密码修改成功/);
    await resultAlert.getByRole('button').click();
    await expect(page.getByPlaceholder('请输入6位数字支付密码')).toBeVisible();
    // With a field of the type `password`, browsers would offer to save the payment password.
    await expect(page.locator('[type=password]')).toHaveCount(0);
    // The countdown belongs to the second form. If the late response had reset that form, the
    // countdown would be gone.
    await expect(page.getByText(/秒后重发/)).toBeVisible();
  });

  test('asks for an SMS code again when the user reopens the form for changing the phone number', async ({
    page,
    sandbox: { server },
  }) => {
    const smsCodes = server.getState(VerificationCodes);
    const NEW_PHONE = '13911112222';
    await reloadAndOpenScreen(page, 'AccountSecurity');
    const row = page.getByRole('button', { name: /^手机号/ });
    await row.click();
    await requestAndEnterSmsCode(page, '请输入旧手机号验证码', () =>
      smsCodes.getLastCode('13800000001', 'reset_password'),
    );
    await page.getByRole('button', { name: '验证旧手机号' }).click();
    await page.getByPlaceholder('请输入新手机号', { exact: true }).fill(NEW_PHONE);
    await requestAndEnterSmsCode(page, '请输入新手机号收到的验证码', () =>
      smsCodes.getLastCode(NEW_PHONE, 'bind_phone'),
    );
    let sendResponse = () => {};
    const after = new Promise<void>((resolve) => (sendResponse = resolve));
    // Holds the reply until `sendResponse` is called, so that the user can close and reopen the
    // form in the meantime.
    server.fakeReplies.add({ path: '/user/security/update-phone', after, times: 1 });
    await page.getByRole('button', { name: '确认更新' }).click();
    await page.getByRole('button', { name: '关闭' }).last().click();
    await row.click();
    await expect(page.getByRole('heading', { name: '验证旧手机号' })).toBeVisible();
    sendResponse();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    // The late success must not move the reopened form on to another step. Only the number that it
    // shows changes, from the old one to 139****2222.
    await expect(page.getByRole('heading', { name: '验证旧手机号' })).toBeVisible();
    await expect(page.getByLabel('当前手机号')).toHaveValue('139****2222');
  });

  test('shows the new e-mail address although the response to the change was lost', async ({ page, sandbox }) => {
    const { fakeReplies, users } = sandbox.server;
    // Remove the address before the app loads the profile, so that the row starts out as not
    // linked.
    Object.assign(users.findByPhone('13800000001')!.profile, { email: '', hasEmail: false });
    const EMAIL = 'xiaoyu@example.com';
    await reloadAndOpenScreen(page, 'AccountSecurity');
    const row = page.getByRole('button', { name: /^邮箱/ });
    await row.click();
    await page.getByLabel('邮箱地址').fill(EMAIL);
    await requestAndEnterSmsCode(page, '请输入邮箱验证码', () =>
      sandbox.server.getState(VerificationCodes).getLastCode(EMAIL, 'bind_email'),
    );
    await loseNextResponse(page, 'POST', '**/bind.email');
    // The app loads the profile before the change. After it, the profile can't be loaded, so the app can't find out
    // whether the address was set.
    fakeReplies.add({ path: '/user/profile', times: 1 });
    // The replies are used in order: the one above lets a single request through, and this one
    // answers the later ones with 503 until `clear()`.
    fakeReplies.add({ path: '/user/profile', status: 503 });
    await page.getByRole('button', { name: '确认绑定' }).click();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    fakeReplies.clear();
    await expect(row).toContainText('未绑定');
    // The profile can be loaded again by now, and closing the form must be enough to bring the row
    // up to date.
    await page.getByRole('button', { name: '关闭' }).last().click();
    await expect(row).toContainText('@example.com');
  });

  test('lets the user unlink WeChat and link it again', async ({ page, sandbox }) => {
    // Open this screen right after Home. It shares code with the business side, which nothing has loaded yet.
    await reloadAndOpenScreen(page, 'AccountSecurity');
    const row = page.getByRole('button', { name: /^微信/ });
    await row.click();
    await requestAndEnterSmsCode(page, '请输入短信验证码', () =>
      sandbox.server.getState(VerificationCodes).getLastCode('13800000001', 'unlink_social'),
    );
    await page.getByRole('button', { name: '确认解绑' }).click();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(row).toContainText('未绑定');

    // The same row now leads to linking instead of unlinking, so it must follow the new state
    // without a reload.
    await row.click();
    await page.getByRole('button', { name: '去绑定' }).click();
    const wechat = page.frameLocator('iframe[title=微信]');
    await wechat.getByRole('button', { name: '允许' }).click();
    await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
    await expect(row).toContainText('已绑定');
  });
});

test.describe('when another user signs in', () => {
  test.use({ signedInAs: '13800000001' });
  // After a change of user, the screen isn't open any more. This button leads back to it.
  const openAgain = (page: Page) => page.getByRole('button', { name: '打开', exact: true }).click();

  test('discards an unsaved nickname of the previous user', async ({ page, sandbox }) => {
    const { users } = sandbox.server;
    const other = users.findByPhone('13800000002')!;
    const { nickname } = other.profile;
    await reloadAndOpenScreen(page, 'EditProfile');
    await page.getByLabel('昵称').fill('小雨点');
    await signInAsOtherUser(page, sandbox, '13800000002');
    await openAgain(page);
    await expect(page.getByLabel('昵称')).toHaveValue(nickname!);
    // Neither user may have the nickname on the server: the second must not inherit it, and the
    // first never saved it.
    expect([other.profile.nickname, users.findByPhone('13800000001')!.profile.nickname]).not.toContain('小雨点');
  });

  test('discards the profile picture that the previous user was uploading', async ({ page, sandbox }) => {
    const { server } = sandbox;
    let finishUpload = () => {};
    const after = new Promise<void>((resolve) => (finishUpload = resolve));
    // Keeps the upload unfinished until `finishUpload` is called, so that the change of user falls
    // in the middle of it.
    server.fakeReplies.add({ method: 'PUT', path: '/object-storage', after, times: 1 });
    await reloadAndOpenScreen(page, 'EditProfile');
    await changeAvatar(page);
    // Without this wait, the other user could sign in before the upload has begun, and there would
    // be nothing to discard.
    await server.waitForRequest('/object-storage');
    await signInAsOtherUser(page, sandbox, '13800000002');
    await expect(page.getByRole('button', { name: '打开', exact: true })).toBeVisible();
    // Start listening before the upload is released, or its response could slip by unnoticed.
    const stored = page.waitForResponse((response) => response.request().method() === 'PUT');
    finishUpload();
    await stored;

    // Only the photo that the second user selects may become their avatar.
    await openAgain(page);
    await changeAvatar(page);
    await expect(page.getByText('头像待审核')).toBeVisible();
    // If the first user's upload had gone on to save a profile after the change of user, there
    // would be two of these requests.
    const saved = server.requests.filter(({ method, path }) => method === 'PUT' && path === '/user/profile');
    expect(saved).toHaveLength(1);
  });
});
