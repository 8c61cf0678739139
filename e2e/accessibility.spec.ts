import { readFileSync } from 'node:fs';
import { AxeBuilder } from '@axe-core/playwright';

import { AGREEMENT_ACCEPTED, expect, test } from './fixtures';

interface Target {
  name: string;
  route: string;
  /** Route parameters that the screen needs to show more than its empty state. */
  params?: object;
  /** Button that opens a bottom sheet on this screen. The test then checks that sheet, too. */
  sheetButton?: string | RegExp;
}

const SCREEN_PARAMS: Record<string, object> = {
  ShopSimpleDetail: { shopId: '275001' },
  PlateListPage: { plateKey: '1', plateName: '美食' },
  SingleChat: { userId: 'person-he', nickname: '何一鸣' },
  GroupChat: { groupId: 'noodles', groupName: '贵阳嗦粉地图' },
  ChatSettings: { userId: 'person-xu', nickname: '许佳宁' },
  UnifiedWithdraw: { role: 'consumer' },
  UnifiedWithdrawRecords: { role: 'consumer' },
  DrGroupBuyDetail: { orderId: 20418 },
  DrCutOneDetail: { orderId: 30601 },
  VideoAuthorProfile: { authorUuid: 'person-azhe' },
  VideoAuthorRelations: { authorUuid: 'person-azhe' },
  MemberLevelUpgradeActivity: { activityUuid: 'race-1' },
  DiamondExchange: { productUuid: 'good-2' },
  ShopOfflineOrderDetail: { order: { id: 1, orderNumber: 'LM1', orderStatus: 1, amount: 86, wechatAmount: 86 } },
  ShopOrders: { initialOrderId: '6' },
  LogisticsDetail: { orderNumber: '2025012009150002', logisticsCompany: '顺丰速运', logisticsNumber: 'SF102938' },
};

/** Reads the names of all screens from the file that registers them, so that the test covers new screens, too. */
const getScreenNames = (file: string) =>
  [...readFileSync(file, 'utf8').matchAll(/^ {2}(\w+): (?:lazyScreen\(|loginScreen|createBuzMainTabs)/gm)].map(
    ([, route = '']) => route,
  );

const CONSUMER_SCREENS: Target[] = [
  ...['Home', 'Video', 'Talent', 'Message', 'Profile'].map((screen) => ({
    name: `Tab${screen}`,
    route: 'MainTabs',
    params: { screen },
  })),
  ...getScreenNames('src/app/navigation/rootScreens.ts').map((route) => ({
    name: route,
    route,
    params: SCREEN_PARAMS[route],
  })),
];

const SHEET_TARGETS: Target[] = [
  { route: 'Orders', sheetButton: /^筛选订单/ },
  { route: 'Coupon', sheetButton: '选择时间范围' },
  { route: 'EditProfile', sheetButton: /^生日/ },
  { route: 'AccountSecurity', sheetButton: /^修改密码/ },
  { route: 'AddAddress', sheetButton: /^省市区/ },
  { route: 'RealNameAuth', sheetButton: '提交身份证件进行认证' },
  { route: 'AddBankCard', sheetButton: '搜索' },
].map((target) => ({ name: `the sheet of ${target.route}`, ...target }));

const BUSINESS_SCREENS: Target[] = [
  ...['ShopManage', 'Profile'].map((screen) => ({ screen: 'BuzMainTabs', params: { screen } })),
  ...getScreenNames('src/buz/buzScreens.ts').map((screen) => ({ screen, params: SCREEN_PARAMS[screen] })),
].map((params, index) => ({ name: `${params.screen} ${index}`, route: 'Buz', params }));

/**
 * Tabs aren't checked: the selected one has the brand's colour, whose contrast is too low for small text. The design
 * requires this colour.
 */
const TABS_WITH_BRAND_COLOUR = '[role=tablist] [role=tab]';

const SCREENS_PER_TEST = 8;

const splitIntoTests = (side: string, signedInAs: string, all: Target[]) =>
  Array.from({ length: Math.ceil(all.length / SCREENS_PER_TEST) }, (_part, part) => ({
    name: `${side}, starting with ${all[part * SCREENS_PER_TEST]!.name}`,
    signedInAs,
    targets: all.slice(part * SCREENS_PER_TEST, (part + 1) * SCREENS_PER_TEST),
  }));

for (const { name: screens, signedInAs, targets } of [
  ...splitIntoTests('consumer screens', '13800000001', CONSUMER_SCREENS),
  ...splitIntoTests('bottom sheets', '13800000001', SHEET_TARGETS),
  ...splitIntoTests('merchant screens', '13800000002', BUSINESS_SCREENS),
]) {
  test.describe(() => {
    test.use({ initialStorage: AGREEMENT_ACCEPTED, signedInAs });
    test(`passes the accessibility check on ${screens}`, async ({ page, sandbox }) => {
      test.setTimeout(180_000);
      sandbox.server.fakeReplies.add({
        path: '/api/public/shop-home-icons',
        body: {
          success: true,
          data: targets.map(({ name: label, route, params }, id) => ({
            id,
            label,
            icon_id: 'xgouwu',
            link_type: 'navigation',
            link_target: route,
            link_params: params,
          })),
        },
      });
      const problems: string[] = [];
      for (const { name, sheetButton } of targets) {
        await page.goto('/');
        const icon = page.getByRole('button', { name, exact: true });
        await icon.click();
        if (!name.startsWith('TabHome')) await expect(icon).toBeHidden();
        await page.waitForLoadState('networkidle');
        if (sheetButton) {
          await page.getByRole('button', { name: sheetButton }).filter({ visible: true }).first().click();
          await expect(page.getByRole('dialog').last()).toBeVisible();
        }
        if (await page.getByText('页面出错了').isVisible()) problems.push(`${name}: the screen crashed`);
        const { violations } = await new AxeBuilder({ page })
          // Use the legacy mode: without it, each check would open another page.
          .setLegacyMode()
          .withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'])
          .exclude(TABS_WITH_BRAND_COLOUR)
          // Turn this rule off: it reports scrollable areas that can't have the focus, but browsers let the keyboard
          // scroll them anyway.
          .disableRules('scrollable-region-focusable')
          .analyze();
        for (const { id, nodes } of violations) {
          for (const { target, failureSummary } of nodes)
            problems.push(`${name}: ${id} ${target.join(' ')}\n${failureSummary}`);
        }
      }
      expect(problems).toEqual([]);
    });
  });
}
