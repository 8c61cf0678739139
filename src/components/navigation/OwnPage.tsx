import { useEffect, useState } from 'react';
import { StatusBar, StyleSheet, View, type ViewStyle } from 'react-native';

import { keepOwner, ownerOf } from '../../services/navigation/pageOwners';
import { useOptionalAuth } from '../../services/session/AuthContext';
import { SignedOutState } from '../page/PageState';
import { Screen } from '../page/Screen';
import { ScreenHeader } from '../page/ScreenHeader';

interface Props {
  /** The key of its route. */
  page: string;
  title: string;
  children: React.ReactNode;
}

/**
 * A page belongs to whoever opened it, or was the first to sign in over it. While nobody is signed in, it is covered, and
 * its owner finds it as it was. Another person never sees it: `leaveOthers` takes it away.
 */
export function OwnPage({ page, title, children }: Props) {
  const { userKey = null } = useOptionalAuth() ?? {};
  const [owner, setOwner] = useState(() => ownerOf(page) ?? userKey);
  if (owner === null && userKey !== null) setOwner(userKey);
  useEffect(() => {
    if (owner !== null) keepOwner(page, owner);
  }, [page, owner]);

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
  // A phone has the cover over it. In a browser it can't be reached by keyboard either, and keeps what was scrolled in it.
  covered: { visibility: 'hidden', contentVisibility: 'hidden' } as ViewStyle,
});
