import './prefetchHomeData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenIdle } from '../platform/page/sharedCode';
import { endPressOnFirstTouchEnd } from '../platform/view/multiTouch';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadSharedCodeWhenIdle(() => {
  // On the home page, most users open a shop first.
  rootScreens.ShopSimpleDetail.preload?.();
  // Load the business side's frame in advance. Otherwise, a link to one of its screens would have to load the frame
  // first, and then the screen.
  rootScreens.Buz.preload?.();
});
endPressOnFirstTouchEnd();
registerRootComponent(App);
