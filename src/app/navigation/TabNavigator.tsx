/*
 * Builds the consumer side's tab bar from one list, with Home imported directly and the other tabs
 * through lazyTab. The list also serves outside the bar: RootStack registers its labels as screen
 * titles, and rootScreens takes its Message component for the business side.
 */
import { BottomTabs, type TabEntry } from '../../components/navigation/BottomTabs';
import { lazyTab } from '../../components/navigation/lazyScreen';
import { Home } from '../../screens/home/Home';
import type { MainTabsParamList } from '../../services/navigation/routes';
import { useUnreadCounts } from '../../services/unread/useUnreadCounts';

/**
 * The Message entry must keep its name, because rootScreens looks it up while loading and would
 * throw without it.
 */
export const TABS: TabEntry<keyof MainTabsParamList>[] = [
  { name: 'Home', label: '首页', icon: 'xa-3shouyeB', component: Home },
  {
    name: 'Video',
    label: '视频',
    icon: 'xbofang',
    component: lazyTab('VideoDetail', () => import('../../screens/videos/pager/VideoDetail'), {
      tone: 'dark',
    }),
    isUnderTabBar: true,
  },
  {
    name: 'Talent',
    label: '达人广场',
    icon: 'xdaren1',
    component: lazyTab('Talent', () => import('../../screens/campaigns/Talent'), { tone: 'white' }),
  },
  {
    name: 'Message',
    label: '消息',
    icon: 'xxiaoxi-zhihui',
    component: lazyTab('MessageTab', () => import('../../screens/chat/messages/MessageTab'), {
      tone: 'white',
    }),
  },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: lazyTab('Profile', () => import('../../screens/profile/Profile')),
  },
];

/** The consumer's home page with the tab bar. */
export function TabNavigator() {
  // Badge keys must equal tab names, so the service count appears on Profile, which has no count
  // of its own.
  const { messages, service } = useUnreadCounts();
  return <BottomTabs tabs={TABS} badges={{ Message: messages, Profile: service }} />;
}
