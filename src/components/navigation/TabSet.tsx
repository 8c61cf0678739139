import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import type { ComponentType } from 'react';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import type { GlyphName } from '../icons/glyphs';
import { CrashGuard } from '../page/CrashGuard';
import { space } from '../tokens';
import { TabBarIconWithBadge } from './TabBarIconWithBadge';
import { tabBarColors } from './theme';

const Tab = createBottomTabNavigator();

export interface TabEntry<Name extends string = string> {
  name: Name;
  label: string;
  icon: GlyphName;
  component: ComponentType;
}

interface Props<Name extends string> {
  tabs: TabEntry<Name>[];
  badges?: Partial<Record<Name, number>>;
}

/** Room for a glyph and its word, above what the phone keeps for itself. */
const BAR_HEIGHT = 58;

/** A home with its tab bar: the consumer's, and one for each role of the business side. */
export function TabSet<Name extends string>({ tabs, badges = {} }: Props<Name>) {
  const { bottom } = useSafeAreaInsets();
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
      {tabs.map(({ name, label, icon, component }) => (
        <Tab.Screen
          key={name}
          name={name}
          component={component}
          options={{
            title: label,
            tabBarLabel: label,
            tabBarAccessibilityLabel: badges[name] ? `${label}，${badges[name]} 条未读` : label,
            tabBarIcon: ({ color, size, focused }) => (
              <TabBarIconWithBadge name={icon} color={color} size={size} badgeCount={badges[name]} open={focused} />
            ),
          }}
        />
      ))}
    </Tab.Navigator>
  );
}
