import { CommonActions } from '@react-navigation/native';

import { rootNavigationRef } from './rootNavigationRef';

/** Opens a screen that the platform names in its data, with whatever parameters it sends along. */
export const openRoute = (name: string, params?: object) =>
  rootNavigationRef.dispatch(CommonActions.navigate(name, params));
