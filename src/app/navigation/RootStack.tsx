import { createNativeStackNavigator } from '@react-navigation/native-stack';

import type { RootStackParamList, RouteName } from '../../services/navigation/routes';
import { rootScreens } from './rootScreens';

const Stack = createNativeStackNavigator<RootStackParamList>();

/** Swiping back from here would leave the app's home or the business side by accident. */
const WITHOUT_BACK_SWIPE: RouteName[] = ['MainTabs', 'Buz'];

/** Every consumer screen, the home with its tabs first, the business side last. */
export function RootStack() {
  return (
    <Stack.Navigator screenOptions={{ headerShown: false }}>
      {(Object.keys(rootScreens) as RouteName[]).map((name) => (
        <Stack.Screen
          key={name}
          name={name}
          component={rootScreens[name]}
          options={{ gestureEnabled: !WITHOUT_BACK_SWIPE.includes(name) }}
        />
      ))}
      {__DEV__ && <Stack.Screen name={'Kit' as RouteName} getComponent={() => require('../dev/Kit').Kit} />}
    </Stack.Navigator>
  );
}
