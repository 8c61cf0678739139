import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { CommonActions } from '@react-navigation/native';
import { useState, type ComponentType } from 'react';
import { StyleSheet } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { browserTabRouter } from '../../services/navigation/browserBack';
import { useParams } from '../../services/navigation/useParams';
import { AppText } from '../base/AppText';
import type { IconName } from '../icons/iconShapes';
import { ErrorBoundary } from '../page/ErrorBoundary';
import { space } from '../tokens';
import { ResetOnUserSwitch } from './ResetOnUserSwitch';
import { bottomTabsOptions, ScreenContainer } from './ScreenContainer';
import { HideTabBarContext, useTabBarHeight } from './tabBar';
import { TabBarIconWithBadge } from './TabBarIconWithBadge';
import { tabBarColors } from './theme';

const Tab = createBottomTabNavigator();

export interface TabEntry<Name extends string = string> {
  name: Name;
  label: string;
  icon: IconName;
  component: ComponentType;
  /** Whether the page extends behind the tab bar. Such a page may hide the bar with `useHideTabBar`. */
  isUnderTabBar?: boolean;
}

interface Props<Name extends string> {
  tabs: TabEntry<Name>[];
  badges?: Partial<Record<Name, number>>;
}

/** The home page with its tab bar. There is one for customers, and one for each role on the business side. */
export function BottomTabs<Name extends string>({ tabs, badges = {} }: Props<Name>) {
  const { bottom } = useSafeAreaInsets();
  const [hidden, setHidden] = useState(false);
  // "Back" returns to the tab that was opened first, and leaves the home page from there. It never opens a tab that the
  // user hasn't opened.
  const { screen } = useParams('MainTabs');
  const [initialTab] = useState(() => tabs.find(({ name }) => name === screen)?.name);
  const barStyle = {
    height: useTabBarHeight() + bottom,
    paddingTop: space.xs,
    backgroundColor: tabBarColors.background,
    borderTopColor: tabBarColors.border,
  };
  return (
    <HideTabBarContext value={setHidden}>
      <Tab.Navigator
        {...bottomTabsOptions}
        initialRouteName={initialTab}
        backBehavior="initialRoute"
        UNSTABLE_router={browserTabRouter}
        screenLayout={({ children }) => (
          <ScreenContainer>
            <ErrorBoundary>
              <ResetOnUserSwitch>{children}</ResetOnUserSwitch>
            </ErrorBoundary>
          </ScreenContainer>
        )}
        screenOptions={{
          headerShown: false,
          tabBarActiveTintColor: tabBarColors.active,
          tabBarInactiveTintColor: tabBarColors.inactive,
          tabBarStyle: barStyle,
        }}
      >
        {tabs.map(({ name, label, icon, component, isUnderTabBar }) => (
          <Tab.Screen
            key={name}
            name={name}
            component={component}
            // A press of more than half a second counts as a long press, and wouldn't open the tab by itself.
            listeners={({ navigation, route }) => ({
              tabLongPress: () => navigation.dispatch(CommonActions.navigate(name, route.params)),
            })}
            options={{
              title: label,
              tabBarLabel: ({ color }) => (
                <AppText kind="caption" numberOfLines={1} style={[styles.label, { color }]}>
                  {label}
                </AppText>
              ),
              tabBarAccessibilityLabel: badges[name] ? `${label}，${badges[name]} 条未读` : label,
              ...(isUnderTabBar && { tabBarStyle: [barStyle, styles.over, hidden && styles.hidden] }),
              tabBarIcon: ({ color, size, focused }) => (
                <TabBarIconWithBadge
                  name={icon}
                  color={color}
                  size={size}
                  badgeCount={badges[name]}
                  isActive={focused}
                />
              ),
            }}
          />
        ))}
      </Tab.Navigator>
    </HideTabBarContext>
  );
}

const styles = StyleSheet.create({
  // On a small phone with a large font size, a label of four characters needs some of the space between the tabs.
  label: { marginHorizontal: -space.xs },
  over: { position: 'absolute', left: 0, right: 0, bottom: 0 },
  hidden: { display: 'none' },
});
