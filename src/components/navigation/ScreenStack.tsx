import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { stackWithLayers } from '../../services/navigation/backSteps';
import { CrashGuard } from '../page/CrashGuard';
import { Arrival } from './Arrival';
import { Beginning } from './Beginning';
import { OfOnePerson } from './OfOnePerson';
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
}

/** The screens of one side of the app, of which one lies above the other. */
export function ScreenStack({ screens, withoutBackSwipe, isEntering }: Props) {
  const home = Object.keys(screens)[0];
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
              {screens[route.name]?.outlivesPeople ? children : <OfOnePerson>{children}</OfOnePerson>}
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
