/*
 * Combines two sources, the session and the profile in the store, into one row with avatar, name
 * and buttons. The session is known first and may carry a phone number, which fills in for the
 * name until a profile exists or when it can't be loaded. There are three outcomes: a skeleton
 * while waiting, the user's details, or an invitation to sign in. Presses go through openOrLogin,
 * so the row can be pressed when signed out too.
 */
import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import { Avatar, initialLetter } from '../../components/lists/Avatar';
import { Skeleton, SkeletonBlock } from '../../components/page/Skeleton';
import { colors, radius, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { maskPhone } from '../../services/formats/maskPhone';
import { useAuth } from '../../services/session/AuthContext';
import { useAppSelector } from '../../store/useAppSelector';
import type { OpenOrLogin } from './useOpenOrLogin';

/** Shows the signed-in user, or invites the user to sign in. */
export function ProfileHeader({ openOrLogin, hasLoadFailed }: { openOrLogin: OpenOrLogin; hasLoadFailed: boolean }) {
  const { isLoggedIn, isLoading, userInfo } = useAuth();
  const { isNarrow } = useScreenSize();
  const profile = useAppSelector(({ user }) => user.profile);
  // The || operator also passes over an empty string, so a profile without a number falls back to
  // the one from the session.
  const phone = profile?.phone || userInfo?.phone;
  // A failed load ends the waiting. Without that condition, a signed-in user whose profile can't
  // be fetched would see the skeleton indefinitely.
  const isProfileLoading = isLoading || (isLoggedIn && !profile && !hasLoadFailed);
  // Takes the nickname, then the username. Without a profile it takes the masked phone, such as
  // 138****0003. The brackets matter: the general name at the end must apply to both branches,
  // including a profile whose names are both empty.
  const knownName = (profile ? profile.nickname || profile.username : maskPhone(phone ?? '')) || 'Lumora用户';
  const name = isLoggedIn ? knownName : '未登录';
  // Signed in but without a profile, there is no letter: the name is then a masked number or the
  // general name, and its first character would say nothing about the user.
  const letter = !isLoggedIn ? '?' : profile ? initialLetter(name) : undefined;
  // Only absolute web addresses are passed on; the test for 'http' covers https as well. For other
  // values the avatar gets no uri.
  const avatarUrl = isLoggedIn && profile?.avatar?.startsWith('http') ? profile.avatar : undefined;

  return (
    <View style={styles.header}>
      <Touchable
        accessibilityLabel={name}
        style={[styles.person, isNarrow && styles.close]}
        onPress={() => openOrLogin('EditProfile')}
      >
        {isProfileLoading ? (
          <ProfileHeaderSkeleton />
        ) : (
          <>
            <View style={styles.avatar}>
              <Avatar size={isNarrow ? 46 : 58} uri={avatarUrl} letter={letter} />
            </View>
            <View style={styles.words}>
              <AppText kind={isNarrow ? 'heading' : 'display'} numberOfLines={1}>
                {name}
              </AppText>
              {isLoggedIn ? (
                <AppText kind="small" color="textSoft" numberOfLines={1}>
                  {phone ? maskPhone(phone) : '——'} · 欢迎您
                </AppText>
              ) : (
                <View style={styles.signIn}>
                  <AppText kind="small" strong color="accentText">
                    点击登录，享受更多服务
                  </AppText>
                  <Icon name="xyoujiantou" size={16} color="accentText" />
                </View>
              )}
            </View>
          </>
        )}
      </Touchable>
      {isLoggedIn && <IconButton name="xerweima" label="我的二维码" onPress={() => openOrLogin('MyQRCode')} />}
      <IconButton name="xshezhi" label="设置" onPress={() => openOrLogin('Settings')} />
    </View>
  );
}

/**
 * The circle matches the avatar on normal screens: 58 plus a border of 3 on both sides is 64.
 */
const ProfileHeaderSkeleton = () => (
  <Skeleton>
    <View style={styles.person}>
      <SkeletonBlock onPage width={64} height={64} borderRadius={32} />
      <View style={styles.skeletonText}>
        <SkeletonBlock onPage width={112} height={28} />
        <SkeletonBlock onPage width={136} height={14} />
      </View>
    </View>
  </Skeleton>
);

const styles = StyleSheet.create({
  // The icon buttons have invisible padding. The negative margin aligns their icons with the edge of the page.
  header: { flexDirection: 'row', alignItems: 'center', marginRight: -space.s },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.l },
  close: { gap: space.m },
  avatar: { borderWidth: 3, borderColor: colors.card, borderRadius: radius.full },
  words: { flex: 1 },
  signIn: { flexDirection: 'row', alignItems: 'center' },
  skeletonText: { gap: space.s },
});
