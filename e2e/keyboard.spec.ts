import type { Locator, Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { shopOwnedBy } from '../sandbox/shops/shopList';
import { SmsCodes } from '../sandbox/signIn/SmsCodes';
import type { Sandbox } from '../sandbox/startSandbox';
import { Withdrawals } from '../sandbox/wallet/Withdrawals';
import { counters, shareOf } from '../tests/counters';
import { AGREED, expect, openScreen, test } from './lumora';
import { balanceOf, COUPONS, LIN, title } from './paying';

test.use({ stored: AGREED });

/** More than any page has from one thing to the next. */
const MOST_STOPS = 60;

/** Where somebody stands who goes by keyboard: always on something that is there, in sight and in reach. */
function standing(): string {
  const { activeElement: element, body } = document;
  const isInReach = (each: Element) =>
    !each.closest('[inert], [aria-hidden=true]') && each.checkVisibility({ visibilityProperty: true });
  if (!element || element === body) {
    // After the last control of a page comes the browser, and then the first one.
    const controls = [...document.querySelectorAll<HTMLElement>('a, button, input, textarea, [tabindex]')];
    const end = controls.findLast((each) => each.tabIndex === 0 && isInReach(each));
    return end?.dataset.stood ? 'in sight' : 'nowhere';
  }
  for (const former of document.querySelectorAll<HTMLElement>('[data-stood]')) delete former.dataset.stood;
  (element as HTMLElement).dataset.stood = 'here';
  if (!isInReach(element)) return 'on something hidden';
  const { left, right, top, bottom } = element.getBoundingClientRect();
  return right <= 0 || left >= innerWidth || bottom <= 0 || top >= innerHeight ? 'off the screen' : 'in sight';
}

const expectToStand = (page: Page) => expect.poll(() => page.evaluate(standing)).toBe('in sight');

/** The browser itself has the focus until somebody enters the page. */
const entered = new WeakSet<Page>();

/** Goes on by the Tab key until the focus stands there. */
async function reach(page: Page, target: Locator, key = 'Tab'): Promise<void> {
  await expect(target).toBeVisible();
  for (let stop = 0; stop < MOST_STOPS; stop += 1) {
    if (entered.has(page)) await expectToStand(page);
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press(key);
    entered.add(page);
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

/** Somebody at a computer, who has no finger on the screen. */
test.use({ hasTouch: false });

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

  test('a page scrolls by the keys as soon as it has come', async ({ page }) => {
    await openScreen(page, 'Orders');
    await expect(title(page, '我的订单')).toBeFocused();
    const newest = page.getByText(/^支付金额$/).first();
    await expect(newest).toBeInViewport();
    await page.keyboard.press('PageDown');
    await expect(newest).not.toBeInViewport();
    await page.keyboard.press('Home');
    await expect(newest).toBeInViewport();
  });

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

  test('somebody goes through the videos and on by keyboard alone', async ({ page }) => {
    await page.clock.install();
    await page.goto('/');
    const tab = page.getByRole('tab', { name: '视频' });
    await press(page, tab);
    const film = page.getByRole('button', { name: '暂停' });
    await expect(film).toBeVisible();
    // By then the tab bar has left the film to others.
    await page.clock.fastForward(10_000);
    await expect(tab).toBeFocused();
    await reach(page, film);
    await expect(button(page, '上一个视频')).toBeDisabled();
    await page.keyboard.press('ArrowDown');
    // A film that is still on its way into sight takes the whole screen once more when it arrives.
    await expect(button(page, '王一诺的主页')).toBeInViewport({ ratio: 1 });
    await reach(page, film);
    await press(page, button(page, '下一个视频'));
    await expect(button(page, '许佳宁的主页')).toBeInViewport({ ratio: 1 });
    await press(page, button(page, '退出全屏'));
    await press(page, page.getByRole('tab', { name: /^消息/ }));
    await expect(title(page, '消息')).toBeVisible();
  });

  test('somebody goes back to a bank that they have passed by keyboard alone', async ({ page }) => {
    await openScreen(page, 'AddBankCard');
    await press(page, button(page, '搜索'));
    const bank = page.getByRole('button', { name: /^云岭银行/ });
    await reach(page, bank);
    for (let stop = 0; stop < 30; stop += 1) await page.keyboard.press('Tab');
    await expectToStand(page);
    await expect(bank).not.toBeInViewport();
    for (let stop = 0; stop < 30; stop += 1) await page.keyboard.press('Shift+Tab');
    await expect(bank).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(page.getByRole('textbox', { name: '开户银行' })).toHaveValue('云岭银行');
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

const MERCHANT = '13800000002';

/** Of 1, 2, 3 … yuan, the newest first. */
function addOrders({ platform }: Sandbox, count: number): void {
  const person = platform.people.withPhone(LIN)!;
  const shop = shopOwnedBy(platform.people.withPhone(MERCHANT)!.profile.uuid)!;
  person.account.coupon_balance += count;
  for (let amount = count; amount > 0; amount -= 1)
    platform
      .of(CounterOrders)
      .recall({ person, shop, amount, coupons: 1, method: 'combined' }, new Date(Date.now() - amount));
}

const refundOf = (page: Page, amount: number) =>
  page.getByRole('button', { name: new RegExp(`^申请退款，${amount} 元`) });

test.describe('a merchant', () => {
  test.use({ signedInAs: MERCHANT });

  test('goes through 60 orders and back by keyboard alone', async ({ page, sandbox }) => {
    addOrders(sandbox, 60);
    await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await reach(page, refundOf(page, 1));
    const goOn = async (key: string, amount: number) => {
      await expect(refundOf(page, amount)).toBeAttached();
      // The order itself, its dividends, its refund.
      for (let stop = 0; stop < 3; stop += 1) await page.keyboard.press(key);
      await expect(refundOf(page, amount)).toBeFocused();
    };
    for (let amount = 2; amount <= 60; amount += 1) await goOn('Tab', amount);
    await expectToStand(page);
    for (let amount = 59; amount >= 1; amount -= 1) await goOn('Shift+Tab', amount);
    await expectToStand(page);
  });

  test('refunds the order that has the focus, also when it has left the view', async ({ page, sandbox }) => {
    addOrders(sandbox, 60);
    await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await reach(page, refundOf(page, 2));
    await expect(async () => {
      await page.keyboard.press('PageDown');
      await expect(refundOf(page, 12)).toBeInViewport({ timeout: 500 });
    }).toPass();
    await expect(refundOf(page, 2)).toBeFocused();
    await expect(refundOf(page, 2)).not.toBeInViewport();
    await page.keyboard.press('Enter');
    await press(page, button(page, '下一步'));
    await press(page, button(page, '确认退款'));
    await press(page, page.getByRole('alert', { name: '退款成功' }).getByRole('button'));
    const refunded = sandbox.platform
      .of(CounterOrders)
      .known()
      .filter(({ amount, state }) => state === 'refunded' && amount <= 60);
    expect(refunded.map(({ amount }) => amount)).toEqual([2]);
  });

  test('refunds an order by keyboard alone', async ({ page, sandbox }) => {
    const refunded = () =>
      sandbox.platform
        .of(CounterOrders)
        .known()
        .filter(({ state }) => state === 'refunded').length;
    const before = refunded();
    await openScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await press(page, page.getByRole('button', { name: /^申请退款，/ }).first());
    await press(page, button(page, '下一步'));
    await press(page, button(page, '确认退款'));
    await press(page, page.getByRole('alert', { name: '退款成功' }).getByRole('button'));
    await expectToStand(page);
    expect(refunded()).toBe(before + 1);
  });

  test('goes from one step of an application to the next by keyboard alone', async ({ page, sandbox }) => {
    const address = 'chen@example.com';
    await openScreen(page, 'Buz', { screen: 'AgentApply' });
    await press(page, button(page, '申请成为代理商'));
    await press(page, page.getByRole('checkbox'), 'Space');
    await press(page, button(page, '我已知晓'));
    await type(page, page.getByPlaceholder('请输入邮箱'), address);
    await press(page, button(page, '发送验证码'));
    await expect(page.getByText('验证码已发送')).toBeVisible();
    const code = sandbox.platform.of(SmsCodes).read(address, 'agent_apply')!;
    await type(page, page.getByPlaceholder('请输入6位验证码'), code);
    await press(page, page.getByRole('button', { name: /^代理区域/ }));
    await press(page, button(page, '安顺市'));
    await press(page, button(page, '确定'));
    await press(page, button(page, '下一步'));
    await expect(title(page, '资质证明')).toBeFocused();
  });
});
