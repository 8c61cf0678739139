import { CommonActions, type NavigationAction } from '@react-navigation/native';

import type { BuzOnlyParamList } from './businessRoutes';
import { rootNavigationRef } from './rootNavigationRef';
import type { BuzParams, RootStackParamList, RouteParams } from './routes';

/**
 * Sends the action to the root stack. Without a target, the business side would handle it first, and some of its
 * screens have the same names.
 */
const dispatchAtRoot = (action: NavigationAction) =>
  rootNavigationRef.dispatch({ ...action, target: rootNavigationRef.getRootState()?.key });

/** Opens a screen in the root stack, above the consumer side and the business side. */
export const openRoute = <Name extends keyof RootStackParamList>(name: Name, ...[params]: RouteParams<Name>): void =>
  openRouteByName(name, params);

/** Opens a screen whose name and parameters come from the server, so that TypeScript can't check them. */
export const openRouteByName = (name: string, params?: object): void =>
  dispatchAtRoot(createNavigateAction(name, params));

/**
 * The consumer's home (`MainTabs`) and the business side (`Buz`) exist only once: if one is open below, the app goes
 * back to it.
 */
export const createNavigateAction = (name: string, params?: object): NavigationAction =>
  CommonActions.navigate(name, params, { pop: name === 'MainTabs' || name === 'Buz' });

/**
 * Opens a business screen above the business screens that are already open. Don't open it by the parameters of `Buz`:
 * they would rebuild the stack, and work only once for the same screen.
 */
export function openBuzScreen(entry: Extract<BuzParams, { screen: keyof BuzOnlyParamList }>): void {
  const stack = rootNavigationRef.getRootState()?.routes.find(({ name }) => name === 'Buz')?.state;
  if (!stack?.key) return openRoute('Buz', entry);
  openRoute('Buz');
  rootNavigationRef.dispatch({ ...CommonActions.navigate(entry.screen, entry.params), target: stack.key });
}

/**
 * Opens the sign-in page after the server has refused a guest's request. If this page is open below, for example behind
 * the scanner, the app goes back to it: a second one would be empty.
 */
export const returnToLogin = () => dispatchAtRoot(CommonActions.navigate('Login', { again: true }, { pop: true }));

/** Closes the business side, even if several of its screens are open. */
export const closeBuz = () => dispatchAtRoot(CommonActions.goBack());
