import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { useEffect } from 'react';

import { browserStackRouter } from '../../services/navigation/browserBack';
import { closeOtherUsersPages } from '../../services/navigation/pageOwners';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { ErrorBoundary } from '../page/ErrorBoundary';
import type { ScreenEntry } from './lazyScreen';
import { MoveFocusToScreen } from './MoveFocusToScreen';
import { PrivatePage } from './PrivatePage';
import { ResetOnUserSwitch } from './ResetOnUserSwitch';
import { ScreenContainer, stackOptions } from './ScreenContainer';
import { ScreenPlaceholder } from './ScreenPlaceholder';

const Stack = createNativeStackNavigator();

interface Props {
  /** The screens by route name. The stack starts with the first one. */
  screens: Record<string, ScreenEntry>;
  /**
   * Route names of the screens that can't be left by swiping back: users would leave the home page or the business side
   * by accident.
   */
  withoutBackSwipe: string[];
  /**
   * Whether the app is about to open another screen than the first one. While this is true, only a placeholder is
   * shown, and no screen is loaded.
   */
  isEntering?: boolean;
  /** Whether a `PrivatePage` already surrounds all these screens. */
  isInPrivatePage?: boolean;
}

/** A stack navigator with the screens of one side of the app: for customers, or for businesses. */
export function ScreenStack({ screens, withoutBackSwipe, isEntering, isInPrivatePage }: Props) {
  const firstScreen = Object.keys(screens)[0];
  const userSwitchCount = useOptionalAuth()?.userSwitchCount;
  // Close the previous user's pages only now: they are empty by this time, so none of them asks whether to discard
  // unsaved text.
  useEffect(closeOtherUsersPages, [userSwitchCount]);
  return (
    <Stack.Navigator
      UNSTABLE_router={browserStackRouter}
      screenOptions={{ headerShown: false, ...stackOptions }}
      screenLayout={({ children, route }) =>
        isEntering ? (
          <ScreenPlaceholder />
        ) : (
          <ScreenContainer>
            <ErrorBoundary hasBackButton={route.name !== firstScreen}>
              {isInPrivatePage ? (
                children
              ) : (
                <PageAccess entry={screens[route.name]!} routeKey={route.key} params={route.params}>
                  {children}
                </PageAccess>
              )}
            </ErrorBoundary>
            <MoveFocusToScreen />
          </ScreenContainer>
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

interface PageAccessProps {
  entry: ScreenEntry;
  routeKey: string;
  params?: object;
  children: React.ReactNode;
}

/** Decides what happens to a page when another user signs in: it stays, is reset, or is closed. */
function PageAccess({
  entry: { title, isPublic: isPublicFor, staysOnUserSwitch },
  routeKey,
  params,
  children,
}: PageAccessProps) {
  if (staysOnUserSwitch) return children;
  const isPublic = typeof isPublicFor === 'function' ? isPublicFor({ ...params }) : isPublicFor;
  if (isPublic) return <ResetOnUserSwitch>{children}</ResetOnUserSwitch>;
  return (
    <PrivatePage routeKey={routeKey} title={title}>
      {children}
    </PrivatePage>
  );
}
