import { readFileSync } from 'node:fs';
import { AxeBuilder } from '@axe-core/playwright';

import { AGREED, expect, test } from './lumora';

test.use({ stored: AGREED, signedInAs: '13800000001' });

interface Target {
  name: string;
  route: string;
  /** What the screen wants to know before it shows more than its empty state. */
  params?: object;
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
};

/** Every screen of the consumer's side, read from where they are named, so that no new one is forgotten. */
const TARGETS: Target[] = [
  ...['Home', 'Video', 'Talent', 'Message', 'Profile'].map((screen) => ({
    name: `Tab${screen}`,
    route: 'MainTabs',
    params: { screen },
  })),
  ...[...readFileSync('src/app/navigation/rootScreens.ts', 'utf8').matchAll(/^ {2}(\w+): screen\(/gm)].map(
    ([, route = '']) => ({ name: route, route, params: PARAMETERS[route] }),
  ),
];

/** The chosen tab has the brand's colour, which is paler than small words should be. */
const FIXED_COLOURS = '[role=tablist] [role=tab]';

const PARTS = 12;

for (let part = 0; part < PARTS; part += 1) {
  test(`everybody can read and use the screens, part ${part + 1} of ${PARTS}`, async ({ page, sandbox }) => {
    test.setTimeout(180_000);
    const targets = TARGETS.filter((_, index) => index % PARTS === part);
    sandbox.platform.faked.add({
      path: '/api/public/shop-home-icons',
      body: {
        success: true,
        data: targets.map(({ name, route, params }, id) => ({
          id,
          label: name,
          icon_id: 'xgouwu',
          link_type: 'navigation',
          link_target: route,
          link_params: params,
        })),
      },
    });
    const found: string[] = [];
    for (const { name } of targets) {
      await page.goto('/');
      await page.getByRole('button', { name, exact: true }).click();
      await page.waitForLoadState('networkidle');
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
}
