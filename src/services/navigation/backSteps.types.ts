/*
 * Types the functions that adapt a stack or tab router: each gets the original router and returns
 * just the methods to replace, or is undefined for no change.
 */
import type {
  NavigationAction,
  ParamListBase,
  Router,
  StackNavigationState,
  TabNavigationState,
} from '@react-navigation/native';

/** Takes the place of some of a navigator's own rules. */
type Routing<State extends StackNavigationState<ParamListBase> | TabNavigationState<ParamListBase>> =
  (<Action extends NavigationAction>(original: Router<State, Action>) => Partial<Router<State, Action>>) | undefined;

export type StackRouting = Routing<StackNavigationState<ParamListBase>>;
export type TabRouting = Routing<TabNavigationState<ParamListBase>>;
