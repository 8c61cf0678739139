/*
 * Types the overrides for stack and tab routers. An override receives the original router, so a
 * replaced method can still call it; undefined means that there is no override.
 */
import type {
  NavigationAction,
  ParamListBase,
  Router,
  StackNavigationState,
  TabNavigationState,
} from '@react-navigation/native';

/** Replaces some methods of a React Navigation router. */
type RouterOverride<State extends StackNavigationState<ParamListBase> | TabNavigationState<ParamListBase>> =
  (<Action extends NavigationAction>(original: Router<State, Action>) => Partial<Router<State, Action>>) | undefined;

export type StackRouterOverride = RouterOverride<StackNavigationState<ParamListBase>>;
export type TabRouterOverride = RouterOverride<TabNavigationState<ParamListBase>>;
