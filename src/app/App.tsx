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
import { PendingPaymentChecker } from './PendingPaymentChecker';
import { PermissionAgreementModal } from './PermissionAgreementModal';
import { showAgreementRequired, useStartUp } from './useStartUp';

/** The interface of this module includes these functions. The app itself imports them from their own file. */
export { getCsUnreadCount, subscribeToCsUnreadCount } from '../services/unread/csUnreadCount';

/** Shows titles such as "钱包 · Lumora" in the browser's tab. */
const documentTitle = {
  formatter: (options?: { title?: string }) => [options?.title, 'Lumora'].filter(Boolean).join(' · '),
};

/**
 * Browsers report their safe area only after the first render. Without these initial values, the screen would stay
 * empty until then.
 */
const DEFAULT_METRICS = {
  frame: { x: 0, y: 0, ...Dimensions.get('window') },
  insets: { top: 0, right: 0, bottom: 0, left: 0 },
};

export function App() {
  const { phase, agree } = useStartUp();
  return (
    <KeyboardObserver>
      {phase === 'checking' ? (
        <StartUpLogo />
      ) : (
        <>
          <HydrateLocation />
          <AuthProvider>
            <SafeAreaProvider initialMetrics={initialWindowMetrics ?? DEFAULT_METRICS}>
              <StatusBar barStyle="dark-content" />
              {phase !== 'running' && (
                <PermissionAgreementModal
                  visible={phase === 'gate'}
                  onAgree={agree}
                  onDisagree={showAgreementRequired}
                />
              )}
              {phase === 'starting' && <StartUpLogo />}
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
              {phase === 'running' && <PendingPaymentChecker />}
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

/**
 * Shows the same logo as the phone's splash screen and as public/index.html, so that nothing changes when the app's
 * code starts.
 */
function StartUpLogo() {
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
