import { NavigationContainer } from '@react-navigation/native';
import { Dimensions, StatusBar, StyleSheet, View } from 'react-native';
import { initialWindowMetrics, SafeAreaProvider } from 'react-native-safe-area-context';

import { Logo } from '../components/base/Logo';
import { AlertHost } from '../components/layers/AlertHost';
import { CropHost } from '../components/layers/CropHost';
import { ToastHost } from '../components/layers/ToastHost';
import { navigationTheme } from '../components/navigation/theme';
import { KeyboardObserver } from '../platform/view/KeyboardAvoider';
import { HydrateLocation } from '../services/location/HydrateLocation';
import { rootNavigationRef } from '../services/navigation/rootNavigationRef';
import { AuthProvider } from '../services/session/AuthProvider';
import { browserHistory } from './navigation/browserHistory';
import { RootStack } from './navigation/RootStack';
import { PermissionAgreementModal } from './PermissionAgreementModal';
import { UnfinishedPurchases } from './UnfinishedPurchases';
import { refuseAgreement, useStartUp } from './useStartUp';

export { getCsUnreadCount, subscribeToCsUnreadCount } from '../services/unread/csUnreadCount';

/** What the browser's tab says. */
const documentTitle = {
  formatter: (options?: { title?: string }) => [options?.title, 'Lumora'].filter(Boolean).join(' · '),
};

/** Browsers tell the insets only later, and seldom have any. */
const WITHOUT_INSETS = {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

export function App() {
  const { phase, agree } = useStartUp();
  return (
    <KeyboardObserver>
      {phase === 'checking' ? (
        <Starting />
      ) : (
        <>
          <HydrateLocation />
          <AuthProvider>
            <SafeAreaProvider initialMetrics={initialWindowMetrics ?? WITHOUT_INSETS}>
              <StatusBar barStyle="dark-content" />
              {phase !== 'running' && (
                <PermissionAgreementModal visible={phase === 'gate'} onAgree={agree} onDisagree={refuseAgreement} />
              )}
              {phase === 'starting' && <Starting />}
              {phase === 'running' && (
                <NavigationContainer
                  ref={rootNavigationRef}
                  theme={navigationTheme}
                  linking={browserHistory}
                  documentTitle={documentTitle}
                >
                  <RootStack />
                </NavigationContainer>
              )}
              {phase === 'running' && <UnfinishedPurchases />}
              <CropHost />
              <ToastHost />
            </SafeAreaProvider>
          </AuthProvider>
        </>
      )}
      <AlertHost />
    </KeyboardObserver>
  );
}

/** What the phone's splash and the browser's page (public/index.html) show before the first script runs. */
function Starting() {
  return (
    <View style={styles.starting}>
      <Logo size={96} />
    </View>
  );
}

const styles = StyleSheet.create({
  starting: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: navigationTheme.colors.background,
  },
});
