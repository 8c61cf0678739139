import { StyleSheet, View } from 'react-native';

import { tab, type ScreenEntry } from '../../components/navigation/screen';
import { ScreenStack } from '../../components/navigation/ScreenStack';
import { hearTouches } from '../../platform/view/lastTouch';
import { nameScreens } from '../../services/navigation/screenTitles';
import { rootScreens } from './rootScreens';
import { TABS } from './TabNavigator';

// Decided outside the component, where the bundler sees it and leaves the page out of what users get.
const screens: Record<string, ScreenEntry> = __DEV__
  ? {
      ...rootScreens,
      Kit: {
        title: 'Kit',
        component: tab('Kit', () => import('../dev/Kit')),
      },
    }
  : rootScreens;

nameScreens({
  ...Object.fromEntries(Object.entries(screens).map(([name, { title }]) => [name, title])),
  ...Object.fromEntries(TABS.map(({ name, label }) => [name, label])),
});

const WITHOUT_BACK_SWIPE = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export const RootStack = () => (
  <View style={styles.app} {...hearTouches}>
    <ScreenStack screens={screens} withoutBackSwipe={WITHOUT_BACK_SWIPE} />
  </View>
);

const styles = StyleSheet.create({ app: { flex: 1 } });
