import type { LinkingOptions, NavigationState, PartialState } from '@react-navigation/native';

import type { RootStackParamList } from '../../services/navigation/routes';

/**
 * Gives the browser's back button its meaning: each opened screen is a step of its history, and so is what lies over it
 * (`useBrowserBack`). Screens take whole records as parameters, which no address can hold, so the address is the app's own
 * and a reload starts at home. It only counts the steps: whoever leaves several at once comes back to the one with the
 * same number, not into them.
 */
export const browserHistory: LinkingOptions<RootStackParamList> = {
  prefixes: [],
  getStateFromPath: (path) => (__DEV__ && path === '/kit' ? { routes: [{ name: 'Kit' }] } : undefined),
  getPathFromState: (state) => {
    const depth = depthOf(state);
    return depth > 0 ? `/?${depth}` : '/';
  },
};

/** How many steps lie under the present one. Tabs stand beside each other. */
function depthOf({
  type,
  routes,
  index = routes.length - 1,
  history,
}: NavigationState | PartialState<NavigationState>): number {
  const inside = routes[index]?.state;
  const steps = history?.length ?? index + 1;
  return (type === 'tab' ? 0 : steps - 1) + (inside ? depthOf(inside) : 0);
}
