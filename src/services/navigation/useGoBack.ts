import { StackActions, useNavigation } from '@react-navigation/native';

import type { RouteName } from './routes';

/** Goes back; a screen with nothing under it (after a sign-out, from a link) gives way to the app's home instead. */
export function useGoBack(fallbackRoute: RouteName = 'MainTabs'): () => void {
  const navigation = useNavigation();
  return () => {
    if (navigation.canGoBack()) navigation.goBack();
    else navigation.dispatch(StackActions.replace(fallbackRoute));
  };
}
