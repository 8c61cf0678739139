import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenNeeded } from '../platform/page/sharedCode';
import { App } from './App';
import { rootScreens } from './navigation/rootScreens';

// Most presses on Home open a shop.
loadSharedCodeWhenNeeded(() => rootScreens.ShopSimpleDetail.prepare?.());
registerRootComponent(App);
