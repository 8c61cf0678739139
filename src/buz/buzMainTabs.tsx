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
    component: tab('Statistics', () => import('./shop/Statistics'), { heading: '数据统计' }),
  },
  {
    name: 'ShopManage',
    label: '店铺管理',
    icon: 'xdianpu',
    component: tab('ShopManage', () => import('./shop/ShopManage'), { heading: '店铺管理' }),
  },
  { name: 'Message', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: tab('BuzProfile', () => import('./shell/BuzProfile'), { tone: 'ink' }),
  },
];

const AGENT_TABS: Tabs = [
  {
    name: 'AgentHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab('AgentHome', () => import('./agent/AgentHome'), { heading: '代理商工作台' }),
  },
  {
    name: 'AgentShop',
    label: '店铺',
    icon: 'xdianpu',
    component: tab('AgentShop', () => import('./agent/shops/AgentShop'), { heading: '店铺管理' }),
  },
  {
    name: 'AgentStatistics',
    label: '统计面板',
    icon: 'chart',
    component: tab('AgentStatistics', () => import('./agent/figures/AgentStatistics'), {
      heading: '代理商统计',
    }),
  },
  {
    name: 'AgentProfile',
    label: '我的',
    icon: 'xwode',
    component: tab('AgentProfile', () => import('./agent/AgentProfile'), { tone: 'ink' }),
  },
];

const factoryTabs = (messages: ComponentType): Tabs => [
  {
    name: 'FactoryHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: tab('FactoryHome', () => import('./factory/FactoryHome')),
  },
  {
    name: 'FactoryGoods',
    label: '商品',
    icon: 'xdianpu',
    component: tab('FactoryGoods', () => import('./factory/goods/FactoryGoods')),
  },
  {
    name: 'FactoryOrders',
    label: '订单',
    icon: 'xbijijilu',
    component: tab('FactoryOrders', () => import('./factory/orders/FactoryOrders')),
  },
  { name: 'FactoryMessages', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'FactoryProfile',
    label: '我的',
    icon: 'xwode',
    component: tab('FactoryProfile', () => import('./factory/FactoryProfile')),
  },
];

/** The home of the business side: the tabs of the present role. */
export function buzMainTabs(messages: ScreenEntry): ScreenEntry {
  const merchant = merchantTabs(messages.component);
  const factory = factoryTabs(messages.component);

  return {
    title: '商家中心',
    component: function BuzMainTabs() {
      const { role } = useBuzRole();
      const { messages: unread, service } = useUnreadCounts();
      switch (role) {
        case 'merchant':
          return <TabSet key={role} tabs={merchant} badges={{ Message: unread, Profile: service }} />;
        case 'agent':
          return <TabSet key={role} tabs={AGENT_TABS} badges={{ AgentProfile: service }} />;
        case 'factory':
          return <TabSet key={role} tabs={factory} />;
      }
    },
  };
}
