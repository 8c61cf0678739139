import { StyleSheet, View } from 'react-native';

import { lazyTab, type ScreenEntry } from '../../components/navigation/lazyScreen';
import { ScreenStack } from '../../components/navigation/ScreenStack';
import { trackTouchesProps } from '../../platform/view/lastTouch';
import { registerScreenTitles } from '../../services/navigation/screenTitles';
import { rootScreens } from './rootScreens';
import { TABS } from './TabNavigator';

// Keep this condition outside of the component, so that the bundler can leave the kit page (samples of all components)
// out of production builds.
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

/** All screens of the consumer side. The business side is a single screen here, with its own navigation inside. */
export const RootStack = () => (
  <View style={styles.app} {...trackTouchesProps}>
    <ScreenStack screens={screens} withoutBackSwipe={WITHOUT_BACK_SWIPE} />
  </View>
);

const styles = StyleSheet.create({ app: { flex: 1 } });
