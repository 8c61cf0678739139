import { NavigationRouteContext, useRoute } from '@react-navigation/native';
import { useState } from 'react';

import { rootNavigationRef } from './rootNavigationRef';
import { useIsStackInHistory } from './useIsStackInHistory';
import { useParams } from './useParams';

interface Props {
  /** Route of the screen at the bottom of the stack, such as the business home. */
  home: string;
  hasScreen: (name: string) => boolean;
  /** Renders the stack. `isEntering` is true until the stack contains the requested screen. */
  children: (isEntering: boolean) => React.ReactNode;
}

/**
 * Opens the requested screen in the stack inside the route `Buz`, above the stack's home screen. The stack is rebuilt
 * only when the route's parameters ask for another screen than before. Otherwise the user finds the stack as it was.
 */
export function InitialScreenProvider({ home, hasScreen, children }: Props) {
  const route = useRoute();
  const { screen = '', params } = useParams('Buz');
  const isStackInHistory = useIsStackInHistory();
  const [entry, setEntry] = useState<{ key?: string; params?: object }>({});

  const key = `${screen}:${JSON.stringify(params ?? {})}`;
  const isEntering = hasScreen(screen) && key !== entry.key;
  if (isStackInHistory && isEntering) {
    // Read the stack from the root state. If one navigation has opened the route and a screen in its stack, no other
    // state contains the stack yet.
    const stack = rootNavigationRef.getRootState()?.routes.find((each) => each.key === route.key)?.state;
    const bottom = stack?.routes.find(({ name }) => name === home) ?? { name: home };
    // A nested navigator takes its initial state from its parent's route parameters, once for each new object.
    setEntry({ key, params: { state: { ...stack, index: 1, routes: [bottom, { name: screen, params }] } } });
  }
  return (
    <NavigationRouteContext value={{ ...route, params: entry.params }}>{children(isEntering)}</NavigationRouteContext>
  );
}
