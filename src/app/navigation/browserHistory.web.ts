import type { LinkingOptions, NavigationState, PartialState } from '@react-navigation/native';

import type { RootStackParamList } from '../../services/navigation/routes';

/**
 * Adds each opened screen to the browser's history, so that the browser's back button closes it. Layers above a screen
 * do this by themselves (`useBrowserBack`).
 *
 * The URL contains only the number of open screens, because screens get whole objects as parameters. So a reload starts
 * at the home page. If several screens close at once, the browser goes back to the entry with the matching number.
 */
export const browserHistory: LinkingOptions<RootStackParamList> = {
  prefixes: [],
  getStateFromPath: (path) => (__DEV__ && path === '/kit' ? { routes: [{ name: 'Kit' }] } : undefined),
  getPathFromState: (state) => {
    const depth = countHistorySteps(state);
    return depth > 0 ? `/?${depth}` : '/';
  },
};

/** Returns how many screens lie below the current one, also in nested navigators. Tabs don't count. */
function countHistorySteps({
  type,
  routes,
  index = routes.length - 1,
  history,
}: NavigationState | PartialState<NavigationState>): number {
  const nestedState = routes[index]?.state;
  const steps = history?.length ?? index + 1;
  return (type === 'tab' ? 0 : steps - 1) + (nestedState ? countHistorySteps(nestedState) : 0);
}
