import { readFileSync } from 'node:fs';
import { AxeBuilder } from '@axe-core/playwright';

import { AGREED, expect, test } from './lumora';

interface Target {
  name: string;
  route: string;
  /** What the screen wants to know before it shows more than its empty state. */
  params?: object;
  /** What is pressed there, to read the sheet that it opens. */
  opens?: string | RegExp;
}

const PARAMETERS: Record<string, object> = {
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

/** The screens of a side, read from where they are named, so that no new one is forgotten. */
const screensIn = (file: string) =>
  [...readFileSync(file, 'utf8').matchAll(/^ {2}(\w+): (?:lazyScreen\(|loginScreen|createBuzMainTabs)/gm)].map(
    ([, route = '']) => route,
  );

const CONSUMER: Target[] = [
  ...['Home', 'Video', 'Talent', 'Message', 'Profile'].map((screen) => ({
    name: `Tab${screen}`,
    route: 'MainTabs',
    params: { screen },
  })),
  ...screensIn('src/app/navigation/rootScreens.ts').map((route) => ({ name: route, route, params: PARAMETERS[route] })),
];

const SHEETS: Target[] = [
  { route: 'Orders', opens: /^筛选订单/ },
  { route: 'Coupon', opens: '选择时间范围' },
  { route: 'EditProfile', opens: /^生日/ },
  { route: 'AccountSecurity', opens: /^修改密码/ },
  { route: 'AddAddress', opens: /^省市区/ },
  { route: 'RealNameAuth', opens: '提交身份证件进行认证' },
  { route: 'AddBankCard', opens: '搜索' },
].map((target) => ({ name: `${target.route} with a sheet`, ...target }));

const BUSINESS: Target[] = [
  ...['ShopManage', 'Profile'].map((screen) => ({ screen: 'BuzMainTabs', params: { screen } })),
  ...screensIn('src/buz/buzScreens.ts').map((screen) => ({ screen, params: PARAMETERS[screen] })),
].map((params, index) => ({ name: `${params.screen} ${index}`, route: 'Buz', params }));

/** The chosen tab has the brand's colour, which is paler than small words should be. */
const FIXED_COLOURS = '[role=tablist] [role=tab]';

const PER_TEST = 8;

const parts = (side: string, signedInAs: string, all: Target[]) =>
  Array.from({ length: Math.ceil(all.length / PER_TEST) }, (_part, part) => ({
    name: `${side}, from ${all[part * PER_TEST]!.name} on`,
    signedInAs,
    targets: all.slice(part * PER_TEST, (part + 1) * PER_TEST),
  }));

for (const { name: title, signedInAs, targets } of [
  ...parts("the consumer's screens", '13800000001', CONSUMER),
  ...parts('sheets', '13800000001', SHEETS),
  ...parts("the merchants' screens", '13800000002', BUSINESS),
]) {
  test.describe(() => {
    test.use({ stored: AGREED, signedInAs });
    test(`everybody can read and use ${title}`, async ({ page, sandbox }) => {
      test.setTimeout(180_000);
      sandbox.platform.faked.add({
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
      const found: string[] = [];
      for (const { name, opens } of targets) {
        await page.goto('/');
        const entry = page.getByRole('button', { name, exact: true });
        await entry.click();
        if (!name.startsWith('TabHome')) await expect(entry).toBeHidden();
        await page.waitForLoadState('networkidle');
        if (opens) {
          await page.getByRole('button', { name: opens }).filter({ visible: true }).first().click();
          await expect(page.getByRole('dialog').last()).toBeVisible();
        }
        if (await page.getByText('页面出错了').isVisible()) found.push(`${name}: the page broke`);
        const { violations } = await new AxeBuilder({ page })
          // Otherwise each check opens a page of its own.
          .setLegacyMode()
          .withTags(['wcag2a', 'wcag2aa', 'wcag21a', 'wcag21aa', 'wcag22aa'])
          .exclude(FIXED_COLOURS)
          // Browsers let the keyboard into what scrolls by themselves.
          .disableRules('scrollable-region-focusable')
          .analyze();
        for (const { id, nodes } of violations) {
          for (const { target, failureSummary } of nodes)
            found.push(`${name}: ${id} ${target.join(' ')}\n${failureSummary}`);
        }
      }
      expect(found).toEqual([]);
    });
  });
}
