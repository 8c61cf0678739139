import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { CrashGuard } from '../../components/CrashGuard';
import type { RootStackParamList, RouteName } from '../../services/navigation/routes';
import { rootScreens } from './rootScreens';
import { screen } from './screen';

const Stack = createNativeStackNavigator<RootStackParamList>();

// Decided outside the component, where the bundler sees it and leaves the page out of what users get.
const Kit = __DEV__ ? screen(() => import('../dev/Kit').then((module) => module.Kit)) : undefined;

/** Swiping back from here would leave the app's home or the business side by accident. */
const WITHOUT_BACK_SWIPE: RouteName[] = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export function RootStack() {
  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false }}
      screenLayout={({ children, route }) => <CrashGuard back={route.name !== 'MainTabs'}>{children}</CrashGuard>}
    >
      {(Object.keys(rootScreens) as RouteName[]).map((name) => (
        <Stack.Screen
          key={name}
          name={name}
          component={rootScreens[name]}
          options={{ gestureEnabled: !WITHOUT_BACK_SWIPE.includes(name) }}
        />
      ))}
      {Kit && <Stack.Screen name={'Kit' as RouteName} component={Kit} />}
    </Stack.Navigator>
  );
}
