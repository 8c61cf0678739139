import { NavigationRouteContext, useRoute } from '@react-navigation/native';
import { useState } from 'react';

import { useIsInHistory } from './isInHistory';
import { rootNavigationRef } from './rootNavigationRef';
import { useParams } from './useParams';

interface Props {
  /** The screen that lies under every other one. */
  home: string;
  isScreen: (name: string) => boolean;
  /** The stack, which has yet to hold the wanted screen while it `isEntering`. */
  children: (isEntering: boolean) => React.ReactNode;
}

/**
 * Around the stack inside `Buz`, which others open with the screen that they want. Each time that they want another one
 * than before, the stack starts anew, with that screen above its home; else it stays as people left it.
 */
export function EntryPoint({ home, isScreen, children }: Props) {
  const route = useRoute();
  const { screen = '', params } = useParams('Buz');
  const isInHistory = useIsInHistory();
  const [entry, setEntry] = useState<{ key?: string; params?: object }>({});

  const key = `${screen}:${JSON.stringify(params ?? {})}`;
  const isEntering = isScreen(screen) && key !== entry.key;
  if (isInHistory && isEntering) {
    // Only the whole state tells of a stack that has come together with its screen.
    const stack = rootNavigationRef.getRootState()?.routes.find((each) => each.key === route.key)?.state;
    const bottom = stack?.routes.find(({ name }) => name === home) ?? { name: home };
    // A navigator takes its state out of the parameters of the screen around it, once for each new record.
    setEntry({ key, params: { state: { ...stack, index: 1, routes: [bottom, { name: screen, params }] } } });
  }
  return (
    <NavigationRouteContext value={{ ...route, params: entry.params }}>{children(isEntering)}</NavigationRouteContext>
  );
}
