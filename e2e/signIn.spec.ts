/*
 * Tests how users sign in: with an SMS code, a password, WeChat or Apple, and how they replace a
 * forgotten password. It also covers what happens to the open pages when the server ends or renews
 * a session. openLogin brings up the sign-in page by letting one request fail with status 401, and
 * the session tests use the same status in the middle of an action. Codes, users and tokens are
 * read from the state of the sandbox server, while the stored session is read from the page's
 * localStorage. Comparing the two shows who is really signed in.
 */
import type { Page } from '@playwright/test';

import { drawQrCode, encodePng } from '../sandbox/pictures/qrCode';
import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import type { Sandbox } from '../sandbox/startSandbox';
import {
  AGREEMENT_ACCEPTED,
  expect,
  holdRequests,
  loseNextResponse,
  reloadAndOpenScreen,
  signInWithPassword,
  test,
} from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

/**
 * No user has this number when a test starts, so the app treats it as new. The two numbers below
 * belong to existing users, and tests rely on findByPhone finding them.
 */
const NEW_USER_PHONE = '13900000000';
const LIN_PHONE = '13800000001';
const CHEN_PHONE = '13800000002';

/** Opens the app after the server has ended the session, so that the app asks the user to sign in again. */
async function openLogin(page: Page, { server }: Sandbox) {
  // The home page requests the banners when it opens. The reply is used once, so after the sign-in
  // the home page loads normally.
  server.fakeReplies.add({ path: '/api/public/ads/banners', status: 401, times: 1 });
  await page.goto('/');
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
}

/**
 * Grabs the thumb 20 pixels from its left edge and pulls it 320 pixels to the right. The steps
 * create mouse events on the way, not just one jump to the end. The slider disappears when the
 * check is passed, so callers can go on at once.
 */
async function dragSlider(page: Page) {
  const thumb = (await page.getByRole('slider').boundingBox())!;
  const y = thumb.y + thumb.height / 2;
  await page.mouse.move(thumb.x + 20, y);
  await page.mouse.down();
  await page.mouse.move(thumb.x + 340, y, { steps: 4 });
  await page.mouse.up();
  await expect(page.getByRole('slider')).toBeHidden();
}

const expectHome = (page: Page) => expect(page.getByRole('tab', { name: '首页' })).toBeVisible();

/**
 * Matches only the exact text: the message must not name the failed action, because the user is still looking at the
 * button that they have pressed.
 */
const getWrongCodeMessage = (page: Page) => page.getByText('验证码错误或已过期', { exact: true });

/**
 * Returns the token first and the user second, both as stored text, or null where nothing is
 * stored.
 */
const getStoredSession = (page: Page) =>
  page.evaluate(() => [localStorage.getItem('@life:token'), localStorage.getItem('@life:userInfo')]);

/**
 * Compares the whole path, so requests to longer paths with the same beginning don't count.
 */
const getRequests = (sandbox: Sandbox, path: string) =>
  sandbox.server.requests.filter((request) => request.path === path);

test('signs a new user in with an SMS code and an invite code', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  // Phones wrap a number that is copied from the contacts in invisible direction marks.
  await page.getByPlaceholder('请输入手机号').fill('\u202d+86 139-0000-0000\u202c');
  // The invite code is asked for once the app has recognized the number of a new user. Seeing this
  // field proves that the marks, the country code and the hyphens were removed and 13900000000 was
  // left.
  const referral = page.getByPlaceholder('达人推荐码（必填）');
  await expect(referral).toBeVisible();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await dragSlider(page);
  // The countdown starts when the code has been sent. Before that, the server would have no code
  // to read in the next line.
  await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  const code = sandbox.server.getState(VerificationCodes).getLastCode(NEW_USER_PHONE, 'login');
  // Pastes the whole message. It also contains the phone number and a 5 for the minutes, so the
  // app has to pick out the right digits.
  await page.getByPlaceholder('请输入验证码').fill(`【Lumora】${NEW_USER_PHONE} 的验证码 ${code}，5分钟内有效。`);

  const submit = page.getByRole('button', { name: '登录', exact: true });
  // The code is filled in, but the required invite code is still missing.
  await expect(submit).toBeDisabled();
  await referral.fill('NOBODY');
  // An unknown invite code must be refused without using up the SMS code, because the same code
  // has to work in the next attempt.
  await submit.click();
  await expect(page.getByText('达人推荐码不存在')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await referral.fill('');
  await page.getByRole('link', { name: '没有推荐码？使用官方推荐码' }).click();
  // A double click must not use the code twice.
  await submit.dblclick();
  await expectHome(page);
  // Counts the whole test: neither the attempt with the unknown invite code nor the second click
  // may have sent a sign-in request.
  expect(getRequests(sandbox, '/user/sms/login')).toHaveLength(1);
  // This way of signing in stores just the phone number of the user. The comparison is between
  // texts, so the order of fields would matter if more were added.
  expect((await getStoredSession(page))[1]).toBe(JSON.stringify({ phone: NEW_USER_PHONE }));
});

test.describe('on a touch screen', () => {
  test.use({ hasTouch: true, isMobile: true });

  test("doesn't go back a page when the user swipes the slider of the sign-in check", async ({ page, sandbox }) => {
    await openLogin(page, sandbox);
    await page.getByPlaceholder('请输入手机号').fill(LIN_PHONE);
    await page.getByRole('button', { name: '发送验证码' }).click();
    // The swipe starts close to the left edge of the slider and goes to the right, which is also
    // how users swipe to go back a page.
    const { x, y } = (await page.getByRole('slider').boundingBox())!;
    const screen = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
      screen.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', { x: x + 20, y: y + 20 });
    // Sends 17 moves, from 0 to 320 pixels in steps of 20. That is the same distance as in
    // dragSlider, but with a finger.
    for (let way = 0; way <= 320; way += 20) await touch('touchMove', { x: x + 20 + way, y: y + 20 });
    await touch('touchEnd');
    // The countdown belongs to the sign-in page. It shows both that the check was passed and that
    // the page is still open.
    await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  });
});

test('accepts a password that ends with a space', async ({ page, sandbox }) => {
  // If the app removed the space, it would send 'abcde', and the server would reject it as a wrong
  // password.
  sandbox.server.users.findByPhone(LIN_PHONE)!.password = 'abcde ';
  await openLogin(page, sandbox);
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill(LIN_PHONE);
  const password = page.getByPlaceholder('请输入密码');
  await password.fill('wrong!');
  await password.press('Enter');
  await expect(page.getByText('手机号或密码错误')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  // Make the page as small as an open keyboard does.
  await page.setViewportSize({ width: 390, height: 461 });
  await password.fill('abcde ');
  // A ratio of 1 demands that the whole button is in view, not just its upper edge.
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeInViewport({ ratio: 1 });
  await password.press('Enter');
  await expectHome(page);
  // Looks up the stored token on the server, which proves whose session it is and not merely that
  // the home page is open.
  const [token] = await getStoredSession(page);
  expect(sandbox.server.users.findByToken(token!)?.profile.phone).toBe(LIN_PHONE);
});

test('asks a new user for an invite code even if the check for new users failed at first', async ({
  page,
  sandbox,
}) => {
  await openLogin(page, sandbox);
  // With this check failing once, the app doesn't know that the number is new and can't ask for
  // the invite code in advance.
  sandbox.server.fakeReplies.add({ path: '/user/login/check-new-user', status: 500, times: 1 });
  await page.getByPlaceholder('请输入手机号').fill(NEW_USER_PHONE);
  // Creates the code directly on the server, which saves the slider check. This test is about the
  // invite code.
  sandbox.server.getState(VerificationCodes).send(NEW_USER_PHONE, 'login');
  await page
    .getByPlaceholder('请输入验证码')
    .fill(sandbox.server.getState(VerificationCodes).getLastCode(NEW_USER_PHONE, 'login')!);
  // The sign-in itself now reveals that the user is new. The app must then show the invite code
  // field, which is filled in below.
  await page.getByRole('button', { name: '登录', exact: true }).click();
  await expect(page.getByText('新用户需要填写达人推荐码')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await page.getByPlaceholder('达人推荐码（必填）').fill('TALENT88');
  // The invite code is valid this time, so the wrong SMS code is the one thing left to complain
  // about.
  await page.getByPlaceholder('请输入验证码').fill('000000');
  await page.getByPlaceholder('请输入验证码').press('Enter');
  await expect(getWrongCodeMessage(page)).toBeVisible();
});

test.describe('after the server has ended a session', () => {
  test.use({ signedInAs: LIN_PHONE });

  // Opens the settings, lets the server reject a change, and signs in on the page that opens above
  // them. The phone decides the case: the same user as before, or another one. It returns when the
  // password form has disappeared, so callers can check at once which page is left.
  async function signInAgainOverSettings(page: Page, { server }: Sandbox, phone: string) {
    // Gives the user a known password, since the form below needs one.
    server.users.findByPhone(phone)!.password = 'abc123';
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '设置' }).click();
    // Limited to POST, so that the settings still load with GET and only saving the switch meets
    // the ended session.
    server.fakeReplies.add({ method: 'POST', path: '/user/privacy/settings', status: 401, times: 1 });
    // Wait for the switch: until the settings have loaded, the row has only a label, and ignores presses.
    await page.getByRole('switch', { name: '允许通过手机号添加好友' }).click();
    await page.getByRole('link', { name: '使用账号密码登录' }).click();
    await page.getByPlaceholder('请输入手机号').fill(phone);
    const password = page.getByPlaceholder('请输入密码');
    await password.fill('abc123');
    await password.press('Enter');
    await expect(password).toBeHidden();
  }

  test('closes an open password form without keeping the typed password', async ({ page, sandbox }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '设置' }).click();
    await page.getByRole('button', { name: '账户安全' }).click();
    await page.getByRole('button', { name: '修改密码' }).click();
    const typed = page.getByPlaceholder('请再次输入新密码');
    await typed.fill('secret123');

    // The session ends at the moment the new password is sent, so the form is still open and
    // filled in when the sign-in page appears.
    sandbox.server.fakeReplies.add({ path: '/user/password/change', status: 401, times: 1 });
    await page.getByPlaceholder('8-20位，数字与字母组合').fill('secret123');
    await page.getByPlaceholder('请输入验证码').fill('123456');
    await page.getByRole('button', { name: '确认修改' }).click();
    await expect(page.getByRole('link', { name: '使用账号密码登录' })).toBeVisible();
    // A count of 0 means that the field is gone from the document. It would not be enough if the
    // sign-in page merely covered the form, as the typed password would still be in it.
    await expect(typed).toHaveCount(0);
  });

  test('returns the same user to the page that was open', async ({ page, sandbox }) => {
    await signInAgainOverSettings(page, sandbox, LIN_PHONE);
    await expect(page.getByText('账户设置')).toBeVisible();
  });

  test('closes the open pages when another user signs in', async ({ page, sandbox }) => {
    await signInAgainOverSettings(page, sandbox, CHEN_PHONE);
    await expectHome(page);
    // The settings were opened by the previous user, so they must be closed and not just lie below
    // the home page.
    await expect(page.getByText('账户设置')).toHaveCount(0);
  });
});

test.describe('while the server renews the session', () => {
  test.use({ signedInAs: LIN_PHONE });

  const getSignInLink = (page: Page) => page.getByRole('link', { name: '使用账号密码登录' });

  /**
   * Opens a screen while the server renews the session: the old token becomes invalid, but the response with the new
   * one arrives only when the returned function is called.
   */
  async function openDuringRenewal(page: Page, { server }: Sandbox, screen: string): Promise<() => void> {
    const { users, fakeReplies } = server;
    // The executor below runs at once and replaces this function, so the caller gets the one that
    // really releases the response.
    let sendResponse = () => {};
    const after = new Promise<void>((resolve) => (sendResponse = resolve));
    // The new token travels as an extra field in an ordinary reply. Creating it leaves the old
    // token valid: a test has to call revokeToken itself, at the moment when the old one should
    // stop working.
    const renewed = { success: true, data: [], token: users.createToken(users.findByPhone(LIN_PHONE)!) };
    // The home page requests the banners at the start, so this request is already waiting when the
    // screen opens.
    fakeReplies.add({ path: '/api/public/ads/banners', after, body: renewed, times: 1 });
    await reloadAndOpenScreen(page, screen);
    return sendResponse;
  }

  // Reads the stored token, which is still the old one until sendResponse is called. Call this
  // after the screen has loaded, or loading it would already be rejected.
  const revokeToken = async (page: Page, { server }: Sandbox) =>
    server.users.revokeToken((await getStoredSession(page))[0]!);

  const getPhoneSetting = (page: Page) => page.getByRole('switch', { name: '允许通过手机号添加好友' });

  test('changes a setting without asking the user to sign in', async ({ page, sandbox }) => {
    const sendResponse = await openDuringRenewal(page, sandbox, 'Settings');
    const setting = getPhoneSetting(page);
    await expect(setting).toBeChecked();
    await revokeToken(page, sandbox);
    // Listen before the press, since the rejection can come very quickly.
    const rejected = page.waitForResponse((response) => response.status() === 401);
    await setting.click();
    await rejected;
    // The new token arrives after the rejection. The app must then repeat the change with it,
    // because the user presses the switch only once.
    sendResponse();
    await expect(setting).not.toBeChecked();
    await expect(getSignInLink(page)).toHaveCount(0);
  });

  test('keeps an unsaved address when the sign-in page opens and closes by itself', async ({ page, sandbox }) => {
    const sendResponse = await openDuringRenewal(page, sandbox, 'Address');
    await page.getByRole('button', { name: /^编辑/ }).first().click();
    const name = page.getByPlaceholder('请输入收货人姓名');
    await name.fill('林小雨');
    await revokeToken(page, sandbox);
    const save = page.getByRole('button', { name: '保存' });
    await save.click();
    // Here the renewal takes long enough for the sign-in page to open. It must close again by
    // itself when the new token arrives, as the next lines check.
    await expect(getSignInLink(page)).toBeVisible();
    sendResponse();
    await expect(getSignInLink(page)).toHaveCount(0);
    // The address form stayed open below the sign-in page, so the typed name is still there.
    await expect(name).toHaveValue('林小雨');
    // The first attempt to save was rejected, so the user saves again, this time with the new
    // token.
    await save.click();
    await expect(page.getByText('地址修改成功')).toBeVisible();
  });

  test('opens no sign-in page if the session is renewed while that page is still loading', async ({
    page,
    sandbox,
  }) => {
    const sendResponse = await openDuringRenewal(page, sandbox, 'Settings');
    const setting = getPhoneSetting(page);
    await expect(setting).toBeChecked();
    await revokeToken(page, sandbox);
    // The script of the sign-in page is loaded when that page is first needed. Its request shows
    // that the app has decided to open the page.
    const signInRequested = page.waitForRequest(/\/Login-/);
    // Holds back the scripts from now on, so the sign-in page can't appear before the session is
    // renewed. The scripts of the settings have been loaded already.
    const releaseScripts = await holdRequests(page, '**/*.js');
    await setting.click();
    await signInRequested;
    sendResponse();
    // Wait until the new token is stored before the scripts are released. Otherwise the page could
    // open because there is still no valid session.
    await expect.poll(async () => (await getStoredSession(page))[0]).toBeTruthy();
    releaseScripts();
    // The first press has failed. The sign-in page is gone, so the switch can be pressed again.
    await expect(setting).toBeChecked();
    await setting.click();
    await expect(setting).not.toBeChecked();
  });

  test('lets another user sign in although the session of the previous one is renewed', async ({ page, sandbox }) => {
    const sendResponse = await openDuringRenewal(page, sandbox, 'Settings');
    const setting = getPhoneSetting(page);
    await expect(setting).toBeChecked();
    await revokeToken(page, sandbox);
    await setting.click();
    const phone = page.getByPlaceholder('请输入手机号', { exact: true });
    // Typing another number shows that somebody else is about to sign in. The renewal that follows
    // must not close the page under their hands.
    await phone.fill(CHEN_PHONE);
    sendResponse();
    await expect.poll(async () => (await getStoredSession(page))[0]).toBeTruthy();
    await signInWithPassword(page, sandbox, CHEN_PHONE);
    await expect(phone).toBeHidden();
    // The last word belongs to the user who signed in: the stored token must be Chen's and not the
    // renewed one, which was created for Lin.
    expect(sandbox.server.users.findByToken((await getStoredSession(page))[0]!)?.profile.phone).toBe(CHEN_PHONE);
  });
});

test('returns to the same sign-in page after a guest has scanned a code that needs a sign-in', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '未登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill(NEW_USER_PHONE);
  await page.getByRole('link', { name: '扫码推荐码' }).click();
  // The wait for the file dialog must start before the click that opens it.
  const chooser = page.waitForEvent('filechooser');
  await page.getByLabel('相册').click();
  // Draws the code in memory, so the test needs no image file. It leads to a friend, whom a guest
  // can't add, so the app has to ask for a sign-in.
  const buffer = encodePng(drawQrCode('lumora://friend/1'));
  await (await chooser).setFiles({ name: 'code.png', mimeType: 'image/png', buffer });
  await page.getByRole('alert', { name: '添加失败' }).getByRole('button').click();
  // The typed number is still there, so this is the page from before the scan and not a new one.
  await expect(page.getByPlaceholder('请输入手机号')).toHaveValue(NEW_USER_PHONE);
  // Going back once must be enough to reach the tab. A second sign-in page below this one would
  // show up here.
  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('tab', { name: '我的' })).toBeVisible();
});

test('shows why a sign-in with WeChat has failed', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  // A frame locator searches for the frame when it is used, so it can be created before the WeChat
  // window opens and serves both attempts.
  const wechat = page.frameLocator('iframe[title=微信]');
  const byWechat = page.getByRole('button', { name: '微信登录' });

  await byWechat.click();
  await wechat.getByRole('button', { name: '拒绝' }).click();
  // The message must not name the failed action, because the user is still looking at the button that they have
  // pressed.
  await expect(page.getByText('用户拒绝授权', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await byWechat.click();
  // Leaving the WeChat page without an answer counts as canceled, which has its own message,
  // different from a refusal.
  await wechat.getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('微信授权已取消')).toBeVisible();
});

test('fills in the stored invite code when a new user signs in with WeChat', async ({ page, sandbox }) => {
  // Stores the invite code before the app starts, as if the user had opened an invitation earlier.
  await page.addInitScript(() => localStorage.setItem('@life:pending_referral_code', 'TALENT88'));
  await openLogin(page, sandbox);
  await page.getByRole('button', { name: '微信登录' }).click();
  const wechat = page.frameLocator('iframe[title=微信]');
  await wechat.getByText('新朋友').click();
  await wechat.getByRole('button', { name: '允许' }).click();
  const dialog = page.getByLabel('绑定手机号');
  await dialog.getByPlaceholder('手机号').fill(NEW_USER_PHONE);
  // The code is filled in from the storage. The user doesn't type it in this test.
  await expect(dialog.getByPlaceholder('达人推荐码（必填）')).toHaveValue('TALENT88');
  await dialog.getByRole('button', { name: '获取验证码' }).click();
  await dragSlider(page);
  // The slider check must not clear the dialog that it interrupts.
  await expect(dialog.getByPlaceholder('手机号')).toHaveValue(NEW_USER_PHONE);
  const submit = dialog.getByRole('button', { name: '完成绑定并登录' });
  await dialog.getByPlaceholder('短信验证码').fill('000000');
  await submit.click();
  await expect(getWrongCodeMessage(page)).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  // Codes are kept by phone number and purpose, so this one has to be looked up as 'bind_phone'
  // and not as 'login'.
  await dialog
    .getByPlaceholder('短信验证码')
    .fill(sandbox.server.getState(VerificationCodes).getLastCode(NEW_USER_PHONE, 'bind_phone')!);
  await submit.click();
  await expectHome(page);

  const user = sandbox.server.users.findByPhone(NEW_USER_PHONE)!;
  // After WeChat, the stored user also has an ID, unlike after the SMS sign-in. The texts are
  // compared, so uuid has to come first.
  expect((await getStoredSession(page))[1]).toBe(JSON.stringify({ uuid: user.profile.uuid, phone: NEW_USER_PHONE }));
  // The request carries the ID of the person who owns the invite code, not the text TALENT88. The
  // app must therefore have looked the code up before.
  expect(getRequests(sandbox, '/user/wechat/bind-phone')[0]?.body).toMatchObject({ recommender_uuid: 'person-azhe' });
});

test('signs the user in with Apple after they have first refused', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  const apple = page.frameLocator('iframe[title="Apple 登录"]');
  await page.getByRole('button', { name: '苹果登录' }).click();
  await apple.getByRole('button', { name: '拒绝' }).click();
  // The button must work again right after the refusal, without a message that has to be closed
  // first.
  await page.getByRole('button', { name: '苹果登录' }).click();
  await apple.getByRole('button', { name: '允许' }).click();
  await expectHome(page);
  // The app sends both fields even when there is nothing to put in them, as null.
  expect(getRequests(sandbox, '/user/apple/login')[0]?.body).toMatchObject({ email: null, fullName: null });

  // After a reload, the same user must still be signed in, also to the chat.
  await page.reload();
  await page.getByRole('tab', { name: '消息' }).click();
  await expect(page.getByRole('button', { name: /^许佳宁/ })).toBeVisible();
});

test('stays on the user agreement if the user opens it during a slow sign-in with Apple', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  // The delay of 600 milliseconds leaves time to open the agreement before the sign-in is
  // finished.
  sandbox.server.fakeReplies.add({ path: '/user/apple/login', delayMs: 600 });
  await page.getByRole('button', { name: '苹果登录' }).click();
  await page.frameLocator('iframe[title="Apple 登录"]').getByRole('button', { name: '允许' }).click();
  await page.getByRole('link', { name: '《用户协议》' }).click();
  // Wait until the session is stored. Only then could the finished sign-in have moved the user
  // away from the agreement.
  await expect.poll(async () => (await getStoredSession(page))[1]).toContain('person-lin');
  await expect(page.getByText('用户协议').last()).toBeVisible();
  // Going back must lead to the home page, because the sign-in page below the agreement is no
  // longer needed.
  await page.getByRole('button', { name: '返回' }).last().click();
  await expectHome(page);
});

test('replaces a forgotten password after an SMS code', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill(LIN_PHONE);
  // This entry is checked at the end: the sign-in page must not bring it back after the password
  // has been replaced.
  await page.getByPlaceholder('请输入密码').fill('forgotten');
  await page.getByRole('link', { name: '忘记密码？' }).click();
  await expect(page.getByRole('heading', { name: '找回密码' })).toBeVisible();
  await page.getByRole('button', { name: '发送验证码' }).click();
  await dragSlider(page);

  // The phone number was not typed on this page. It was taken over from the sign-in form, and its
  // middle digits are hidden.
  await expect(page.getByText('验证码已发送至 138****0001')).toBeVisible();
  const code = page.getByPlaceholder('请输入验证码').last();
  await code.fill('000000');
  await page.getByRole('button', { name: '下一步' }).click();
  await expect(page.getByText('验证码错误或已过期')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  // The wrong attempt before must not have used up the real code.
  await code.fill(sandbox.server.getState(VerificationCodes).getLastCode(LIN_PHONE, 'reset_password')!);
  await page.getByRole('button', { name: '下一步' }).click();

  // The repeated password defaults to the first one, so a call with one argument fills in both
  // fields alike.
  const choose = async (password: string, again = password) => {
    await page.getByPlaceholder('请输入新密码（至少6位）').fill(password);
    await page.getByPlaceholder('请再次输入新密码').fill(again);
    await page.getByRole('button', { name: '完成' }).click();
  };
  // Five characters, one fewer than the minimum of six.
  await choose('12345');
  await expect(page.getByText('密码长度至少6位')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  // The two differ only in the space at the end. They must count as different, because spaces
  // belong to a password.
  await choose('new pass ', 'new pass');
  await expect(page.getByText('两次输入的密码不一致')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await choose('new pass ');
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
  await expect(page.getByPlaceholder('请输入密码')).toHaveValue('');
  // The server has received the password with its space, exactly as it was typed.
  expect(sandbox.server.users.findByPhone(LIN_PHONE)?.password).toBe('new pass ');
});

test('suggests signing in with the new password if the response to its change is lost', async ({ page, sandbox }) => {
  const press = (name: string) => page.getByRole('button', { name }).click();
  await reloadAndOpenScreen(page, 'ForgotPassword', { phone: LIN_PHONE });
  await press('发送验证码');
  await dragSlider(page);
  const code = page.getByPlaceholder('请输入验证码').last();
  await code.fill(sandbox.server.getState(VerificationCodes).getLastCode(LIN_PHONE, 'reset_password')!);
  await press('下一步');
  const choose = async (password: string) => {
    await page.getByPlaceholder('请输入新密码（至少6位）').fill(password);
    await page.getByPlaceholder('请再次输入新密码').fill(password);
    await press('完成');
  };
  // The server changes the password, but the app doesn't learn about it. It can't say for sure
  // whether the old or the new password is valid.
  await loseNextResponse(page, 'POST', '**/user/password/reset');
  await choose('new pass');
  const message = page.getByText('新密码可能已经生效，请用新密码登录');
  await expect(message).toBeVisible();
  await press('取消');
  // Sends the same password again. The code was used up by the first attempt, so the server
  // rejects it now, but that error alone would mislead the user. The message must keep its hint
  // that the new password may work.
  await press('完成');
  await expect(message).toContainText('验证码错误或已过期');
  await press('取消');
  // Now a different password is rejected. The hint must refer to the one sent before, since 'new
  // pass' may be valid and 'better pass' is not.
  await choose('better pass');
  await expect(page.getByText('上次提交的新密码可能已经生效，请用它登录')).toBeVisible();
  await press('去登录');
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
});
