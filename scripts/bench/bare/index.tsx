import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { registerRootComponent } from 'expo';
import { Text } from 'react-native';
import { create } from 'zustand';

/**
 * This file is a minimal app with only the navigation library, the state library and one text. home.ts compares
 * Lumora's speed with it.
 */

const useWords = create(() => ({ greeting: '首页' }));

const Tab = createBottomTabNavigator();
const Stack = createNativeStackNavigator();

const Home = () => <Text>{useWords(({ greeting }) => greeting)}</Text>;

const Tabs = () => (
  <Tab.Navigator>
    <Tab.Screen name="Home" component={Home} />
  </Tab.Navigator>
);

registerRootComponent(() => (
  <NavigationContainer>
    <Stack.Navigator>
      <Stack.Screen name="Tabs" component={Tabs} />
    </Stack.Navigator>
  </NavigationContainer>
));
