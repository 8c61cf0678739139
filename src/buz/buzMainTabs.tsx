/*
 * Shows the tab bar of the business side and picks its tabs by role. `createBuzMainTabs` builds
 * the merchant and factory lists once around the messages screen it is given; the agent list is a
 * constant, because it has no messages tab. On each render, `BuzMainTabs` reads the role and the
 * unread counts and passes the matching list to `BottomTabs`.
 */
import type { ComponentType } from 'react';

import { BottomTabs, type TabEntry } from '../components/navigation/BottomTabs';
import { lazyTab, type ScreenEntry } from '../components/navigation/lazyScreen';
import type { BuzMainTabsParamList } from '../services/navigation/businessRoutes';
import { useUnreadCounts } from '../services/unread/useUnreadCounts';
import { useBuzRole } from './common/useBuzRole';

type Tabs = TabEntry<keyof BuzMainTabsParamList>[];

/**
 * The messages screen comes in as a finished component, while the other tabs hand `lazyTab` a
 * function that imports their module.
 */
const createMerchantTabs = (messages: ComponentType): Tabs => [
  {
    name: 'Home',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: lazyTab('Statistics', () => import('./shop/Statistics'), { headerTitle: '数据统计' }),
  },
  {
    name: 'ShopManage',
    label: '店铺管理',
    icon: 'xdianpu',
    component: lazyTab('ShopManage', () => import('./shop/ShopManage'), { headerTitle: '店铺管理' }),
  },
  { name: 'Message', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: lazyTab('BuzProfile', () => import('./shell/BuzProfile'), { tone: 'ink' }),
  },
];

const AGENT_TABS: Tabs = [
  {
    name: 'AgentHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: lazyTab('AgentHome', () => import('./agent/AgentHome'), { headerTitle: '代理商工作台' }),
  },
  {
    name: 'AgentShop',
    label: '店铺',
    icon: 'xdianpu',
    component: lazyTab('AgentShop', () => import('./agent/shops/AgentShop'), { headerTitle: '店铺管理' }),
  },
  {
    name: 'AgentStatistics',
    label: '统计面板',
    icon: 'chart',
    component: lazyTab('AgentStatistics', () => import('./agent/statistics/AgentStatistics'), {
      headerTitle: '代理商统计',
    }),
  },
  {
    name: 'AgentProfile',
    label: '我的',
    icon: 'xwode',
    component: lazyTab('AgentProfile', () => import('./agent/AgentProfile'), { tone: 'ink' }),
  },
];

const createFactoryTabs = (messages: ComponentType): Tabs => [
  {
    name: 'FactoryHome',
    label: '首页',
    icon: 'xa-3shouyeB',
    component: lazyTab('FactoryHome', () => import('./factory/FactoryHome')),
  },
  {
    name: 'FactoryGoods',
    label: '商品',
    icon: 'xdianpu',
    component: lazyTab('FactoryGoods', () => import('./factory/goods/FactoryGoods')),
  },
  {
    name: 'FactoryOrders',
    label: '订单',
    icon: 'xbijijilu',
    component: lazyTab('FactoryOrders', () => import('./factory/orders/FactoryOrders')),
  },
  { name: 'FactoryMessages', label: '消息', icon: 'xxiaoxi-zhihui', component: messages },
  {
    name: 'FactoryProfile',
    label: '我的',
    icon: 'xwode',
    component: lazyTab('FactoryProfile', () => import('./factory/FactoryProfile')),
  },
];

/** Creates the home screen of the business side. Its tabs depend on the user's role. */
export function createBuzMainTabs(messages: ScreenEntry): ScreenEntry {
  // Both lists are built outside the component, so that the tab components keep their identity.
  // React unmounts a component whose type changes, so lists built during a render could lose the
  // state of the open tabs.
  const merchant = createMerchantTabs(messages.component);
  const factory = createFactoryTabs(messages.component);

  return {
    title: '商家中心',
    component: function BuzMainTabs() {
      const { role } = useBuzRole();
      const { messages: unread, service } = useUnreadCounts();
      // Both hooks run before the role is examined, since React needs the same hooks in the same
      // order on each render.
      switch (role) {
        case 'merchant':
          // The key makes React mount a new tab bar when the role changes, so no state of the old
          // role's tabs is carried over. The badges are keyed by tab name.
          return <BottomTabs key={role} tabs={merchant} badges={{ Message: unread, Profile: service }} />;
        case 'agent':
          // Without a messages tab, only the `service` count has a place here.
          return <BottomTabs key={role} tabs={AGENT_TABS} badges={{ AgentProfile: service }} />;
        case 'factory':
          return <BottomTabs key={role} tabs={factory} />;
      }
    },
  };
}
