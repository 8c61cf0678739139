import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ComponentType } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { GlyphName } from '../../components/icons/glyphs';
import { comingSoonTab, tab } from '../../components/navigation/screen';
import { TabBarIconWithBadge } from '../../components/navigation/TabBarIconWithBadge';
import { tabBarColors } from '../../components/navigation/theme';
import { CrashGuard } from '../../components/page/CrashGuard';
import { space } from '../../components/tokens';
import { Home } from '../../screens/home/Home';
import type { MainTabsParamList } from '../../services/navigation/routes';
import { useUnreadCounts } from '../../services/unread/useUnreadCounts';

const Tab = createBottomTabNavigator<MainTabsParamList>();

interface TabEntry {
  name: keyof MainTabsParamList;
  label: string;
  icon: GlyphName;
  component: ComponentType;
}

const TABS: TabEntry[] = [
  { name: 'Home', label: '首页', icon: 'xa-3shouyeB', component: Home },
  { name: 'Video', label: '视频', icon: 'xbofang', component: comingSoonTab('视频') },
  { name: 'Talent', label: '达人广场', icon: 'xdaren1', component: comingSoonTab('达人广场') },
  { name: 'Message', label: '消息', icon: 'xxiaoxi-zhihui', component: comingSoonTab('消息') },
  {
    name: 'Profile',
    label: '我的',
    icon: 'xwode',
    component: tab(() => import('../../screens/profile/Profile').then((module) => module.Profile)),
  },
];

/** Room for a glyph and its word, above what the phone keeps for itself. */
const BAR_HEIGHT = 58;

/** The consumer's home. */
export function TabNavigator() {
  const { bottom } = useSafeAreaInsets();
  const unread = useUnreadCounts();
  const badges: Partial<Record<keyof MainTabsParamList, number>> = {
    Message: unread.messages,
    Profile: unread.service,
  };
  return (
    <Tab.Navigator
      screenLayout={({ children }) => <CrashGuard>{children}</CrashGuard>}
      screenOptions={{
        headerShown: false,
        tabBarActiveTintColor: tabBarColors.active,
        tabBarInactiveTintColor: tabBarColors.inactive,
        tabBarStyle: {
          height: BAR_HEIGHT + bottom,
          paddingTop: space.xs,
          backgroundColor: tabBarColors.ground,
          borderTopColor: tabBarColors.line,
        },
        tabBarLabelStyle: { fontSize: 12 },
      }}
    >
      {TABS.map(({ name, label, icon, component }) => (
        <Tab.Screen
          key={name}
          name={name}
          component={component}
          options={{
            title: label,
            tabBarLabel: label,
            tabBarIcon: ({ color, size, focused }) => (
              <TabBarIconWithBadge name={icon} color={color} size={size} badgeCount={badges[name]} open={focused} />
            ),
          }}
        />
      ))}
    </Tab.Navigator>
  );
}
