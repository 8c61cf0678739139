import type { ComponentType } from 'react';

import { OfOnePerson } from '../components/navigation/OfOnePerson';
import { tab, type ScreenEntry } from '../components/navigation/screen';
import { TabSet, type TabEntry } from '../components/navigation/TabSet';
import type { BuzMainTabsParamList } from '../services/navigation/businessRoutes';
import { useUnreadCounts } from '../services/unread/useUnreadCounts';
import { useBuzRole } from './common/useBuzRole';

type Tabs = TabEntry<keyof BuzMainTabsParamList>[];

const merchantTabs = (messages: ComponentType): Tabs => [
  {
    name: 'Home',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab({ parts: [148, 72, 280], heading: '数据统计' }, () =>
      import('./shop/Statistics').then((module) => module.Statistics),
    ),
  },
  {
    name: 'ShopManage',
    label: '店铺管理',
    icon: 'xdianpu',
    component: tab({ parts: ['cards'], heading: '店铺管理' }, () =>
      import('./shop/ShopManage').then((module) => module.ShopManage),
    ),
  },
  { name: 'Message', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: tab({ tone: 'ink', parts: ['inkHead', 'settings'] }, () =>
      import('./shell/BuzProfile').then((module) => module.BuzProfile),
    ),
  },
];

const AGENT_TABS: Tabs = [
  {
    name: 'AgentHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab({ parts: ['cards'], heading: '代理商工作台' }, () =>
      import('./agent/AgentHome').then((module) => module.AgentHome),
    ),
  },
  {
    name: 'AgentShop',
    label: '店铺',
    icon: 'xdianpu',
    component: tab({ parts: ['cards'], heading: '店铺管理' }, () =>
      import('./agent/shops/AgentShop').then((module) => module.AgentShop),
    ),
  },
  {
    name: 'AgentStatistics',
    label: '统计面板',
    icon: 'chart',
    component: tab({ parts: [148, 280], heading: '代理商统计' }, () =>
      import('./agent/figures/AgentStatistics').then((module) => module.AgentStatistics),
    ),
  },
  {
    name: 'AgentProfile',
    label: '我的',
    icon: 'xwode',
    component: tab({ tone: 'ink', parts: ['inkHead', 'settings'] }, () =>
      import('./agent/AgentProfile').then((module) => module.AgentProfile),
    ),
  },
];

const factoryTabs = (messages: ComponentType): Tabs => [
  {
    name: 'FactoryHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab({ parts: ['cards'] }, () => import('./factory/FactoryHome').then((module) => module.FactoryHome)),
  },
  {
    name: 'FactoryGoods',
    label: '商品',
    icon: 'xdianpu',
    component: tab({ parts: ['cards'] }, () =>
      import('./factory/goods/FactoryGoods').then((module) => module.FactoryGoods),
    ),
  },
  {
    name: 'FactoryOrders',
    label: '订单',
    icon: 'xbijijilu',
    component: tab({ parts: ['cards'] }, () =>
      import('./factory/orders/FactoryOrders').then((module) => module.FactoryOrders),
    ),
  },
  { name: 'FactoryMessages', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'FactoryProfile',
    label: '我的',
    icon: 'xwode',
    component: tab({ parts: ['cards'] }, () =>
      import('./factory/FactoryProfile').then((module) => module.FactoryProfile),
    ),
  },
];

/** The home of the business side: the tabs of the present role, or the entrance for whoever has yet to choose one. */
export function buzMainTabs(messages: ScreenEntry, { component: Entrance }: ScreenEntry): ScreenEntry {
  const merchant = merchantTabs(messages.component);
  const factory = factoryTabs(messages.component);

  function MerchantTabs() {
    const { unmuted } = useUnreadCounts();
    return <TabSet tabs={merchant} badges={{ Message: unmuted }} />;
  }

  return {
    title: '商家中心',
    outlivesPeople: true,
    component: function BuzMainTabs() {
      const { role } = useBuzRole();
      switch (role) {
        case 'merchant':
          return <MerchantTabs />;
        case 'agent':
          return <TabSet key={role} tabs={AGENT_TABS} />;
        case 'factory':
          return <TabSet key={role} tabs={factory} />;
        default:
          return (
            <OfOnePerson>
              <Entrance />
            </OfOnePerson>
          );
      }
    },
  };
}
