/*
 * Walks through whole tasks with key presses and checks on the way that the user can see where the
 * focus is. The central helper repeats three steps: check the focus inside the page, compare it
 * with the target, press the key. A marker on the last focused element and a set of entered pages
 * carry over from one step to the next; they tell a focus that has rightly left the page from one
 * that got lost. Outcomes are then checked on the screen or directly in the state of the sandbox
 * server.
 */
import type { Locator, Page } from '@playwright/test';

import { Chat } from '../sandbox/chat/Chat';
import { CounterOrders } from '../sandbox/payment/CounterOrders';
import { findShopByOwner } from '../sandbox/shops/shopList';
import { VerificationCodes } from '../sandbox/signIn/VerificationCodes';
import type { Sandbox } from '../sandbox/startSandbox';
import { Withdrawals } from '../sandbox/wallet/Withdrawals';
import { getPayLinkToken, testShops } from '../tests/testShops';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';
import { COUPON_BALANCE, getHeading, getLinsCouponBalance, LIN_PHONE } from './payment';

test.use({ initialStorage: AGREEMENT_ACCEPTED });

/** A test never needs so many Tab presses to get from one element to the next. */
const MAX_TAB_STOPS = 60;

/**
 * Returns "in sight" if a keyboard user can see and use the focused element. Otherwise, returns what is wrong. Runs in
 * the browser.
 */
function getFocusState(): string {
  const { activeElement: element, body } = document;
  // `closest` starts at the element itself, so its own attributes count as well as those of its
  // ancestors. `checkVisibility` ignores `visibility: hidden` unless asked to consider it.
  const isInReach = (each: Element) =>
    !each.closest('[inert], [aria-hidden=true]') && each.checkVisibility({ visibilityProperty: true });
  if (!element || element === body) {
    // After the last control, the Tab key leaves the page for the browser's own buttons. Only then is it correct that
    // no element of the page has the focus.
    const controls = [...document.querySelectorAll<HTMLElement>('a, button, input, textarea, [tabindex]')];
    // The last match in document order is where forward tabbing ends. Elements with `tabIndex` -1
    // can have the focus, but the Tab key skips them.
    const end = controls.findLast((each) => each.tabIndex === 0 && isInReach(each));
    // The marker shows where the focus was at the previous check. If that was the last control,
    // the focus has left by the end of the page; anywhere else, it got lost, for example because
    // the focused element was removed.
    return end?.dataset.lastFocused ? 'in sight' : 'nowhere';
  }
  // Keeps the marker on one element at a time. This must stay below the branch above, which still
  // needs the old marker.
  for (const former of document.querySelectorAll<HTMLElement>('[data-last-focused]')) delete former.dataset.lastFocused;
  (element as HTMLElement).dataset.lastFocused = 'here';
  if (!isInReach(element)) return 'on something hidden';
  const { left, right, top, bottom } = element.getBoundingClientRect();
  // Being partly visible is enough. In a window 800 pixels high, a box from 790 to 840 is in
  // sight, but one that starts at 800 is off the screen.
  return right <= 0 || left >= innerWidth || bottom <= 0 || top >= innerHeight ? 'off the screen' : 'in sight';
}

/**
 * Polls because focus and scrolling can settle a moment after a key press. The function returns
 * words instead of a boolean so that a failure names the problem. Playwright sends its source to
 * the browser, so it can't use anything from this module.
 */
const expectVisibleFocus = (page: Page) => expect.poll(() => page.evaluate(getFocusState)).toBe('in sight');

/** Pages that the Tab key has entered. Before that, the browser itself has the focus. */
const enteredPages = new WeakSet<Page>();

/** Presses the key until the element has the focus. At each step, the focus must be visible. */
async function tabTo(page: Page, target: Locator, key = 'Tab'): Promise<void> {
  await expect(target).toBeVisible();
  // Each round looks before it presses, so a target that already has the focus needs no key press.
  // The result of the 60th press is no longer compared: a target can be at most 59 presses away.
  for (let step = 0; step < MAX_TAB_STOPS; step += 1) {
    // Before the first key press, the body may be the active element, which would be reported as
    // "nowhere".
    if (enteredPages.has(page)) await expectVisibleFocus(page);
    if (await target.evaluate((element) => element === document.activeElement)) return;
    await page.keyboard.press(key);
    enteredPages.add(page);
  }
  throw new Error(`The keyboard doesn't reach ${target}.`);
}

async function tabToAndPress(page: Page, target: Locator, key = 'Enter'): Promise<void> {
  await tabTo(page, target);
  await page.keyboard.press(key);
}

/**
 * Types into whatever has the focus, unlike `fill`, which would focus the field itself and hide
 * that the keyboard can't reach it.
 */
async function tabToAndType(page: Page, target: Locator, text: string): Promise<void> {
  await tabTo(page, target);
  await page.keyboard.type(text);
}

/** Imitate a computer: with a touch screen, the app would handle the Enter key differently. */
test.use({ hasTouch: false });

const button = (page: Page, name: string | RegExp) => page.getByRole('button', { name, exact: true });

test('lets a new user sign up by keyboard alone', async ({ page, sandbox }) => {
  const phone = '13900000000';
  // Rejects only the first request for banners, which leads the app to the sign-in form. With
  // `times: 1`, the same request succeeds again after the user has signed in.
  sandbox.server.fakeReplies.add({ path: '/api/public/ads/banners', status: 401, times: 1 });
  await page.goto('/');
  await tabToAndType(page, page.getByPlaceholder('请输入手机号'), phone);
  await tabToAndPress(page, page.getByRole('link', { name: '没有推荐码？使用官方推荐码' }));
  await tabToAndPress(page, button(page, '发送验证码'));
  await tabToAndPress(page, page.getByRole('slider'), 'End');
  // Wait for the countdown before reading the code: the argument below is evaluated before any key
  // is pressed, so the server must have created the code by then.
  await expect(page.getByText(/^\d+秒$/)).toBeVisible();
  await tabToAndType(
    page,
    page.getByPlaceholder('请输入验证码'),
    sandbox.server.getState(VerificationCodes).getLastCode(phone, 'login')!,
  );
  await tabToAndPress(page, button(page, '登录'));
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test.describe('signed in', () => {
  test.use({ signedInAs: LIN_PHONE });

  test('scrolls a page that has just opened when the user presses Page Down', async ({ page }) => {
    await reloadAndOpenScreen(page, 'Orders');
    // Page Down scrolls the area around the focused element, so the key has to wait until the
    // title has the focus.
    await expect(getHeading(page, '我的订单')).toBeFocused();
    const newest = page.getByText(/^支付金额$/).first();
    await expect(newest).toBeInViewport();
    await page.keyboard.press('PageDown');
    await expect(newest).not.toBeInViewport();
    await page.keyboard.press('Home');
    await expect(newest).toBeInViewport();
  });

  test('lets the user pay in a shop by keyboard alone', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) });
    await tabToAndType(page, page.getByLabel('付款金额（元）'), '38.5');
    await tabToAndPress(page, button(page, '使用消费券付款 ¥38.50'));
    // No key follows the sixth digit: typing it is enough to submit the payment.
    await tabToAndType(page, page.getByLabel('支付密码', { exact: true }), '123456');
    await expect(getHeading(page, '支付成功')).toBeVisible();
    expect(getLinsCouponBalance(sandbox)).toBe(COUPON_BALANCE - 38.5);
  });

  test('lets the user answer a chat message by keyboard alone', async ({ page, sandbox }) => {
    await page.goto('/');
    await tabToAndPress(page, page.getByRole('tab', { name: '消息' }));
    await tabToAndPress(page, page.getByRole('button', { name: /^何一鸣/ }));
    await tabToAndType(page, page.getByRole('textbox', { name: '输入消息' }), '马上到');
    await page.keyboard.press('Enter');
    // The message reaches the server some time after the key press. Searching the JSON text finds
    // it in whichever field of the last message holds it.
    await expect
      .poll(() =>
        sandbox.server
          .getState(Chat)
          .getConversations('person-he')
          .some(({ lastMessage }) => JSON.stringify(lastMessage).includes('马上到')),
      )
      .toBe(true);
  });

  test('lets the user switch between videos by keyboard alone', async ({ page }) => {
    // Must come before the page loads, so that the app's timers run on the clock that the test
    // moves forward.
    await page.clock.install();
    await page.goto('/');
    const tab = page.getByRole('tab', { name: '视频' });
    await tabToAndPress(page, tab);
    const pauseButton = page.getByRole('button', { name: '暂停' });
    await expect(pauseButton).toBeVisible();
    // The tab bar would have hidden itself by now, but it stays while it has the keyboard focus.
    await page.clock.fastForward(10_000);
    await expect(tab).toBeFocused();
    await tabTo(page, pauseButton);
    // The first video has no predecessor. The two steps below, by arrow key and by button, lead to
    // the second and third videos.
    await expect(button(page, '上一个视频')).toBeDisabled();
    await page.keyboard.press('ArrowDown');
    // When the next video has scrolled into view, the app hides the tab bar once more. Wait for this before the next
    // step.
    await expect(button(page, '王一诺的主页')).toBeInViewport({ ratio: 1 });
    await tabTo(page, pauseButton);
    await tabToAndPress(page, button(page, '下一个视频'));
    await expect(button(page, '许佳宁的主页')).toBeInViewport({ ratio: 1 });
    await tabToAndPress(page, button(page, '退出全屏'));
    await tabToAndPress(page, page.getByRole('tab', { name: /^消息/ }));
    await expect(getHeading(page, '消息')).toBeVisible();
  });

  test('moves the focus back to an earlier bank in a long list with Shift+Tab', async ({ page }) => {
    await reloadAndOpenScreen(page, 'AddBankCard');
    await tabToAndPress(page, button(page, '搜索'));
    const bank = page.getByRole('button', { name: /^云岭银行/ });
    await tabTo(page, bank);
    // Presses the key directly instead of using `tabTo`, because the number matters: 30 steps
    // forward and 30 back must end on the same bank, even though it has left the screen in
    // between.
    for (let step = 0; step < 30; step += 1) await page.keyboard.press('Tab');
    await expectVisibleFocus(page);
    await expect(bank).not.toBeInViewport();
    for (let step = 0; step < 30; step += 1) await page.keyboard.press('Shift+Tab');
    await expect(bank).toBeFocused();
    await page.keyboard.press('Enter');
    await expect(page.getByRole('textbox', { name: '开户银行' })).toHaveValue('云岭银行');
  });

  test('lets the user withdraw money by keyboard alone', async ({ page, sandbox }) => {
    await reloadAndOpenScreen(page, 'UnifiedWithdraw', { role: 'consumer' });
    await tabToAndType(page, page.getByLabel('提现金额'), '100.1');
    await tabToAndPress(page, button(page, '提交申请'));
    await tabToAndType(page, page.getByRole('textbox', { name: '支付密码' }), '123456');
    await tabToAndPress(page, page.getByRole('alert', { name: '已提交' }).getByRole('button', { name: '确定' }));
    await expect(getHeading(page, '消费券提现')).toBeHidden();
    // Exactly one match also proves that the request was not submitted twice.
    expect(sandbox.server.getState(Withdrawals).all.filter(({ amount }) => amount === 100.1)).toHaveLength(1);
  });
});

const MERCHANT_PHONE = '13800000002';

/** Adds orders of 1, 2, 3 … yuan. The list shows them in this order. */
function addOrders({ server }: Sandbox, count: number): void {
  const customer = server.users.findByPhone(LIN_PHONE)!;
  const shop = findShopByOwner(server.users.findByPhone(MERCHANT_PHONE)!.profile.uuid)!;
  // One coupon for each order below: 60 orders raise the balance by 60.
  customer.account.coupon_balance += count;
  // Goes from the highest amount down and dates each order that many milliseconds back, so the
  // order of 60 yuan is the oldest and that of 1 yuan the newest. If the clock advances during the
  // loop, later orders only become newer still, and the sequence holds.
  for (let amount = count; amount > 0; amount -= 1)
    server
      .getState(CounterOrders)
      .addPastOrder({ customer, shop, amount, coupons: 1, method: 'combined' }, new Date(Date.now() - amount));
}

/**
 * The space and unit after the number keep 1 from matching 12 as well.
 */
const refundButton = (page: Page, amount: number) =>
  page.getByRole('button', { name: new RegExp(`^申请退款，${amount} 元`) });

test.describe('signed in as a merchant', () => {
  test.use({ signedInAs: MERCHANT_PHONE });

  test('moves the focus through a long list of orders with the Tab key', async ({ page, sandbox }) => {
    // The orders must exist before the screen opens and loads its list.
    addOrders(sandbox, 60);
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await tabTo(page, refundButton(page, 1));
    const tabToNextRefund = async (key: string, amount: number) => {
      // Waits until the next row is in the page. Otherwise, a fast key press could move the focus
      // past the end of the rows that exist so far.
      await expect(refundButton(page, amount)).toBeAttached();
      // Each order has three controls: the order itself, its dividends and its refund.
      for (let step = 0; step < 3; step += 1) await page.keyboard.press(key);
      await expect(refundButton(page, amount)).toBeFocused();
    };
    // 59 rows with three controls each take 177 presses, more than `tabTo` allows, so this loop
    // counts the steps itself.
    for (let amount = 2; amount <= 60; amount += 1) await tabToNextRefund('Tab', amount);
    await expectVisibleFocus(page);
    for (let amount = 59; amount >= 1; amount -= 1) await tabToNextRefund('Shift+Tab', amount);
    await expectVisibleFocus(page);
  });

  test('refunds the focused order even if it was scrolled out of view', async ({ page, sandbox }) => {
    addOrders(sandbox, 60);
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await tabTo(page, refundButton(page, 2));
    // One Page Down may not scroll far enough, so the whole block repeats until order 12 is in
    // view. The short timeout makes a miss lead to the next key press soon.
    await expect(async () => {
      await page.keyboard.press('PageDown');
      await expect(refundButton(page, 12)).toBeInViewport({ timeout: 500 });
    }).toPass();
    await expect(refundButton(page, 2)).toBeFocused();
    await expect(refundButton(page, 2)).not.toBeInViewport();
    // The key goes to the focused order 2, although other orders are on the screen now.
    await page.keyboard.press('Enter');
    await tabToAndPress(page, button(page, '下一步'));
    await tabToAndPress(page, button(page, '确认退款'));
    await tabToAndPress(page, page.getByRole('alert', { name: '退款成功' }).getByRole('button'));
    // The limit of 60 leaves out refunded orders with higher amounts that don't come from
    // `addOrders`. The list must hold just the 2, so refunding a visible order instead would fail.
    const refunded = sandbox.server
      .getState(CounterOrders)
      .listAll()
      .filter(({ amount, state }) => state === 'refunded' && amount <= 60);
    expect(refunded.map(({ amount }) => amount)).toEqual([2]);
  });

  test('lets a merchant refund an order by keyboard alone', async ({ page, sandbox }) => {
    const countRefunded = () =>
      sandbox.server
        .getState(CounterOrders)
        .listAll()
        .filter(({ state }) => state === 'refunded').length;
    // The sandbox may already contain refunded orders, so the test compares the count before and
    // after.
    const before = countRefunded();
    await reloadAndOpenScreen(page, 'Buz', { screen: 'ShopOfflineOrders' });
    await tabToAndPress(page, page.getByRole('button', { name: /^申请退款，/ }).first());
    await tabToAndPress(page, button(page, '下一步'));
    await tabToAndPress(page, button(page, '确认退款'));
    await tabToAndPress(page, page.getByRole('alert', { name: '退款成功' }).getByRole('button'));
    // The button that had the focus is gone with the message, so the app must have moved the focus
    // to something visible.
    await expectVisibleFocus(page);
    expect(countRefunded()).toBe(before + 1);
  });

  test('lets a merchant complete a step of an application by keyboard alone', async ({ page, sandbox }) => {
    const address = 'chen@example.com';
    await reloadAndOpenScreen(page, 'Buz', { screen: 'AgentApply' });
    await tabToAndPress(page, button(page, '申请成为代理商'));
    // Browsers toggle a checkbox with the space bar, not with Enter.
    await tabToAndPress(page, page.getByRole('checkbox'), 'Space');
    await tabToAndPress(page, button(page, '我已知晓'));
    await tabToAndType(page, page.getByPlaceholder('请输入邮箱'), address);
    await tabToAndPress(page, button(page, '发送验证码'));
    await expect(page.getByText('验证码已发送')).toBeVisible();
    // Codes are looked up by recipient and purpose: here an email address, in the sign-up test a
    // phone number.
    const code = sandbox.server.getState(VerificationCodes).getLastCode(address, 'agent_apply')!;
    await tabToAndType(page, page.getByPlaceholder('请输入6位验证码'), code);
    await tabToAndPress(page, page.getByRole('button', { name: /^代理区域/ }));
    await tabToAndPress(page, button(page, '安顺市'));
    await tabToAndPress(page, button(page, '确定'));
    await tabToAndPress(page, button(page, '下一步'));
    await expect(getHeading(page, '资质证明')).toBeFocused();
  });
});
