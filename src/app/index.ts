import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenIdle } from '../platform/page/sharedCode';
import { endPressOnFirstTouchEnd } from '../platform/view/multiTouch';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadSharedCodeWhenIdle(() => {
  // Most presses on Home open a shop.
  rootScreens.ShopSimpleDetail.preload?.();
  // Whatever leads to the business side would wait for this before its own screen.
  rootScreens.Buz.preload?.();
});
endPressOnFirstTouchEnd();
registerRootComponent(App);
