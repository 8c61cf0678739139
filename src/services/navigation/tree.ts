import { createContext } from 'react';

import type { RouteName } from './routes';

/**
 * The consumer's and the business side are two trees of screens, and many screens stand in both. What differs between
 * the trees is said here, so that those screens needn't ask where they are.
 */
export interface NavigationTree {
  /** Where "back" leads when nothing lies under a screen. */
  home: RouteName;
  /** What this tree calls screens of the other one. */
  names: Partial<Record<RouteName, RouteName>>;
  /** Off while screens of the other tree cover this one: its own screens still count as focused then. */
  inFront: boolean;
}

export const CONSUMER_TREE: NavigationTree = { home: 'MainTabs', names: {}, inFront: true };

export const TreeContext = createContext(CONSUMER_TREE);
