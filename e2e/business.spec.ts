/*
 * Tests how users enter and leave the business pages: choosing a role, switching back to the
 * personal account, going back in the browser, and signing in again or as someone else. Most tests
 * begin with openEntrance, which stops at the choice of roles, and then press one of them through
 * entrance. What matters is which page appears after each step back, so the number and order of
 * the goBack calls is part of what is tested. Faults are added only after the entrance has opened,
 * so that they hit the request that follows.
 */
import type { Page } from '@playwright/test';

import {
  AGREEMENT_ACCEPTED,
  expect,
  reloadAndOpenScreen,
  signInAsOtherUser,
  signInWithPassword,
  test,
} from './fixtures';

const LIN_PHONE = '13800000001';
const CHEN_PHONE = '13800000002';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: CHEN_PHONE });

async function openEntrance(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '商家入口' }).click();
  await expect(page.getByText('请选择入口')).toBeVisible();
}

/**
 * The comma ends the role's name within the label. Without it, 商家 would also match the button
 * 商家入口, because Playwright looks for the text anywhere in the name.
 */
const entrance = (page: Page, name: string) => page.getByRole('button', { name: `${name}，` });

test('closes all merchant pages when a merchant switches to their personal account', async ({ page }) => {
  await openEntrance(page);
  await entrance(page, '商家').click();
  await page.getByRole('tab', { name: '我的' }).last().click();
  await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();

  // Open a deeper page and leave it again, so that the browser's history already holds more than
  // the plain way in when the account is switched.
  await page.getByRole('button', { name: '线下订单' }).click();
  await expect(page.getByRole('heading', { name: '线下订单' })).toBeVisible();
  await page.goBack();
  await expect(page.getByText('商家账户')).toBeVisible();

  await page.getByRole('button', { name: '切换个人账户' }).click();
  await page.getByRole('button', { name: '确定' }).click();
  await expect(page.getByRole('button', { name: '商家入口' })).toBeVisible();
  await expect(page.getByText('商家账户')).toHaveCount(0);
  // The business pages were closed for good: the browser's back button must not open them again.
  await page.goBack();
  await expect(page.getByRole('heading', { name: '推荐' })).toBeVisible();
  await expect(page.getByRole('button', { name: '切换个人账户' })).toHaveCount(0);
});

test('lets the user choose a role again after the agent’s status couldn’t be loaded', async ({ page, sandbox }) => {
  await openEntrance(page);
  // This text shows that the entrance has finished loading the user's status. A status request
  // still on its way could otherwise use up the single fault added next.
  await expect(page.getByText('我要成为代理商')).toBeVisible();
  sandbox.server.fakeReplies.add({ path: '/user/buz/agent-status', times: 1, status: 500 });
  await entrance(page, '代理商').click();
  await page.getByRole('button', { name: '好的' }).click();
  await expect(page.getByText('请选择入口')).toBeVisible();

  // The fault has been used up, so the same button must work now. It leads to the agent pages, and
  // going back has to end at the choice of roles again.
  await entrance(page, '代理商').click();
  await expect(page.getByRole('heading', { name: '代理商' })).toBeVisible();
  await page.getByRole('button', { name: '返回' }).last().click();
  await expect(page.getByText('请选择入口')).toBeVisible();
});

test.describe('without a verified identity', () => {
  test.use({ signedInAs: LIN_PHONE });

  test('asks the user to verify their identity before the merchant pages open', async ({ page }) => {
    await openEntrance(page);
    await entrance(page, '商家').click();
    await page.getByRole('button', { name: '去认证' }).click();
    await expect(page.getByRole('heading', { name: '实名认证', exact: true })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('请选择入口')).toBeVisible();
  });
});

test('returns to the home page when the user goes back from a merchant page opened by a banner', async ({ page }) => {
  const banner = page.getByRole('button', { name: '打开' });
  // Going back takes two steps, since the choice of roles lies between the screen and the home
  // page. The first expectation also makes sure that the screen has opened before the test leaves
  // it.
  const goBackHome = async () => {
    await expect(page.getByRole('heading', { name: '申请记录' })).toBeVisible();
    await page.goBack();
    await expect(page.getByText('请选择入口')).toBeVisible();
    await page.goBack();
    await expect(banner).toBeVisible();
  };
  await reloadAndOpenScreen(page, 'Buz', { screen: 'ApplicationRecord' });
  await goBackHome();
  // Open the screen again, now that its code is already loaded.
  await banner.click();
  await goBackHome();
});

test('returns from the scanner to the merchant’s messages', async ({ page }) => {
  await openEntrance(page);
  await entrance(page, '商家').click();
  await page.getByRole('tab', { name: '消息' }).last().click();
  await page.getByRole('button', { name: '更多' }).click();
  await page.getByText('扫一扫', { exact: true }).last().click();
  await page.getByText('我的二维码').last().click();
  await expect(page.getByRole('heading', { name: '我的二维码' })).toBeVisible();
  // The first step back leads from the QR code to the scanner and the second from there to the
  // messages. The scanner must neither drop out of the history nor appear in it twice.
  await page.goBack();
  await page.goBack();
  await expect(page.getByRole('button', { name: '更多' })).toBeVisible();
});

test('returns to the merchant pages when the user signs in again after the session expired', async ({
  page,
  sandbox,
}) => {
  await openEntrance(page);
  await entrance(page, '商家').click();
  // The merchant pages are open by now, so the 401 meets the request of the 我的 tab. It applies
  // once, and the same request can succeed after the new sign-in.
  sandbox.server.fakeReplies.add({ path: '/user/buz/merchant-account', status: 401, times: 1 });
  await page.getByRole('tab', { name: '我的' }).last().click();
  await expect(page.getByText('欢迎登录')).toBeVisible();
  // The user leaves the sign-in page without signing in. The page beneath must then offer 去登录 by
  // itself, and signing in from there must lead back to the merchant's data.
  await page.goBack();

  await page.getByRole('button', { name: '去登录' }).click();
  await signInWithPassword(page, sandbox, CHEN_PHONE);
  await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();
});

test.describe('signed in as an agent', () => {
  test.use({ signedInAs: '13800000003' });

  test('after another user has signed in, asks for their role instead of opening the agent pages', async ({
    page,
    sandbox,
  }) => {
    await openEntrance(page);
    await entrance(page, '代理商').click();
    await expect(page.getByText('地区信息')).toBeVisible();
    // The previous user had the agent pages open. The new user must not inherit that role: the
    // press on 商家 below works only if the choice of roles is shown.
    await signInAsOtherUser(page, sandbox, CHEN_PHONE);
    await page.getByRole('button', { name: '商家入口' }).click();
    await entrance(page, '商家').click();
    await page.getByRole('tab', { name: '我的' }).last().click();
    await expect(page.getByRole('button', { name: '老黔贵酸汤鱼馆，店铺设置' })).toBeVisible();
  });
});
