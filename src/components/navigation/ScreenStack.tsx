import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect } from 'react';

import { stackWithLayers } from '../../services/navigation/backSteps';
import { leaveOthers } from '../../services/navigation/pageOwners';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { CrashGuard } from '../page/CrashGuard';
import { Arrival } from './Arrival';
import { Beginning } from './Beginning';
import { OfOnePerson } from './OfOnePerson';
import { OwnPage } from './OwnPage';
import { Scene, stackOptions } from './Scene';
import type { ScreenEntry } from './screen';

const Stack = createNativeStackNavigator();

interface Props {
  /** Behind their names; the first one opens first. */
  screens: Record<string, ScreenEntry>;
  /** Swiping back from these would leave the app's home or the business side by accident. */
  withoutBackSwipe: string[];
  /** Another screen than the first one is about to open: none is drawn, nor fetched, until then. */
  isEntering?: boolean;
  /** The page around it belongs to one person already, with all that it holds. */
  inOwnPage?: boolean;
}

/** The screens of one side of the app, of which one lies above the other. */
export function ScreenStack({ screens, withoutBackSwipe, isEntering, inOwnPage }: Props) {
  const home = Object.keys(screens)[0];
  const userSwitchCount = useOptionalAuth()?.userSwitchCount;
  // By now the former person's pages are empty, and none asks whether it may go.
  useEffect(leaveOthers, [userSwitchCount]);
  return (
    <Stack.Navigator
      UNSTABLE_router={stackWithLayers}
      screenOptions={{ headerShown: false, ...stackOptions }}
      screenLayout={({ children, route }) =>
        isEntering ? (
          <Beginning />
        ) : (
          <Scene>
            <CrashGuard back={route.name !== home}>
              {inOwnPage ? (
                children
              ) : (
                <Belonging entry={screens[route.name]!} page={route.key} params={route.params}>
                  {children}
                </Belonging>
              )}
            </CrashGuard>
            <Arrival />
          </Scene>
        )
      }
    >
      {Object.entries(screens).map(([name, { title, component }]) => (
        <Stack.Screen
          key={name}
          name={name}
          component={component}
          options={{ title, gestureEnabled: !withoutBackSwipe.includes(name) }}
        />
      ))}
    </Stack.Navigator>
  );
}

interface BelongingProps {
  entry: ScreenEntry;
  /** The key of its route. */
  page: string;
  params?: object;
  children: React.ReactNode;
}

/** Says what becomes of a page when its person goes. */
function Belonging({ entry: { title, forEverybody, outlivesPeople }, page, params, children }: BelongingProps) {
  if (outlivesPeople) return children;
  const isPublic = typeof forEverybody === 'function' ? forEverybody({ ...params }) : forEverybody;
  if (isPublic) return <OfOnePerson>{children}</OfOnePerson>;
  return (
    <OwnPage page={page} title={title}>
      {children}
    </OwnPage>
  );
}
