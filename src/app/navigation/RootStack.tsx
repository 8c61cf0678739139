import { createNativeStackNavigator } from '@react-navigation/native-stack';

import { tab } from '../../components/navigation/screen';
import { CrashGuard } from '../../components/page/CrashGuard';
import type { RootStackParamList } from '../../services/navigation/routes';
import { rootScreens } from './rootScreens';

const Stack = createNativeStackNavigator<RootStackParamList>();

// Decided outside the component, where the bundler sees it and leaves the page out of what users get.
const Kit = __DEV__ ? tab(() => import('../dev/Kit').then((module) => module.Kit)) : undefined;

/** Swiping back from here would leave the app's home or the business side by accident. */
const WITHOUT_BACK_SWIPE: (keyof RootStackParamList)[] = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export function RootStack() {
  return (
    <Stack.Navigator
      screenOptions={{ headerShown: false }}
      screenLayout={({ children, route }) => <CrashGuard back={route.name !== 'MainTabs'}>{children}</CrashGuard>}
    >
      {(Object.keys(rootScreens) as (keyof RootStackParamList)[]).map((name) => (
        <Stack.Screen
          key={name}
          name={name}
          component={rootScreens[name].component}
          options={{ title: rootScreens[name].title, gestureEnabled: !WITHOUT_BACK_SWIPE.includes(name) }}
        />
      ))}
      {Kit && <Stack.Screen name={'Kit' as keyof RootStackParamList} component={Kit} />}
    </Stack.Navigator>
  );
}
