import { AGREEMENT_ACCEPTED, expect, holdRequests, reloadAndOpenScreen, test } from './fixtures';

test.use({ initialStorage: AGREEMENT_ACCEPTED, contextOptions: { reducedMotion: 'reduce' } });

const tab = (screen: string) => ['Buz', { screen: 'BuzMainTabs', params: { screen } }] as const;

/**
 * For each page: the element `stays` must not move when the response to `path` arrives, although the element `brings`
 * then appears above or beside it.
 */
const CASES = [
  {
    userPhone: '13800000002',
    open: tab('Profile'),
    path: 'buz/merchant-account',
    stays: '申请记录资料',
    brings: /免税服务/,
  },
  { userPhone: '13800000002', open: tab('ShopManage'), path: 'shop-categories', stays: '营业中', brings: '餐饮美食' },
  {
    userPhone: '13800000002',
    open: ['Buz', { screen: 'WalletDetails' }],
    path: 'buz/wallet-transactions',
    stays: '交易记录',
    brings: /已加载 \d+ 条/,
  },
  {
    userPhone: '13800000001',
    open: ['ShopSimpleDetail', { shopId: '275001' }],
    path: 'public/shops/275001',
    stays: '查看店铺资质',
    brings: /花果街2号/,
  },
  { userPhone: '13800000001', open: ['MyQRCode'], path: 'user/profile', stays: '立即刷新', brings: '林晓雨' },
] as const;

for (const { userPhone, open, path, stays, brings } of CASES) {
  test.describe(() => {
    test.use({ signedInAs: userPhone });

    test(`"${stays}" stays under the finger while ${path} is on its way`, async ({ page }) => {
      const releaseRequest = await holdRequests(page, `**/${path}*`);
      await reloadAndOpenScreen(page, open[0], open[1]);
      const button = page.getByText(stays, { exact: true }).last();
      await expect(button).toBeVisible();
      const news = page.getByText(brings).last();
      await expect(news).toBeHidden();
      const shapes = page.getByRole('progressbar').filter({ visible: true });
      const widths = await shapes.evaluateAll((all) => all.map((shape) => shape.getBoundingClientRect().width));
      for (const width of widths) expect(width).toBeGreaterThan(20);
      const before = await button.boundingBox();
      releaseRequest();
      await expect(news).toBeVisible();
      expect(await button.boundingBox()).toEqual(before);
    });
  });
}

test.describe('a setting that nobody knows yet', () => {
  test.use({ signedInAs: '13800000001' });

  test('is neither on nor off', async ({ page }) => {
    const releaseRequest = await holdRequests(page, '**/privacy/settings');
    await reloadAndOpenScreen(page, 'Settings');
    const setting = { name: '允许通过手机号添加好友' };
    await expect(page.getByText(setting.name)).toBeVisible();
    await expect(page.getByRole('switch', setting)).toHaveCount(0);
    releaseRequest();
    await expect(page.getByRole('switch', setting)).toBeChecked();
  });
});
