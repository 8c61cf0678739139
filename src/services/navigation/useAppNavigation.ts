import { CommonActions, StackActions, useNavigation, type NavigationAction } from '@react-navigation/native';
import { useContext, useMemo } from 'react';

import { openRoute, toRoute } from './openRoute';
import type { RouteName, RouteParams, Routes } from './routes';
import { BUSINESS_TREE, TreeContext } from './tree';

type Go = <Name extends RouteName>(name: Name, ...params: RouteParams<Name>) => void;

export interface AppNavigation {
  /** Opens a screen of either side, by the name that the consumer's side gives it. */
  navigate: Go;
  /** The same, above another one of its name. */
  push: Go;
  /** Opens a screen in the place of this one. */
  replace: Go;
  /** Returns to a screen that lies below, with its parameters merged; opens it when there is none. */
  popTo: Go;
  /** Leaves every open screen of this side behind. */
  startWith: (name: RouteName) => void;
  /** For a screen that is a tab: the home among its neighbours. */
  openFirstTab: () => void;
  /** Takes this screen away, but no other one: it may have gone already. With nothing under it, `fallback` comes. */
  goBack: () => void;
  /** For work that took a while: whether people are still here. */
  isFocused: () => boolean;
  /** Changes parameters of this very screen. */
  setParams: (params: object) => void;
  /** Takes screens of this name out from under the present one, so that "back" doesn't lead to them. */
  removeBelow: (name: RouteName) => void;
}

/** How screens lead to others. One that stands on the consumer's and the business side finds its way on each. */
export function useAppNavigation(fallback?: RouteName): AppNavigation {
  const navigation = useNavigation();
  const tree = useContext(TreeContext);
  return useMemo(() => {
    const go = (action: (name: string, params?: object) => NavigationAction) => {
      const open = (name: RouteName, params?: object): void => {
        const entry = (name === 'Buz' ? params : { screen: name, params }) as Routes['Buz'];
        if (tree === BUSINESS_TREE) {
          // People who are here already stay, and "back" returns them to this screen.
          if (name === 'Buz' && entry?.screen) return open(entry.screen as RouteName, entry.params);
          // The entrance bears this name here, but there is one sign-in for the whole app.
          if (name === 'Login') return void openRoute(name);
        }
        const local = tree.names[name] ?? name;
        if (name !== 'Buz' && isHere(navigation, local)) navigation.dispatch(action(local, params));
        else openRoute('Buz', entry);
      };
      return open as Go;
    };
    return {
      navigate: go(toRoute),
      push: go(StackActions.push),
      // A screen that stands only in the stack around this one comes above it: the business side stays where it is.
      replace: go((name, params) => (holds(navigation, name) ? StackActions.replace : StackActions.push)(name, params)),
      popTo: go((name, params) => StackActions.popTo(name, params, { merge: true })),
      startWith: (name) =>
        navigation.dispatch((state) => CommonActions.reset({ ...state, index: 0, routes: [{ name }] })),
      openFirstTab: () => {
        const [first] = navigation.getState()?.routeNames ?? [];
        if (first) navigation.dispatch(CommonActions.navigate(first));
      },
      goBack: () => {
        if (!navigation.isFocused()) return;
        if ((navigation.getState()?.index ?? 0) > 0) navigation.goBack();
        else navigation.dispatch(StackActions.replace(fallback ?? tree.home));
      },
      isFocused: () => navigation.isFocused(),
      setParams: (params) => navigation.dispatch(CommonActions.setParams(params)),
      removeBelow: (name) =>
        navigation.dispatch((state) => {
          const routes = state.routes.filter((route, index) => route.name !== name || index === state.index);
          return CommonActions.reset({ ...state, routes, index: routes.length - 1 });
        }),
    };
  }, [navigation, tree, fallback]);
}

interface Navigator {
  getState: () => { routeNames: string[] } | undefined;
  getParent: () => Navigator | undefined;
}

const holds = (navigation: Navigator, name: string) => navigation.getState()?.routeNames.includes(name) === true;

/** Whether this screen's navigator, or one around it, holds the route. Only the consumer's side lacks some. */
const isHere = (navigation: Navigator | undefined, name: string): boolean =>
  navigation !== undefined && (holds(navigation, name) || isHere(navigation.getParent(), name));
