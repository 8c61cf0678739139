import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenNeeded } from '../platform/page/sharedCode';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadSharedCodeWhenNeeded(() => {
  // Most presses on Home open a shop.
  rootScreens.ShopSimpleDetail.prepare?.();
  // Whatever leads to the business side would wait for this before its own screen.
  rootScreens.Buz.prepare?.();
});
registerRootComponent(App);
