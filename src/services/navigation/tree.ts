import { createContext } from 'react';

import type { RouteName } from './routes';

/**
 * The business side is a stack of its own inside the route `Buz`, and many consumer screens stand in it again. What
 * differs between the two sides is said here, so that those screens needn't ask where they are.
 */
export interface NavigationTree {
  /** Where "back" leads when nothing lies under a screen. */
  home: RouteName;
  /** What this side calls screens of the other one. */
  names: Partial<Record<RouteName, RouteName>>;
}

export const CONSUMER_TREE: NavigationTree = { home: 'MainTabs', names: {} };

export const BUSINESS_TREE: NavigationTree = {
  home: 'BuzMainTabs',
  names: {
    AccountSecurity: 'BuzAccountSecurity',
    Address: 'BuzAddress',
    AddAddress: 'BuzAddAddress',
    UnifiedWithdraw: 'BuzUnifiedWithdraw',
    UnifiedWithdrawRecords: 'BuzUnifiedWithdrawRecords',
  },
};

export const TreeContext = createContext(CONSUMER_TREE);
