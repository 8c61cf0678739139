import { NavigationContainer } from '@react-navigation/native';
import { StatusBar } from 'react-native';
import { SafeAreaProvider } from 'react-native-safe-area-context';

import { AlertHost } from '../components/AlertHost';
import { rootNavigationRef } from '../services/navigation/rootNavigationRef';
import { browserHistory } from './navigation/browserHistory';
import { RootStack } from './navigation/RootStack';
import { navigationTheme } from './navigation/theme';

export function App() {
  return (
    <SafeAreaProvider>
      <StatusBar translucent backgroundColor="transparent" barStyle="dark-content" />
      <NavigationContainer ref={rootNavigationRef} theme={navigationTheme} linking={browserHistory}>
        <RootStack />
      </NavigationContainer>
      <AlertHost />
    </SafeAreaProvider>
  );
}
