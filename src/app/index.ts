import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenNeeded } from '../platform/page/sharedCode';
import { App } from './App';

loadSharedCodeWhenNeeded();
registerRootComponent(App);
