import { StyleSheet, View } from 'react-native';

import { lazyTab, type ScreenEntry } from '../../components/navigation/lazyScreen';
import { ScreenStack } from '../../components/navigation/ScreenStack';
import { trackTouchesProps } from '../../platform/view/lastTouch';
import { registerScreenTitles } from '../../services/navigation/screenTitles';
import { rootScreens } from './rootScreens';
import { TABS } from './TabNavigator';

// Decided outside the component, where the bundler sees it and leaves the page out of what users get.
const screens: Record<string, ScreenEntry> = __DEV__
  ? {
      ...rootScreens,
      Kit: {
        title: 'Kit',
        component: lazyTab('Kit', () => import('../dev/Kit')),
      },
    }
  : rootScreens;

registerScreenTitles({
  ...Object.fromEntries(Object.entries(screens).map(([name, { title }]) => [name, title])),
  ...Object.fromEntries(TABS.map(({ name, label }) => [name, label])),
});

const WITHOUT_BACK_SWIPE = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export const RootStack = () => (
  <View style={styles.app} {...trackTouchesProps}>
    <ScreenStack screens={screens} withoutBackSwipe={WITHOUT_BACK_SWIPE} />
  </View>
);

const styles = StyleSheet.create({ app: { flex: 1 } });
