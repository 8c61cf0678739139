import { CommonActions, StackActions, useNavigation, type NavigationAction } from '@react-navigation/native';
import { useContext, useMemo } from 'react';

import { AppSideContext, BUSINESS_SIDE } from './appSide';
import { createNavigateAction, openRoute } from './openRoute';
import type { RouteName, RouteParams, Routes } from './routes';

type OpenScreen = <Name extends RouteName>(name: Name, ...params: RouteParams<Name>) => void;

export interface AppNavigation {
  /** Opens a screen of either side of the app. If its name differs between the sides, use the consumer's name. */
  navigate: OpenScreen;
  /** Opens a screen on top, even if the same screen is already open below. */
  push: OpenScreen;
  replace: OpenScreen;
  /**
   * Goes back to a screen that is open below, and merges the new parameters into its own. Opens the screen if it isn't
   * there.
   */
  popTo: OpenScreen;
  /** Closes all screens on this side of the app, and opens the given one. */
  resetTo: (name: RouteName) => void;
  /** Opens the home tab. Only for screens that are tabs themselves. */
  openFirstTab: () => void;
  /**
   * Closes this screen, unless another screen has opened above it in the meantime. If no screen lies below, opens
   * `fallbackScreen` or the home screen.
   */
  goBack: () => void;
  /** Whether the user still sees this screen. Check it after an `await`, before opening another screen. */
  isFocused: () => boolean;
  setParams: (params: object) => void;
  /** Removes screens with this name from below the current one, so that "back" skips them. */
  removeBelow: (name: RouteName) => void;
}

/**
 * Opens and closes screens. A screen that belongs to the consumer and the business side stays on the side where the
 * user is.
 */
export function useAppNavigation(fallbackScreen?: RouteName): AppNavigation {
  const navigation = useNavigation();
  const side = useContext(AppSideContext);
  return useMemo(() => {
    const createOpener = (action: (name: string, params?: object) => NavigationAction) => {
      const open = (name: RouteName, params?: object): void => {
        const buzParams = (name === 'Buz' ? params : { screen: name, params }) as Routes['Buz'];
        if (side === BUSINESS_SIDE) {
          // The user is already on the business side. Open the screen here, so that "back" returns to this one.
          if (name === 'Buz' && buzParams?.screen) return open(buzParams.screen as RouteName, buzParams.params);
          // Open the sign-in of the whole app, not the business screen with the same name.
          if (name === 'Login') return void openRoute(name);
        }
        const localName = side.routeNames[name] ?? name;
        if (name !== 'Buz' && canNavigateTo(navigation, localName)) navigation.dispatch(action(localName, params));
        else openRoute('Buz', buzParams);
      };
      return open as OpenScreen;
    };
    return {
      navigate: createOpener(createNavigateAction),
      push: createOpener(StackActions.push),
      // If only a parent navigator has the screen, open it on top: replacing would close the whole business side.
      replace: createOpener((name, params) =>
        (hasRoute(navigation, name) ? StackActions.replace : StackActions.push)(name, params),
      ),
      popTo: createOpener((name, params) => StackActions.popTo(name, params, { merge: true })),
      resetTo: (name) =>
        navigation.dispatch((state) => CommonActions.reset({ ...state, index: 0, routes: [{ name }] })),
      openFirstTab: () => {
        const [first] = navigation.getState()?.routeNames ?? [];
        if (first) navigation.dispatch(CommonActions.navigate(first));
      },
      goBack: () => {
        if (!navigation.isFocused()) return;
        if ((navigation.getState()?.index ?? 0) > 0) navigation.goBack();
        else navigation.dispatch(StackActions.replace(fallbackScreen ?? side.home));
      },
      isFocused: () => navigation.isFocused(),
      setParams: (params) => navigation.dispatch(CommonActions.setParams(params)),
      removeBelow: (name) =>
        navigation.dispatch((state) => {
          const routes = state.routes.filter((route, index) => route.name !== name || index === state.index);
          return CommonActions.reset({ ...state, routes, index: routes.length - 1 });
        }),
    };
  }, [navigation, side, fallbackScreen]);
}

interface Navigator {
  getState: () => { routeNames: string[] } | undefined;
  getParent: () => Navigator | undefined;
}

const hasRoute = (navigation: Navigator, name: string) => navigation.getState()?.routeNames.includes(name) === true;

/**
 * Whether this screen's navigator or one of its parents has the route. This is only false on the consumer side, for
 * routes of the business side.
 */
const canNavigateTo = (navigation: Navigator | undefined, name: string): boolean =>
  navigation !== undefined && (hasRoute(navigation, name) || canNavigateTo(navigation.getParent(), name));
