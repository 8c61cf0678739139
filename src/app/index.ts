import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenNeeded } from '../platform/page/sharedCode';
import { answerFirstFinger } from '../platform/view/firstFinger';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

loadSharedCodeWhenNeeded(() => {
  // Most presses on Home open a shop.
  rootScreens.ShopSimpleDetail.prepare?.();
  // Whatever leads to the business side would wait for this before its own screen.
  rootScreens.Buz.prepare?.();
});
answerFirstFinger();
registerRootComponent(App);
