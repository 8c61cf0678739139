import { createContext } from 'react';

import type { RouteName } from './routes';

/**
 * The app has two sides: the consumer side, and the business side, which is a stack of its own inside the route `Buz`.
 * Many screens belong to both. This type holds the differences, so that those screens don't have to know where they
 * are.
 */
export interface AppSide {
  /** The screen that "back" opens if no other screen lies below. */
  home: RouteName;
  /** Routes that have another name on this side. The keys are their names on the consumer side. */
  routeNames: Partial<Record<RouteName, RouteName>>;
}

export const CONSUMER_SIDE: AppSide = { home: 'MainTabs', routeNames: {} };

export const BUSINESS_SIDE: AppSide = {
  home: 'BuzMainTabs',
  routeNames: {
    AccountSecurity: 'BuzAccountSecurity',
    Address: 'BuzAddress',
    AddAddress: 'BuzAddAddress',
    UnifiedWithdraw: 'BuzUnifiedWithdraw',
    UnifiedWithdrawRecords: 'BuzUnifiedWithdrawRecords',
  },
};

export const AppSideContext = createContext(CONSUMER_SIDE);
