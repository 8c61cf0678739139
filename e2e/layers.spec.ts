/*
 * Checks how dialogs, bottom sheets and pages stack: what going back closes, where the focus lands
 * afterwards, and that a second tap doesn't hit the layer that has just appeared or been
 * uncovered. Several tests start from the address form, whose region button opens a bottom sheet.
 * That form has a name filled in, which makes the app ask before discarding it.
 */
import type { Locator, Page } from '@playwright/test';

import { AGREEMENT_ACCEPTED, expect, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

const region = (page: Page) => page.getByRole('button', { name: /^省市区/ });
const sheet = (page: Page) => page.getByRole('dialog', { name: '选择省市区' });

async function openAddressForm(page: Page): Promise<void> {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '收货地址' }).click();
  await page.getByRole('button', { name: '添加新地址' }).click();
  await page.getByLabel('收货人姓名').fill('李四');
}

/** Taps the same spot twice, even if something else is there at the second tap. */
async function tapTwice(page: Page, target: Locator, gapMs: number): Promise<void> {
  // A trial click scrolls the target into view and waits until it can be clicked, but doesn't
  // click. The position read next is therefore final.
  await target.click({ trial: true });
  const { x, y, width, height } = (await target.boundingBox())!;
  // Computed once, before the first tap. A box at x 20, y 400 with a size of 350 × 48 gives the
  // point 195, 424 for both taps.
  const center = [x + width / 2, y + height / 2] as const;
  await page.touchscreen.tap(...center);
  await page.waitForTimeout(gapMs);
  await page.touchscreen.tap(...center);
}

test('closes an open dialog instead of the page when the user goes back', async ({ page }) => {
  await openAddressForm(page);
  // Each way of closing gets a freshly opened sheet. Afterwards, the typed name must still be
  // there and the focus back on the button that opened it.
  for (const close of [() => page.goBack(), () => page.keyboard.press('Escape')]) {
    await region(page).click();
    await expect(sheet(page)).toBeVisible();
    await close();
    await expect(sheet(page)).toHaveCount(0);
    await expect(page.getByLabel('收货人姓名')).toHaveValue('李四');
    await expect(region(page)).toBeFocused();
  }
  // With no sheet open, going back now applies to the form itself, which asks first because of the
  // name.
  await page.goBack();
  await page.getByRole('alert', { name: '放弃已填写的内容？' }).getByRole('button', { name: '放弃' }).click();
  const remove = page.getByRole('button', { name: /^删除.*的地址/ }).first();
  await remove.click();
  await expect(page.getByRole('alert', { name: '确认删除' })).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('alert')).toHaveCount(0);
  await expect(remove).toBeVisible();
  await page.goBack();
  await expect(page.getByRole('button', { name: '收货地址' })).toBeFocused();
});

test('treats a double tap on a button like a single tap', async ({ page }) => {
  await openAddressForm(page);
  for (const gapMs of [180, 550]) {
    await tapTwice(page, region(page), gapMs);
    await expect(sheet(page)).toBeVisible();
    // A tap elsewhere closes the bottom sheet at once. The app ignores only taps near the one that has opened it.
    await page.touchscreen.tap(195, 40);
    await expect(sheet(page)).toHaveCount(0);
  }
  // The form is empty again, so the app doesn't ask before it closes the page.
  await page.getByLabel('收货人姓名').fill('');
  // The first tap closes the form. If the second one counted too, it would also leave the list of
  // addresses underneath.
  await tapTwice(page, page.getByRole('button', { name: '返回' }), 200);
  await expect(page.getByRole('button', { name: '添加新地址' })).toBeVisible();
});

test('moves the focus to the title of a page that has just opened', async ({ page }) => {
  await page.goto('/');
  await page.getByRole('tab', { name: '我的' }).click();
  await page.getByRole('button', { name: '设置', exact: true }).press('Enter');
  await expect(page.getByRole('button', { name: '实名认证' })).toBeVisible();
  await expect(page.getByRole('heading', { name: '设置', exact: true })).toBeFocused();
  await page.keyboard.press('Tab');
  await expect(page.getByRole('button', { name: '实名认证' })).toBeFocused();
});

test('opens no shop after a double tap on a filter', async ({ page }) => {
  await page.goto('/');
  await tapTwice(page, page.getByRole('button', { name: '全部分类' }).last(), 180);
  // Choosing an option closes the filter, so the second tap lands on whatever was behind it,
  // possibly a shop.
  await tapTwice(page, page.getByRole('radio', { name: '咖啡甜点' }), 180);
  await expect(page.getByRole('radio')).toHaveCount(0);
  await expect(page.getByRole('tab', { name: '首页' })).toBeVisible();
});

test('keeps the scroll position when a bottom sheet closes', async ({ page }) => {
  await openAddressForm(page);
  // Makes the window so low that the form has to scroll.
  await page.setViewportSize({ width: 390, height: 300 });
  // Hide the upper half of the button: browsers scroll to a half-hidden button when it gets the focus.
  await region(page).evaluate((element) => element.scrollIntoView({ block: 'start' }));
  const top = (await region(page).boundingBox())!.y;
  await page.mouse.move(195, 200);
  await page.mouse.wheel(0, 30);
  // The wheel call returns before the page has finished scrolling. Scrolling down by 30 moves the
  // button up by 30.
  await expect.poll(async () => (await region(page).boundingBox())!.y).toBe(top - 30);
  // Taps by coordinates because `click()` could scroll the button first. Its upper edge is now at
  // `top - 30`, so this point is 45 pixels below it, in the visible part.
  await page.touchscreen.tap(195, top + 15);
  await expect(sheet(page)).toBeVisible();
  await page.goBack();
  await expect(region(page)).toBeFocused();
  expect((await region(page).boundingBox())!.y).toBe(top - 30);
});
