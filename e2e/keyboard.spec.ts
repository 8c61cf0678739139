import type { Locator, Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import { SmsCodes } from '../sandbox/signIn/SmsCodes';
import { Withdrawals } from '../sandbox/wallet/Withdrawals';
import { counters, shareOf } from '../tests/counters';
import { AGREED, expect, openScreen, test } from './lumora';
import { balanceOf, COUPONS, LIN, title } from './paying';

test.use({ stored: AGREED });

/** More than any page has from one thing to the next. */
const MOST_STOPS = 60;

/** Goes on by the Tab key until the focus stands there. */
async function reach(page: Page, target: Locator): Promise<void> {
  await expect(target).toBeVisible();
  for (let stop = 0; stop < MOST_STOPS; stop += 1) {
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press('Tab');
  }
  throw new Error(`The keyboard doesn't reach ${target}.`);
}

async function press(page: Page, target: Locator, key = 'Enter'): Promise<void> {
  await reach(page, target);
  await page.keyboard.press(key);
}

async function type(page: Page, target: Locator, text: string): Promise<void> {
  await reach(page, target);
  await page.keyboard.type(text);
}

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('a newcomer signs up by keyboard alone', async ({ page, sandbox }) => {
  const phone = '13900000000';
  sandbox.platform.faked.add({ path: '/api/public/ads/banners', status: 401, times: 1 });
  await page.goto('/');
  await type(page, page.getByPlaceholder('请输入手机号'), phone);
  await press(page, page.getByRole('link', { name: '没有推荐码？使用官方推荐码' }));
  await press(page, button(page, '发送验证码'));
  await press(page, page.getByRole('slider'), 'End');
  await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  await type(page, page.getByPlaceholder('请输入验证码'), sandbox.platform.of(SmsCodes).read(phone, 'login')!);
  await press(page, button(page, '登录'));
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test.describe('signed in', () => {
  test.use({ signedInAs: LIN });

  test('somebody pays at a counter by keyboard alone', async ({ page, sandbox }) => {
    await openScreen(page, 'PayWithCoupon', { share: shareOf(counters.takesCoupons) });
    await type(page, page.getByLabel('付款金额（元）'), '38.5');
    await press(page, button(page, '使用消费券付款 ¥38.50'));
    await type(page, page.getByLabel('支付密码', { exact: true }), '123456');
    await expect(title(page, '支付成功')).toBeVisible();
    expect(balanceOf(sandbox)).toBe(COUPONS - 38.5);
  });

  test('somebody answers a message by keyboard alone', async ({ page, sandbox }) => {
    await page.goto('/');
    await press(page, page.getByRole('tab', { name: '消息' }));
    await press(page, page.getByRole('button', { name: /^何一鸣/ }));
    await type(page, page.getByRole('textbox', { name: '输入消息' }), '马上到');
    await page.keyboard.press('Enter');
    await expect
      .poll(() =>
        sandbox.platform
          .of(Chat)
          .conversations('person-he')
          .some(({ lastMessage }) => JSON.stringify(lastMessage).includes('马上到')),
      )
      .toBe(true);
  });

  test('somebody takes money out by keyboard alone', async ({ page, sandbox }) => {
    await openScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    await type(page, page.getByLabel('提现金额'), '100.1');
    await press(page, button(page, '提交申请'));
    await type(page, page.getByRole('textbox', { name: '支付密码' }), '123456');
    await press(page, page.getByRole('alert', { name: '已提交' }).getByRole('button', { name: '确定' }));
    await expect(title(page, '消费券提现')).toBeHidden();
    expect(sandbox.platform.of(Withdrawals).all.filter(({ amount }) => amount === 100.1)).toHaveLength(1);
  });
});
