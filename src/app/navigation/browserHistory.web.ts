import type { LinkingOptions } from '@react-navigation/native';

import type { RootStackParamList } from '../../services/navigation/routes';

/**
 * Gives the browser's back button its meaning: each opened screen is a step of its history. Screens take whole
 * records as parameters, which no address can hold, so the address stays the app's own and a reload starts at home.
 */
export const browserHistory: LinkingOptions<RootStackParamList> = {
  prefixes: [],
  getStateFromPath: (path) => (__DEV__ && path === '/kit' ? { routes: [{ name: 'Kit' }] } : undefined),
  getPathFromState: () => '/',
};
