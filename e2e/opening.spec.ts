/*
 * Holds back the script of a screen and checks what the user sees in the meantime: the screen's
 * own title and a progress bar. Once the script is let through, the content must appear and the
 * title must still be there. Each row of the table becomes one test.
 */
import type { Route } from '@playwright/test';

import { counters, shareOf } from '../tests/counters';
import { AGREED, expect, openScreen, test } from './lumora';

test.use({ stored: AGREED, signedInAs: '13800000001' });

/** With the script that each waits for, and what it says in the end. */
const SCREENS: [route: string, params: object, script: string, title: string, content: string][] = [
  ['PayWithCoupon', { share: shareOf(counters.takesCoupons) }, 'PayWithCoupon', '收银台', '可用消费券'],
  ['MemberOrderRecords', {}, 'MemberOrderRecords', '我的兑换记录', '慢时光手冲咖啡券'],
  ['ReferralUsers', { type: 'merchant' }, 'ReferralUsers', '推荐商家', '总人数'],
];

for (const [name, params, script, title, content] of SCREENS) {
  test(`${name} begins under its own title, and says that it loads, while its code is on its way`, async ({ page }) => {
    let held: Route | undefined;
    await page.route(new RegExp(`/${script}-[^/]+\\.js$`), (route) => {
      held = route;
    });
    await openScreen(page, name, params);
    const heading = page.getByRole('heading', { name: title, exact: true });
    await expect(heading).toBeVisible();
    await expect(page.getByRole('progressbar', { name: '加载中...' })).toBeVisible();
    // The title doesn't prove that the browser has asked for the script yet, so wait for the
    // request before letting it through.
    await expect.poll(() => held).toBeDefined();
    await held!.continue();
    await expect(page.getByText(content, { exact: true }).first()).toBeVisible();
    await expect(heading).toBeVisible();
  });
}
