import { useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View, type ViewStyle } from 'react-native';

import { getPageOwner, setPageOwner } from '../../services/navigation/pageOwners';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { SignedOutState } from '../page/PageState';
import { Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';

interface Props {
  routeKey: string;
  title: string;
  children: React.ReactNode;
}

/**
 * Shows a page only to the user who opened it, or who was the first to sign in on it. While nobody is signed in, a
 * request to sign in covers the page, and its state is kept. If another user signs in, `closeOtherUsersPages` closes
 * it.
 */
export function PrivatePage({ routeKey, title, children }: Props) {
  const { userKey = null } = useOptionalAuth() ?? {};
  const [owner, setOwner] = useState(() => getPageOwner(routeKey) ?? userKey);
  if (owner === null && userKey !== null) setOwner(userKey);
  useEffect(() => {
    if (owner !== null) setPageOwner(routeKey, owner);
  }, [routeKey, owner]);

  const isOwn = owner === null || owner === userKey;
  if (!isOwn && userKey !== null) return null;
  return (
    <>
      <View aria-hidden={!isOwn} style={[styles.page, !isOwn && styles.covered]}>
        {children}
      </View>
      {!isOwn && (
        <View style={StyleSheet.absoluteFill}>
          <StatusBar barStyle="dark-content" />
          <Screen scroll={false} header={<ScreenHeader title={title} />}>
            <SignedOutState />
          </Screen>
        </View>
      )}
    </>
  );
}

const styles = StyleSheet.create({
  page: { flex: 1 },
  // On phones, the view above covers the page. In browsers, this style also keeps keyboard users out of it, and
  // preserves its scroll position.
  covered: { visibility: 'hidden', contentVisibility: 'hidden' } as ViewStyle,
});
