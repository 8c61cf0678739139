/*
 * Opens app screens with one response held back, and checks what stays in place or stays absent
 * until that response is released. The table of cases drives one generated test per page, which
 * measures a fixed text before and after the late content appears. A separate test covers a switch
 * whose value is still unknown. Each test has to hold the request before it opens the screen, or
 * the response could arrive first.
 */
import { AGREEMENT_ACCEPTED, expect, holdRequests, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, contextOptions: { reducedMotion: 'reduce' } });

const tab = (screen: string) => ['Buz', { screen: 'BuzMainTabs', params: { screen } }] as const;

/**
 * For each page: the element with the text `fixedText` must not move when the response to `path` arrives, although the
 * element with the text `lateText` then appears above or beside it.
 */
const CASES = [
  {
    userPhone: '13800000002',
    open: tab('Profile'),
    path: 'buz/merchant-account',
    fixedText: '申请记录资料',
    lateText: /免税服务/,
  },
  {
    userPhone: '13800000002',
    open: tab('ShopManage'),
    path: 'shop-categories',
    fixedText: '营业中',
    lateText: '餐饮美食',
  },
  {
    userPhone: '13800000002',
    open: ['Buz', { screen: 'WalletDetails' }],
    path: 'buz/wallet-transactions',
    fixedText: '交易记录',
    lateText: /已加载 \d+ 条/,
  },
  {
    userPhone: '13800000001',
    open: ['ShopSimpleDetail', { shopId: '275001' }],
    path: 'public/shops/275001',
    fixedText: '查看店铺资质',
    lateText: /花果街2号/,
  },
  { userPhone: '13800000001', open: ['MyQRCode'], path: 'user/profile', fixedText: '立即刷新', lateText: '林晓雨' },
] as const;

// Playwright accepts `test.use` only at the top of a file or in a `describe`, so each case gets a
// group of its own to set its user.
for (const { userPhone, open, path, fixedText, lateText } of CASES) {
  test.describe(() => {
    test.use({ signedInAs: userPhone });

    test(`keeps the text "${fixedText}" in place while the rest of the page loads`, async ({ page }) => {
      // The trailing `*` lets the pattern match an address with a query string too.
      const releaseRequest = await holdRequests(page, `**/${path}*`);
      await reloadAndOpenScreen(page, open[0], open[1]);
      const fixedElement = page.getByText(fixedText, { exact: true }).last();
      await expect(fixedElement).toBeVisible();
      const lateElement = page.getByText(lateText).last();
      await expect(lateElement).toBeHidden();
      const skeletons = page.getByRole('progressbar').filter({ visible: true });
      const widths = await skeletons.evaluateAll((all) =>
        all.map((skeleton) => skeleton.getBoundingClientRect().width),
      );
      for (const width of widths) expect(width).toBeGreaterThan(20);
      // The box holds position and size, so a text that only grows fails as well. The second
      // measurement waits for the late text, because right after the release nothing has moved
      // yet.
      const before = await fixedElement.boundingBox();
      releaseRequest();
      await expect(lateElement).toBeVisible();
      expect(await fixedElement.boundingBox()).toEqual(before);
    });
  });
}

test.describe('while the settings load', () => {
  test.use({ signedInAs: '13800000001' });

  test('shows no switch for a privacy setting before its value has loaded', async ({ page }) => {
    const releaseRequest = await holdRequests(page, '**/privacy/settings');
    await reloadAndOpenScreen(page, 'Settings');
    const setting = { name: '允许通过手机号添加好友' };
    // The label has to be visible first: a count of 0 would also hold on a page that is still
    // blank.
    await expect(page.getByText(setting.name)).toBeVisible();
    await expect(page.getByRole('switch', setting)).toHaveCount(0);
    releaseRequest();
    await expect(page.getByRole('switch', setting)).toBeChecked();
  });
});
