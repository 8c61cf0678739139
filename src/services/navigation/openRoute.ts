import { CommonActions, type NavigationAction } from '@react-navigation/native';

import type { BuzOwnParamList } from './businessRoutes';
import { rootNavigationRef } from './rootNavigationRef';
import type { BuzEntry, RootStackParamList, RouteParams } from './routes';

/** Without a target, the business side would get it first, and it calls other screens by the same names. */
const dispatchAtRoot = (action: NavigationAction) =>
  rootNavigationRef.dispatch({ ...action, target: rootNavigationRef.getRootState()?.key });

/** Opens a screen above both sides of the app. */
export const openRoute = <Name extends keyof RootStackParamList>(name: Name, ...[params]: RouteParams<Name>): void =>
  openNamedRoute(name, params);

/** The same for a screen that the platform names in its data, with whatever parameters it sends along. */
export const openNamedRoute = (name: string, params?: object): void => dispatchAtRoot(toRoute(name, params));

/** There is one home, and one business side: they come back to the front when they lie below. */
export const toRoute = (name: string, params?: object): NavigationAction =>
  CommonActions.navigate(name, params, { pop: name === 'MainTabs' || name === 'Buz' });

/**
 * Opens a screen of the business side above whatever people have left there: an entry of its own would let that begin anew,
 * and is followed only once.
 */
export function openBusinessRoute(entry: Extract<BuzEntry, { screen: keyof BuzOwnParamList }>): void {
  const stack = rootNavigationRef.getRootState()?.routes.find(({ name }) => name === 'Buz')?.state;
  if (!stack?.key) return openRoute('Buz', entry);
  openRoute('Buz');
  rootNavigationRef.dispatch({ ...CommonActions.navigate(entry.screen, entry.params), target: stack.key });
}

/** Closes the business side, however many of its screens are open. */
export const leaveBuz = () => dispatchAtRoot(CommonActions.goBack());
