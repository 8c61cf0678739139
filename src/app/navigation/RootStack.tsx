import { tab, type ScreenEntry } from '../../components/navigation/screen';
import { ScreenStack } from '../../components/navigation/ScreenStack';
import { rootScreens } from './rootScreens';

// Decided outside the component, where the bundler sees it and leaves the page out of what users get.
const screens: Record<string, ScreenEntry> = __DEV__
  ? { ...rootScreens, Kit: { title: 'Kit', component: tab(() => import('../dev/Kit').then((module) => module.Kit)) } }
  : rootScreens;

const WITHOUT_BACK_SWIPE = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export const RootStack = () => <ScreenStack screens={screens} withoutBackSwipe={WITHOUT_BACK_SWIPE} />;
