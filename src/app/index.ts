import './firstData';

import { registerRootComponent } from 'expo';

import { App } from './App';
import { loadSharedCodeWhenNeeded } from './sharedCode';

loadSharedCodeWhenNeeded();
registerRootComponent(App);
