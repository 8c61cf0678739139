import './prefetchHomeData';

import { registerRootComponent } from 'expo';

import { loadCodeWhenIdle } from '../platform/page/loadCodeWhenIdle';
import { endPressOnFirstTouchEnd } from '../platform/view/multiTouch';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadCodeWhenIdle(() => {
  // The shop page is the first screen that most users open from the home page.
  rootScreens.ShopSimpleDetail.preload?.();
  // Without the business side's frame, a link to one of its screens would have to load the frame first, and then the
  // screen.
  rootScreens.Buz.preload?.();
});
endPressOnFirstTouchEnd();
registerRootComponent(App);
