/*
 * Tests the settings screen and the pages behind it, from signing out and deleting the account to
 * switches, agreements and the change of referrer. Each test opens the screen as a signed-in user,
 * and many then make the sandbox server refuse, delay or lose an answer. The results are checked
 * in several places: on the page, in the browser's storage and in the server's list of requests.
 * Several tests leave the screen or reload the page as well, to tell a saved value from one that
 * is merely displayed.
 */
import type { Page } from '@playwright/test';

import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import {
  AGREEMENT_ACCEPTED,
  dragSlider,
  expect,
  holdRequests,
  loseNextResponse,
  reloadAndOpenScreen,
  test,
} from './fixtures';

/**
 * Puts the data of a chat session into the storage before the app starts, so that the sign-out
 * test has something to look for afterwards.
 */
const CHAT_SESSION = { '@life:im_uid': 'person-lin', '@life:im_token': 'signature-of-lin' };

test.use({ initialStorage: { ...AGREEMENT_ACCEPTED, ...CHAT_SESSION }, signedInAs: '13800000001' });

/**
 * The heading shows that the screen is open, but not that the settings have loaded. Tests that
 * depend on a value wait for it themselves.
 */
async function openSettings(page: Page) {
  await reloadAndOpenScreen(page, 'Settings');
  await expect(page.getByRole('heading', { name: '设置', exact: true })).toBeVisible();
}

/**
 * Spreading copies the stored entries into a plain object. As one string, it can be searched for a
 * trace in names and values alike.
 */
const getWholeStorage = (page: Page) => page.evaluate(() => JSON.stringify({ ...localStorage }));

test('deletes the user’s data from the browser’s storage when they sign out', async ({ page, sandbox }) => {
  await openSettings(page);
  const token = sandbox.server.requests.find((request) => request.token)!.token!;
  // Proves that the search finds the token while the user is signed in. Otherwise its absence
  // after signing out would mean nothing.
  expect(await getWholeStorage(page)).toContain(token);

  await page.getByRole('button', { name: '退出登录' }).click();
  await page.getByRole('button', { name: '确定退出' }).click();
  await expect(page.getByRole('heading', { name: /登录/ })).toBeVisible();
  // Read the storage only after the sign-in page has appeared, when signing out has finished on
  // the screen.
  const storageAfterwards = await getWholeStorage(page);
  for (const trace of [token, '13800000001', 'person-lin', 'signature-of-lin'])
    expect(storageAfterwards).not.toContain(trace);

  await page.getByRole('button', { name: '返回' }).click();
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('submits the deactivation of an account only once after a double tap', async ({ page, sandbox }) => {
  const { fakeReplies, requests } = sandbox.server;
  const smsCodes = sandbox.server.getState(VerificationCodes);
  // Compares the beginning of the path, so requests to longer paths below it count as well.
  const countRequests = (path: string) => requests.filter((request) => request.path.startsWith(path)).length;
  await openSettings(page);
  await page.getByRole('link', { name: '注销账户' }).click();
  await expect(page.getByText('138****0001')).toBeVisible();

  fakeReplies.add({
    path: '/user/security/send-deactivate-code',
    body: { success: false, message: '发送过于频繁' },
    times: 1,
  });
  await page.getByRole('button', { name: '发送验证码' }).click();
  await dragSlider(page);
  await page.getByRole('alert', { name: '发送失败' }).getByRole('button').click();
  // The first attempt was refused, so the user has to pass the slider a second time before the
  // code is sent.
  await dragSlider(page);
  await expect(page.getByText('验证码已发送至 138****0001，请查收')).toBeVisible();
  // One refused and one successful request make 2. The 0 shows that the app didn't turn to the
  // general SMS address after the refusal.
  expect([countRequests('/user/security/send-deactivate-code'), countRequests('/user/sms/send')]).toEqual([2, 0]);

  // The delay keeps the first submission pending while the second click of the double click
  // arrives. An immediate answer could hide a missing lock.
  fakeReplies.add({ path: '/user/security/submit-deactivation', delayMs: 300 });
  // A code exists only after the successful sending above, so this line can't move up.
  await page.getByPlaceholder('请输入6位验证码').fill(smsCodes.getLastCode('13800000001', 'deactivate')!);
  await page.getByRole('button', { name: '确认注销' }).dblclick();
  await page.getByRole('button', { name: '我知道了' }).click();
  await expect(page.getByRole('heading', { name: /登录/ })).toBeVisible();
  expect(countRequests('/user/security/submit-deactivation')).toBe(1);
  expect(await getWholeStorage(page)).not.toContain('13800000001');
});

test('signs the user out if they close the app before reading that the account will be deleted', async ({
  page,
  sandbox,
}) => {
  await openSettings(page);
  await page.getByRole('link', { name: '注销账户' }).click();
  await page.getByRole('button', { name: '发送验证码' }).click();
  await dragSlider(page);
  const codeField = page.getByPlaceholder('请输入6位验证码');
  await expect(codeField).toBeVisible();
  await codeField.fill(sandbox.server.getState(VerificationCodes).getLastCode('13800000001', 'deactivate')!);
  await page.getByRole('button', { name: '确认注销' }).click();
  await expect(page.getByRole('button', { name: '我知道了' })).toBeVisible();
  // The settings are still there behind the message, so the app has not yet moved to the sign-in
  // page when the reload interrupts it.
  await expect(page.getByText('账户设置')).toBeVisible();

  await page.reload();
  await page.getByRole('tab', { name: '我的' }).click();
  // The reload skips the button that confirms the message. The user must be signed out anyway, so
  // this can't depend on that button alone.
  await expect(page.getByText('未登录')).toBeVisible();
});

test('keeps a switch turned on when the server refuses to turn the setting off', async ({ page, sandbox }) => {
  await openSettings(page);
  const sms = page.getByRole('switch', { name: '短信通知' });
  // Turns the setting on first, since it is off to begin with. The refusal below then concerns
  // turning it off.
  await sms.click();
  await expect(sms).toBeChecked();

  sandbox.server.fakeReplies.add({
    path: '/user/notification',
    body: { success: false, message: '通道维护中' },
    times: 1,
  });
  await sms.click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  // The switch must return to the state the server still holds, not stay where the user's tap put
  // it.
  await expect(sms).toBeChecked();

  // After a reload the app has to ask the server again, which confirms that the setting was really
  // on there.
  await page.reload();
  await page.getByRole('button', { name: '打开' }).click();
  await expect(sms).toBeChecked();
});

test('keeps a setting turned off when the user reopens the settings', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  const refusal = { success: false, message: '未找到记录' };
  // Both replies apply only to GET, so changes still reach the sandbox. They stand for a user
  // without saved settings: one as an error, the other as empty data. The app must show its
  // defaults in both cases.
  fakeReplies.add({ method: 'GET', path: '/user/privacy', body: refusal });
  fakeReplies.add({ method: 'GET', path: '/user/notification', body: { success: true, data: null } });
  await openSettings(page);
  const search = page.getByRole('switch', { name: '允许通过手机号添加好友' });
  const push = page.getByRole('switch', { name: '推送通知' });
  const friends = page.getByRole('button', { name: /^添加好友验证方式/ });
  await expect(friends).toContainText('需要同意');
  await expect(page.getByRole('switch', { name: '短信通知' })).not.toBeChecked();
  for (const each of [search, push]) {
    // Waits for the default before the click. A click on a switch that hasn't loaded yet could
    // turn it the wrong way or have no effect.
    await expect(each).toBeChecked();
    await each.click();
    await expect(each).not.toBeChecked();
  }
  await friends.click();
  await page.getByRole('radio', { name: '拒绝任何添加' }).click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();

  await page.getByRole('button', { name: '返回' }).click();
  await page.getByRole('button', { name: '打开' }).click();
  // The fake replies still report no saved settings, so the values shown here must be the ones the
  // app kept from the user's changes.
  await expect(friends).toContainText('拒绝任何添加');
  for (const each of [search, push]) await expect(each).not.toBeChecked();

  // Another phone may have changed the settings in the meantime, so the app must load them again.
  fakeReplies.clear();
  fakeReplies.add({ method: 'GET', path: '/user/privacy', status: 500 });
  await page.getByRole('button', { name: '返回' }).click();
  // Puts the page's clock a minute ahead, so that the values from before count as old. The retry
  // button then proves that the app asked the server again and met the error.
  await page.clock.setFixedTime(Date.now() + 60_000);
  await page.getByRole('button', { name: '打开' }).click();
  await expect(page.getByRole('button', { name: '重试' })).toBeVisible();
});

test('shows the settings that have loaded when others can’t be loaded', async ({ page, sandbox }) => {
  const { fakeReplies } = sandbox.server;
  fakeReplies.add({ path: '/user/promoter/referrer-rebind/eligibility', status: 500 });
  // The list is empty and the total arrives as text. The button for the records must still work
  // out from '1' that there is something to show.
  fakeReplies.add({
    path: '/user/promoter/referrer-rebind/records',
    body: { success: true, data: { list: [], total: '1' } },
  });
  fakeReplies.add({ path: '/user/privacy/settings', status: 500 });
  await openSettings(page);
  await expect(page.getByRole('button', { name: '查看换绑记录' })).toBeEnabled();
  await expect(page.getByRole('button', { name: /^添加好友验证方式/ })).toContainText('需要同意');
});

test('keeps a list of options open if the user reopens it while their first choice is being saved', async ({
  page,
}) => {
  await openSettings(page);
  const row = page.getByRole('button', { name: /^添加好友验证方式/ });
  await expect(row).toContainText('需要同意');
  // Holds the request that saves the first choice until the test releases it, which leaves time to
  // close and reopen the list.
  const releaseRequest = await holdRequests(page, '**/user/privacy/friend-add-option');
  await row.click();
  await page.getByRole('radio', { name: '不需要' }).click();
  await page.keyboard.press('Escape');
  await row.click();
  // The first choice finishes saving while the list is open for the second time. If that closed
  // the list, the next radio button could not be found.
  releaseRequest();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  await page.getByRole('radio', { name: '拒绝任何添加' }).click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  await expect(row).toContainText('拒绝任何添加');
});

test('shows whether a switch is on in the high-contrast mode', async ({ page }) => {
  // In this mode the browser replaces the page's colours, so a switch that shows its state by
  // colour alone may look the same on and off. Reduced motion helps to keep animations out of the
  // pictures.
  await page.emulateMedia({ forcedColors: 'active', reducedMotion: 'reduce' });
  await openSettings(page);
  const sms = page.getByRole('switch', { name: '短信通知' });
  await expect(sms).not.toBeChecked();
  const off = await sms.screenshot();
  await sms.click();
  await expect(sms).toBeChecked();
  // Wait until the change has been saved. A disabled switch could look different for that reason
  // alone and spoil the comparison.
  await expect(sms).toBeEnabled();
  // Compares the bytes of the two pictures, so any visible difference is enough.
  expect(off.equals(await sms.screenshot())).toBe(false);
});

test('shows the text of the user agreement', async ({ page, sandbox }) => {
  await openSettings(page);
  await page.getByRole('button', { name: /^关于我们/ }).click();
  await page.getByRole('button', { name: '用户协议' }).click();
  await expect(page.getByText('最后更新时间：2026年5月18日')).toBeVisible();
  await expect(page.getByText('七、账号注销')).toBeVisible();

  await page.getByRole('button', { name: '返回' }).last().click();
  // The text is empty although a date is given. The app must then say that there is no content and
  // leave out the date.
  const body = { success: true, data: { title: '隐私政策', content: '', updated_at: '2026-05-18' } };
  sandbox.server.fakeReplies.add({ path: '/help/agreements/privacy_policy', body });
  await page.getByRole('button', { name: '隐私政策' }).click();
  await expect(page.getByText('暂无内容')).toBeVisible();
  await expect(page.getByText(/^最后更新时间/)).toBeHidden();
});

test('changes the user’s referrer only once when the response is lost', async ({ page, sandbox }) => {
  const { requests } = sandbox.server;
  const smsCodes = sandbox.server.getState(VerificationCodes);
  await openSettings(page);
  await page.getByRole('button', { name: '换绑推荐人' }).click();
  await page.getByPlaceholder('请输入新的达人推荐码').fill('TALENT88');

  // The scanner covers the bottom sheet. When the user returns, the sheet must still have its text.
  await page.getByRole('link', { name: '扫一扫识别推荐码' }).click();
  await expect(page.getByText('扫一扫', { exact: true })).toBeVisible();
  await expect(page.getByPlaceholder('请输入新的达人推荐码')).toBeHidden();
  // The app ignores a press where a bottom sheet has just closed, because it may have been meant for the sheet. Try
  // again.
  await expect(async () => {
    // The short timeout inside the block lets a press that was ignored fail quickly, so that the
    // block can run again. The longer default would use up the time for further attempts.
    await page.getByRole('button', { name: '返回' }).last().click();
    await expect(page.getByPlaceholder('请输入新的达人推荐码')).toHaveValue('TALENT88', { timeout: 1000 });
  }).toPass();

  await page.getByRole('button', { name: '发送验证码' }).click();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  // The alert has confirmed the sending, so the sandbox now has a code for this purpose.
  await page.getByPlaceholder('请输入6位验证码').fill(smsCodes.getLastCode('13800000001', 'referrer_rebind')!);
  await loseNextResponse(page, 'POST', '**/referrer-rebind/submit');
  await page.getByRole('button', { name: '提交申请并换绑' }).dblclick();
  await expect(page.getByText('换绑成功')).toBeVisible();
  await page.getByRole('alert', { name: '提示' }).getByRole('button').click();
  // Even an identical repetition would fail here. After losing the response, the app must find out
  // about the success without submitting again.
  expect(requests.filter(({ path }) => path.endsWith('/referrer-rebind/submit'))).toHaveLength(1);

  // The record comes from the server's data and confirms that the change took effect there, not
  // just in the message on the page.
  await page.getByRole('button', { name: '查看换绑记录' }).click();
  await expect(page.getByText('状态：成功')).toBeVisible();
});
