import { tab } from '../../components/navigation/screen';
import { TabSet, type TabEntry } from '../../components/navigation/TabSet';
import { Home } from '../../screens/home/Home';
import { useHeldTexts } from '../../services/customerService/heldTexts';
import type { MainTabsParamList } from '../../services/navigation/routes';
import { useUnreadCounts } from '../../services/unread/useUnreadCounts';

export const TABS: TabEntry<keyof MainTabsParamList>[] = [
  { name: 'Home', label: '首页', icon: 'xa-3shouyeB', component: Home },
  {
    name: 'Video',
    label: '视频',
    icon: 'xbofang',
    component: tab('VideoDetail', () => import('../../screens/videos/pager/VideoDetail'), {
      tone: 'dark',
    }),
    underBar: true,
  },
  {
    name: 'Talent',
    label: '达人广场',
    icon: 'xdaren1',
    component: tab('Talent', () => import('../../screens/campaigns/Talent'), { tone: 'white' }),
  },
  {
    name: 'Message',
    label: '消息',
    icon: 'xxiaoxi-zhihui',
    component: tab('MessageTab', () => import('../../screens/chat/messages/MessageTab'), {
      tone: 'white',
    }),
  },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: tab('Profile', () => import('../../screens/profile/Profile')),
  },
];

/** The consumer's home. */
export function TabNavigator() {
  const { messages, service } = useUnreadCounts();
  useHeldTexts();
  return <TabSet tabs={TABS} badges={{ Message: messages, Profile: service }} />;
}
