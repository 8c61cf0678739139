import './prefetchHomeData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenIdle } from '../platform/page/sharedCode';
import { endPressOnFirstTouchEnd } from '../platform/view/multiTouch';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadSharedCodeWhenIdle(() => {
  // Load the shop page in advance: it is the first screen that most users open from the home page.
  rootScreens.ShopSimpleDetail.preload?.();
  // Load the business side's frame in advance. Otherwise, a link to one of its screens would have to load the frame
  // first, and then the screen.
  rootScreens.Buz.preload?.();
});
endPressOnFirstTouchEnd();
registerRootComponent(App);
