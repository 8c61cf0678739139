import './firstData';

import { registerRootComponent } from 'expo';

import { loadSharedCodeWhenNeeded } from '../platform/sharedCode';
import { App } from './App';

loadSharedCodeWhenNeeded();
registerRootComponent(App);
