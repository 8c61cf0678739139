/*
 * Checks that a screen shows its title and a progress indicator before its own script has arrived.
 * One test is generated for each row of the table. It holds the script's request, looks at the
 * page in that state, then lets the request continue and waits for the real content.
 */
import type { Route } from '@playwright/test';

import { getPayLinkToken, testShops } from '../tests/testShops';
import { AGREEMENT_ACCEPTED, expect, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs: '13800000001' });

/** For each screen: its parameters, the script that it needs, its title, and a text that it shows in the end. */
const SCREENS: [route: string, params: object, script: string, title: string, content: string][] = [
  ['PayWithCoupon', { share: getPayLinkToken(testShops.takesCoupons) }, 'PayWithCoupon', '收银台', '可用消费券'],
  ['MemberOrderRecords', {}, 'MemberOrderRecords', '我的兑换记录', '慢时光手冲咖啡券'],
  ['ReferralUsers', { type: 'merchant' }, 'ReferralUsers', '推荐商家', '总人数'],
];

for (const [name, params, script, title, content] of SCREENS) {
  test(`shows the page title while the code of ${name} loads`, async ({ page }) => {
    let heldRoute: Route | undefined;
    // The pattern matches a built file such as /ReferralUsers-abc.js. The handler neither
    // continues nor aborts the request, so the script stays pending until the test releases it.
    await page.route(new RegExp(`/${script}-[^/]+\\.js$`), (route) => {
      heldRoute = route;
    });
    await reloadAndOpenScreen(page, name, params);
    const heading = page.getByRole('heading', { name: title, exact: true });
    await expect(heading).toBeVisible();
    await expect(page.getByRole('progressbar', { name: '加载中...' })).toBeVisible();
    // Without this wait, the test could pass without having held a script, and heldRoute might
    // still be undefined on the next line.
    await expect.poll(() => heldRoute).toBeDefined();
    await heldRoute!.continue();
    await expect(page.getByText(content, { exact: true }).first()).toBeVisible();
    // The title must also survive the change from the loading state to the finished screen.
    await expect(heading).toBeVisible();
  });
}
