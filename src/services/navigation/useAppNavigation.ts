import { CommonActions, StackActions, useNavigation, type NavigationAction } from '@react-navigation/native';
import { useContext, useMemo } from 'react';

import { openRoute } from './openRoute';
import type { RouteName, Routes } from './routes';
import { TreeContext, type NavigationTree } from './tree';

type Params<Name extends RouteName> = undefined extends Routes[Name] ? [params?: Routes[Name]] : [params: Routes[Name]];

type Go = <Name extends RouteName>(name: Name, ...params: Params<Name>) => void;

export interface AppNavigation {
  /** Opens a screen of either side, by the name that the consumer's side gives it. */
  navigate: Go;
  /** The same, above another one of its name. */
  push: Go;
  /** Opens a screen in the place of this one. */
  replace: Go;
  /** Returns to a screen that lies below, with its parameters merged; opens it when there is none. */
  popTo: Go;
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
    const go =
      (action: (name: string, params?: object) => NavigationAction): Go =>
      (name, ...[params]) => {
        const local = tree.names[name] ?? name;
        if (isHere(navigation, local)) navigation.dispatch(action(local, params));
        else openElsewhere(tree, name, params);
      };
    return {
      navigate: go(CommonActions.navigate),
      push: go(StackActions.push),
      replace: go(StackActions.replace),
      popTo: go((name, params) => StackActions.popTo(name, params, { merge: true })),
      goBack: () => {
        if (!navigation.isFocused()) return;
        if (navigation.canGoBack()) navigation.goBack();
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

/** Whether this screen's navigator, or one around it, holds the route. */
const isHere = (navigation: Navigator | undefined, name: string): boolean =>
  navigation !== undefined &&
  (navigation.getState()?.routeNames.includes(name) || isHere(navigation.getParent(), name));

/** The consumer's side opens business screens inside `Buz`; the business side opens consumer screens above itself. */
function openElsewhere({ home }: NavigationTree, screen: RouteName, params?: object): void {
  if (home === 'MainTabs') openRoute('Buz', { screen, params });
  else openRoute(screen, params);
}
