/*
 * Builds a bottom tab navigator from a list of entries. The entry's name links everything: it is
 * the route name, the key into `badges`, and what the `screen` parameter of `MainTabs` is compared
 * with. Pages inside the tabs can hide the bar through `HideBarContext`, which hands them the
 * setter of a state kept here.
 */
import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { useState, type ComponentType } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { tabsUnderLayers } from '../../services/navigation/backSteps';
import { useParams } from '../../services/navigation/useParams';
import { AppText } from '../base/AppText';
import type { GlyphName } from '../icons/glyphs';
import { CrashGuard } from '../page/CrashGuard';
import { space } from '../tokens';
import { OfOnePerson } from './OfOnePerson';
import { Scene, tabSetOptions } from './Scene';
import { HideBarContext, useBarHeight } from './tabBar';
import { TabBarIconWithBadge } from './TabBarIconWithBadge';
import { tabBarColors } from './theme';

const Tab = createBottomTabNavigator();

export interface TabEntry<Name extends string = string> {
  name: Name;
  label: string;
  icon: GlyphName;
  component: ComponentType;
  /** The bar lies over the page, which may hide it. */
  underBar?: boolean;
}

/**
 * Both fields share `Name`, so the keys of `badges` are checked against the names of the tabs.
 */
interface Props<Name extends string> {
  tabs: TabEntry<Name>[];
  badges?: Partial<Record<Name, number>>;
}

/** A home with its tab bar: the consumer's, and one for each role of the business side. */
export function TabSet<Name extends string>({ tabs, badges = {} }: Props<Name>) {
  const { bottom } = useSafeAreaInsets();
  // One flag serves the whole set, but only tabs with `underBar` read it, so the bar of the other
  // tabs stays visible whatever a page sets.
  const [hidden, setHidden] = useState(false);
  // "Back" returns to the tab that was opened first, and leaves from there: it passes none that nobody opened.
  const { screen } = useParams('MainTabs');
  // The state initializer runs once, so a later change of the parameter doesn't move the tab that
  // "back" returns to. A name that isn't among `tabs` gives undefined, and the navigator then
  // starts with the first tab.
  const [first] = useState(() => tabs.find(({ name }) => name === screen)?.name);
  // The height is set explicitly, so it must include the safe area: an inset of 34 makes the bar
  // 34 higher. A screen's own `tabBarStyle` replaces the one in `screenOptions`, which is why tabs
  // with `underBar` list this object again before their own styles.
  const bar = {
    height: useBarHeight() + bottom,
    paddingTop: space.xs,
    backgroundColor: tabBarColors.ground,
    borderTopColor: tabBarColors.line,
  };
  return (
    <HideBarContext value={setHidden}>
      <Tab.Navigator
        {...tabSetOptions}
        initialRouteName={first}
        backBehavior="initialRoute"
        UNSTABLE_router={tabsUnderLayers}
        screenLayout={({ children }) => (
          <Scene>
            <CrashGuard>
              <OfOnePerson>{children}</OfOnePerson>
            </CrashGuard>
          </Scene>
        )}
        screenOptions={{
          headerShown: false,
          tabBarActiveTintColor: tabBarColors.active,
          tabBarInactiveTintColor: tabBarColors.inactive,
          tabBarStyle: bar,
        }}
      >
        {tabs.map(({ name, label, icon, component, underBar }) => (
          <Tab.Screen
            key={name}
            name={name}
            component={component}
            options={{
              title: label,
              // `color` comes last in the style, so the navigator's active or inactive tint wins.
              // The spoken label below adds the count: 3 gives the label followed by "，3 条未读",
              // while 0 or a missing entry leaves the label alone.
              tabBarLabel: ({ color }) => (
                <AppText kind="caption" numberOfLines={1} style={[styles.label, { color }]}>
                  {label}
                </AppText>
              ),
              tabBarAccessibilityLabel: badges[name] ? `${label}，${badges[name]} 条未读` : label,
              ...(underBar && { tabBarStyle: [bar, styles.over, hidden && styles.hidden] }),
              tabBarIcon: ({ color, size, focused }) => (
                <TabBarIconWithBadge name={icon} color={color} size={size} badgeCount={badges[name]} open={focused} />
              ),
            }}
          />
        ))}
      </Tab.Navigator>
    </HideBarContext>
  );
}

const styles = StyleSheet.create({
  // Four larger signs on a small phone need some of the room that the tab keeps beside them.
  label: { marginHorizontal: -space.xs },
  over: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  hidden: { display: 'none' },
});
