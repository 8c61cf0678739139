import { createBottomTabNavigator } from '@react-navigation/bottom-tabs';
import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { configureStore, createSlice } from '@reduxjs/toolkit';
import { registerRootComponent } from 'expo';
import { Text } from 'react-native';
import { Provider, useSelector } from 'react-redux';

/** What the toolkit alone costs: its navigation and its store around one text. */

const words = createSlice({ name: 'words', initialState: { greeting: '首页' }, reducers: {} });
const store = configureStore({ reducer: { words: words.reducer } });

const Tab = createBottomTabNavigator();
const Stack = createNativeStackNavigator();

const Home = () => <Text>{useSelector((state: ReturnType<typeof store.getState>) => state.words.greeting)}</Text>;

const Tabs = () => (
  <Tab.Navigator>
    <Tab.Screen name="Home" component={Home} />
  </Tab.Navigator>
);

registerRootComponent(() => (
  <Provider store={store}>
    <NavigationContainer>
      <Stack.Navigator>
        <Stack.Screen name="Tabs" component={Tabs} />
      </Stack.Navigator>
    </NavigationContainer>
  </Provider>
));
