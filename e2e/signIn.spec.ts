import type { Page } from '@playwright/test';

import { SmsCodes } from '../sandbox/signIn/SmsCodes';
import type { Sandbox } from '../sandbox/startSandbox';
import { AGREED, expect, holdAnswer, loseAnswer, openScreen, signInAgain, test } from './lumora';

test.use({ stored: AGREED });

const NEWCOMER = '13900000000';
const LIN = '13800000001';
const CHEN = '13800000002';

/** The server has ended an earlier session: the app asks to sign in again. */
async function openLogin(page: Page, { platform }: Sandbox) {
  platform.faked.add({ path: '/api/public/ads/banners', status: 401, times: 1 });
  await page.goto('/');
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
}

async function drawSlider(page: Page) {
  const thumb = (await page.getByRole('slider').boundingBox())!;
  const y = thumb.y + thumb.height / 2;
  await page.mouse.move(thumb.x + 20, y);
  await page.mouse.down();
  await page.mouse.move(thumb.x + 340, y, { steps: 4 });
  await page.mouse.up();
  await expect(page.getByRole('slider')).toBeHidden();
}

const signedInBack = (page: Page) => expect(page.getByRole('tab', { name: '首页' })).toBeVisible();

/** Whoever still looks at the press needs no name for what has failed. */
const wrongCode = (page: Page) => page.getByText('验证码错误或已过期', { exact: true });

const session = (page: Page) =>
  page.evaluate(() => [localStorage.getItem('@life:token'), localStorage.getItem('@life:userInfo')]);

const sentTo = (sandbox: Sandbox, path: string) => sandbox.platform.requests.filter((request) => request.path === path);

test('a newcomer signs in with a code from a whole message, and an invite', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  // As a phone's contacts copy it, between marks of direction.
  await page.getByPlaceholder('请输入手机号').fill('\u202d+86 139-0000-0000\u202c');
  const referral = page.getByPlaceholder('达人推荐码（必填）');
  await expect(referral).toBeVisible();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await drawSlider(page);
  await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  const code = sandbox.platform.of(SmsCodes).read(NEWCOMER, 'login');
  await page.getByPlaceholder('请输入验证码').fill(`【Lumora】${NEWCOMER} 的验证码 ${code}，5分钟内有效。`);

  const submit = page.getByRole('button', { name: '登录', exact: true });
  await expect(submit).toBeDisabled();
  await referral.fill('NOBODY');
  await submit.click();
  await expect(page.getByText('达人推荐码不存在')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await referral.fill('');
  await page.getByRole('link', { name: '没有推荐码？使用官方推荐码' }).click();
  // Two presses at once must not spend the code twice.
  await submit.dblclick();
  await signedInBack(page);
  expect(sentTo(sandbox, '/user/sms/login')).toHaveLength(1);
  expect((await session(page))[1]).toBe(JSON.stringify({ phone: NEWCOMER }));
});

test.describe('on a touch screen', () => {
  test.use({ hasTouch: true, isMobile: true });

  test('a finger draws the slider without leaving the page', async ({ page, sandbox }) => {
    await openLogin(page, sandbox);
    await page.getByPlaceholder('请输入手机号').fill(LIN);
    await page.getByRole('button', { name: '发送验证码' }).click();
    const { x, y } = (await page.getByRole('slider').boundingBox())!;
    const screen = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...touchPoints: { x: number; y: number }[]) =>
      screen.send('Input.dispatchTouchEvent', { type, touchPoints });
    await touch('touchStart', { x: x + 20, y: y + 20 });
    for (let way = 0; way <= 320; way += 20) await touch('touchMove', { x: x + 20 + way, y: y + 20 });
    await touch('touchEnd');
    await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  });
});

test('a password that ends in a blank signs in', async ({ page, sandbox }) => {
  sandbox.platform.people.withPhone(LIN)!.password = 'abcde ';
  await openLogin(page, sandbox);
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill(LIN);
  const password = page.getByPlaceholder('请输入密码');
  await password.fill('wrong!');
  await password.press('Enter');
  await expect(page.getByText('手机号或密码错误')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  // What a keyboard leaves of the screen.
  await page.setViewportSize({ width: 390, height: 461 });
  await password.fill('abcde ');
  await expect(page.getByRole('button', { name: '登录', exact: true })).toBeInViewport({ ratio: 1 });
  await password.press('Enter');
  await signedInBack(page);
  const [token] = await session(page);
  expect(sandbox.platform.people.withToken(token!)?.profile.phone).toBe(LIN);
});

test('a newcomer whom nobody knew as one is asked for the invite after all', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  sandbox.platform.faked.add({ path: '/user/login/check-new-user', status: 500, times: 1 });
  await page.getByPlaceholder('请输入手机号').fill(NEWCOMER);
  sandbox.platform.of(SmsCodes).send(NEWCOMER, 'login');
  await page.getByPlaceholder('请输入验证码').fill(sandbox.platform.of(SmsCodes).read(NEWCOMER, 'login')!);
  await page.getByRole('button', { name: '登录', exact: true }).click();
  await expect(page.getByText('新用户需要填写达人推荐码')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await page.getByPlaceholder('达人推荐码（必填）').fill('TALENT88');
  await page.getByPlaceholder('请输入验证码').fill('000000');
  await page.getByPlaceholder('请输入验证码').press('Enter');
  await expect(wrongCode(page)).toBeVisible();
});

test.describe('after the server has ended a session', () => {
  test.use({ signedInAs: LIN });

  async function signInAgainOverSettings(page: Page, { platform }: Sandbox, phone: string) {
    platform.people.withPhone(phone)!.password = 'abc123';
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '设置' }).click();
    platform.faked.add({ method: 'POST', path: '/user/privacy/settings', status: 401, times: 1 });
    await page.getByText('允许通过手机号添加好友').click();
    await page.getByRole('link', { name: '使用账号密码登录' }).click();
    await page.getByPlaceholder('请输入手机号').fill(phone);
    const password = page.getByPlaceholder('请输入密码');
    await password.fill('abc123');
    await password.press('Enter');
    await expect(password).toBeHidden();
  }

  test('an open sheet goes with it, and keeps nothing that was typed', async ({ page, sandbox }) => {
    await page.goto('/');
    await page.getByRole('tab', { name: '我的' }).click();
    await page.getByRole('button', { name: '设置' }).click();
    await page.getByRole('button', { name: '账户安全' }).click();
    await page.getByRole('button', { name: '修改密码' }).click();
    const typed = page.getByPlaceholder('请再次输入新密码');
    await typed.fill('secret123');

    sandbox.platform.faked.add({ path: '/user/password/change', status: 401, times: 1 });
    await page.getByPlaceholder('8-20位，数字与字母组合').fill('secret123');
    await page.getByPlaceholder('请输入验证码').fill('123456');
    await page.getByRole('button', { name: '确认修改' }).click();
    await expect(page.getByRole('link', { name: '使用账号密码登录' })).toBeVisible();
    await expect(typed).toHaveCount(0);
  });

  test('the same user goes on where they were', async ({ page, sandbox }) => {
    await signInAgainOverSettings(page, sandbox, LIN);
    await expect(page.getByText('账户设置')).toBeVisible();
  });

  test('somebody else finds none of the screens that were open', async ({ page, sandbox }) => {
    await signInAgainOverSettings(page, sandbox, CHEN);
    await signedInBack(page);
    await expect(page.getByText('账户设置')).toHaveCount(0);
  });
});

test.describe('signed in', () => {
  test.use({ signedInAs: LIN });

  const signIn = (page: Page) => page.getByRole('link', { name: '使用账号密码登录' });

  /** The platform knows the session by another token, which another window hears only when it is answered. */
  async function renewBeside(page: Page, { platform: { people, faked } }: Sandbox): Promise<() => void> {
    let answer = () => {};
    const after = new Promise<void>((resolve) => (answer = resolve));
    const renewed = { success: true, data: {}, token: people.signIn(people.withPhone(LIN)!) };
    faked.add({ path: '/user/notification/settings', after, body: renewed, times: 1 });
    const beside = await page.context().newPage();
    await openScreen(beside, 'Settings');
    await expect(beside.getByRole('switch', { name: '允许通过手机号添加好友' })).toBeChecked();
    people.endSession((await page.evaluate(() => localStorage.getItem('@life:token')))!);
    return answer;
  }

  test('a session that another window renews slowly ends in neither', async ({ page, sandbox }) => {
    await openScreen(page, 'Settings');
    const setting = page.getByRole('switch', { name: '允许通过手机号添加好友' });
    await expect(setting).toBeChecked();
    const answer = await renewBeside(page, sandbox);
    const refused = page.waitForResponse((response) => response.status() === 401);
    await setting.click();
    await refused;
    // Longer than a window takes to hear of what another one has stored.
    await page.waitForTimeout(2000);
    answer();
    await expect(setting).not.toBeChecked();
    await expect(signIn(page)).toHaveCount(0);
  });

  test('the sign-in goes when the session is renewed after all, and leaves what was begun', async ({
    page,
    sandbox,
  }) => {
    await openScreen(page, 'Address');
    await page.getByRole('button', { name: /^编辑/ }).first().click();
    const name = page.getByPlaceholder('请输入收货人姓名');
    await name.fill('林小雨');
    const answer = await renewBeside(page, sandbox);
    const save = page.getByRole('button', { name: '保存' });
    await save.click();
    await expect(signIn(page)).toBeVisible();
    answer();
    await expect(signIn(page)).toHaveCount(0);
    await expect(name).toHaveValue('林小雨');
    await save.click();
    await expect(page.getByText('地址修改成功')).toBeVisible();
  });

  test('the sign-in does not stay before a session that has come back while its code was on the way', async ({
    page,
    sandbox,
  }) => {
    await openScreen(page, 'Settings');
    const setting = page.getByRole('switch', { name: '允许通过手机号添加好友' });
    await expect(setting).toBeChecked();
    const answer = await renewBeside(page, sandbox);
    const codeAsked = page.waitForRequest(/\.js$/);
    const sendCode = await holdAnswer(page, '**/*.js');
    await setting.click();
    await codeAsked;
    answer();
    await expect.poll(async () => (await session(page))[0]).toBeTruthy();
    sendCode();
    // Nothing lies over it any more.
    await setting.click();
    await expect(setting).not.toBeChecked();
  });

  test('somebody else who signs in meanwhile is not led into the session that comes back', async ({
    page,
    sandbox,
  }) => {
    await openScreen(page, 'Settings');
    const setting = page.getByRole('switch', { name: '允许通过手机号添加好友' });
    await expect(setting).toBeChecked();
    const answer = await renewBeside(page, sandbox);
    await setting.click();
    const phone = page.getByPlaceholder('请输入手机号', { exact: true });
    await phone.fill(CHEN);
    answer();
    await expect.poll(async () => (await session(page))[0]).toBeTruthy();
    await signInAgain(page, sandbox, CHEN);
    await expect(phone).toBeHidden();
    expect(sandbox.platform.people.withToken((await session(page))[0]!)?.profile.phone).toBe(CHEN);
  });
});

test('WeChat may refuse, or never answer', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  const wechat = page.frameLocator('iframe[title=微信]');
  const byWechat = page.getByRole('button', { name: '微信登录' });

  await byWechat.click();
  await wechat.getByRole('button', { name: '拒绝' }).click();
  // They are still at that press, and need no name for it.
  await expect(page.getByText('用户拒绝授权', { exact: true })).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();

  await byWechat.click();
  await wechat.getByRole('button', { name: '返回 Lumora' }).click();
  await expect(page.getByText('微信授权已取消')).toBeVisible();
});

test('a newcomer from WeChat binds a phone, and the inviter is not forgotten', async ({ page, sandbox }) => {
  await page.addInitScript(() => localStorage.setItem('@life:pending_referral_code', 'TALENT88'));
  await openLogin(page, sandbox);
  await page.getByRole('button', { name: '微信登录' }).click();
  const wechat = page.frameLocator('iframe[title=微信]');
  await wechat.getByText('新朋友').click();
  await wechat.getByRole('button', { name: '允许' }).click();
  const dialog = page.getByLabel('绑定手机号');
  await dialog.getByPlaceholder('手机号').fill(NEWCOMER);
  await expect(dialog.getByPlaceholder('达人推荐码（必填）')).toHaveValue('TALENT88');
  await dialog.getByRole('button', { name: '获取验证码' }).click();
  await drawSlider(page);
  await expect(dialog.getByPlaceholder('手机号')).toHaveValue(NEWCOMER);
  const submit = dialog.getByRole('button', { name: '完成绑定并登录' });
  await dialog.getByPlaceholder('短信验证码').fill('000000');
  await submit.click();
  await expect(wrongCode(page)).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await dialog.getByPlaceholder('短信验证码').fill(sandbox.platform.of(SmsCodes).read(NEWCOMER, 'bind_phone')!);
  await submit.click();
  await signedInBack(page);

  const person = sandbox.platform.people.withPhone(NEWCOMER)!;
  expect((await session(page))[1]).toBe(JSON.stringify({ uuid: person.profile.uuid, phone: NEWCOMER }));
  expect(sentTo(sandbox, '/user/wechat/bind-phone')[0]?.body).toMatchObject({ recommender_uuid: 'person-azhe' });
});

test('Apple signs in; changing one’s mind there says nothing', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  const apple = page.frameLocator('iframe[title="Apple 登录"]');
  await page.getByRole('button', { name: '苹果登录' }).click();
  await apple.getByRole('button', { name: '拒绝' }).click();
  await page.getByRole('button', { name: '苹果登录' }).click();
  await apple.getByRole('button', { name: '允许' }).click();
  await signedInBack(page);
  expect(sentTo(sandbox, '/user/apple/login')[0]?.body).toMatchObject({ email: null, fullName: null });

  // They stay the same person, also in chat, when the app is opened again.
  await page.reload();
  await page.getByRole('tab', { name: '消息' }).click();
  await expect(page.getByRole('button', { name: /^许佳宁/ })).toBeVisible();
});

test('a sign-in that ends after the user has gone on leaves the other screen alone', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  sandbox.platform.faked.add({ path: '/user/apple/login', delayMs: 600 });
  await page.getByRole('button', { name: '苹果登录' }).click();
  await page.frameLocator('iframe[title="Apple 登录"]').getByRole('button', { name: '允许' }).click();
  await page.getByRole('link', { name: '《用户协议》' }).click();
  await expect.poll(async () => (await session(page))[1]).toContain('person-lin');
  await expect(page.getByText('用户协议').last()).toBeVisible();
  await page.getByRole('button', { name: '返回' }).last().click();
  await signedInBack(page);
});

test('a forgotten password is replaced by whoever holds the phone', async ({ page, sandbox }) => {
  await openLogin(page, sandbox);
  await page.getByRole('link', { name: '使用账号密码登录' }).click();
  await page.getByPlaceholder('请输入手机号').fill(LIN);
  await page.getByPlaceholder('请输入密码').fill('forgotten');
  await page.getByRole('link', { name: '忘记密码？' }).click();
  await expect(page.getByRole('heading', { name: '找回密码' })).toBeVisible();
  await page.getByRole('button', { name: '发送验证码' }).click();
  await drawSlider(page);

  await expect(page.getByText('验证码已发送至 138****0001')).toBeVisible();
  const code = page.getByPlaceholder('请输入验证码').last();
  await code.fill('000000');
  await page.getByRole('button', { name: '下一步' }).click();
  await expect(page.getByText('验证码错误或已过期')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await code.fill(sandbox.platform.of(SmsCodes).read(LIN, 'reset_password')!);
  await page.getByRole('button', { name: '下一步' }).click();

  const choose = async (password: string, again = password) => {
    await page.getByPlaceholder('请输入新密码（至少6位）').fill(password);
    await page.getByPlaceholder('请再次输入新密码').fill(again);
    await page.getByRole('button', { name: '完成' }).click();
  };
  await choose('12345');
  await expect(page.getByText('密码长度至少6位')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await choose('new pass ', 'new pass');
  await expect(page.getByText('两次输入的密码不一致')).toBeVisible();
  await page.getByRole('button', { name: '好的' }).click();
  await choose('new pass ');
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
  await expect(page.getByPlaceholder('请输入密码')).toHaveValue('');
  expect(sandbox.platform.people.withPhone(LIN)?.password).toBe('new pass ');
});

test('a new password whose answer got lost leads to the sign-in, also once its code is spent', async ({
  page,
  sandbox,
}) => {
  const press = (name: string) => page.getByRole('button', { name }).click();
  await openScreen(page, 'ForgotPassword', { phone: LIN });
  await press('发送验证码');
  await drawSlider(page);
  const code = page.getByPlaceholder('请输入验证码').last();
  await code.fill(sandbox.platform.of(SmsCodes).read(LIN, 'reset_password')!);
  await press('下一步');
  const choose = async (password: string) => {
    await page.getByPlaceholder('请输入新密码（至少6位）').fill(password);
    await page.getByPlaceholder('请再次输入新密码').fill(password);
    await press('完成');
  };
  await loseAnswer(page, 'POST', '**/user/password/reset');
  await choose('new pass');
  const told = page.getByText('新密码可能已经生效，请用新密码登录');
  await expect(told).toBeVisible();
  await press('取消');
  await press('完成');
  await expect(told).toContainText('验证码错误或已过期');
  await press('取消');
  await choose('better pass');
  await expect(page.getByText('上次提交的新密码可能已经生效，请用它登录')).toBeVisible();
  await press('去登录');
  await expect(page.getByRole('heading', { name: '欢迎登录' })).toBeVisible();
});
