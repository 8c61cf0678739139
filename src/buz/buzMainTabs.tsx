import type { ComponentType } from 'react';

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
    component: tab(() => import('./shop/Statistics').then((module) => module.Statistics), { heading: '数据统计' }),
  },
  {
    name: 'ShopManage',
    label: '店铺管理',
    icon: 'xdianpu',
    component: tab(() => import('./shop/ShopManage').then((module) => module.ShopManage), { heading: '店铺管理' }),
  },
  { name: 'Message', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: tab(() => import('./shell/BuzProfile').then((module) => module.BuzProfile), { tone: 'ink' }),
  },
];

const AGENT_TABS: Tabs = [
  {
    name: 'AgentHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab(() => import('./agent/AgentHome').then((module) => module.AgentHome), { heading: '代理商工作台' }),
  },
  {
    name: 'AgentShop',
    label: '店铺',
    icon: 'xdianpu',
    component: tab(() => import('./agent/shops/AgentShop').then((module) => module.AgentShop), { heading: '店铺管理' }),
  },
  {
    name: 'AgentStatistics',
    label: '统计面板',
    icon: 'chart',
    component: tab(() => import('./agent/figures/AgentStatistics').then((module) => module.AgentStatistics), {
      heading: '代理商统计',
    }),
  },
  {
    name: 'AgentProfile',
    label: '我的',
    icon: 'xwode',
    component: tab(() => import('./agent/AgentProfile').then((module) => module.AgentProfile), { tone: 'ink' }),
  },
];

const factoryTabs = (messages: ComponentType): Tabs => [
  {
    name: 'FactoryHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab(() => import('./factory/FactoryHome').then((module) => module.FactoryHome)),
  },
  {
    name: 'FactoryGoods',
    label: '商品',
    icon: 'xdianpu',
    component: tab(() => import('./factory/goods/FactoryGoods').then((module) => module.FactoryGoods)),
  },
  {
    name: 'FactoryOrders',
    label: '订单',
    icon: 'xbijijilu',
    component: tab(() => import('./factory/orders/FactoryOrders').then((module) => module.FactoryOrders)),
  },
  { name: 'FactoryMessages', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'FactoryProfile',
    label: '我的',
    icon: 'xwode',
    component: tab(() => import('./factory/FactoryProfile').then((module) => module.FactoryProfile)),
  },
];

/** The home of the business side: the tabs of the present role. */
export function buzMainTabs(messages: ScreenEntry): ScreenEntry {
  const merchant = merchantTabs(messages.component);
  const factory = factoryTabs(messages.component);

  function MerchantTabs() {
    const { unmuted } = useUnreadCounts();
    return <TabSet tabs={merchant} badges={{ Message: unmuted }} />;
  }

  return {
    title: '商家中心',
    component: function BuzMainTabs() {
      const { role } = useBuzRole();
      switch (role) {
        case 'merchant':
          return <MerchantTabs />;
        case 'agent':
          return <TabSet key={role} tabs={AGENT_TABS} />;
        case 'factory':
          return <TabSet key={role} tabs={factory} />;
      }
    },
  };
}
