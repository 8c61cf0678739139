import { StyleSheet, View } from 'react-native';

import { AppText } from '../../components/base/AppText';
import { Touchable } from '../../components/base/Touchable';
import { IconButton } from '../../components/controls/IconButton';
import { Avatar } from '../../components/lists/Avatar';
import { colors, radius, space } from '../../components/tokens';
import { maskPhone } from '../../services/formats/maskPhone';
import { useAuth } from '../../services/session/AuthContext';
import { useAppSelector } from '../../store/useAppSelector';
import type { Open } from './useOpen';

/** Who is signed in, and the way to change it. */
export function ProfileHeader({ open }: { open: Open }) {
  const { isLoggedIn, userInfo } = useAuth();
  const profile = useAppSelector(({ user }) => user.profile);
  const phone = profile?.phone || userInfo?.phone;
  const name = isLoggedIn ? profile?.nickname || profile?.username || 'Lumora用户' : '未登录';
  const letter = isLoggedIn
    ? (profile?.nickname || profile?.username || userInfo?.phone || 'U').charAt(0).toUpperCase()
    : '?';
  const picture = isLoggedIn && profile?.avatar?.startsWith('http') ? profile.avatar : undefined;

  return (
    <View style={styles.header}>
      <Touchable accessibilityLabel={name} style={styles.person} onPress={() => open('EditProfile')}>
        <View style={styles.picture}>
          <Avatar size={58} uri={picture} letter={letter} />
        </View>
        <View style={styles.words}>
          <AppText kind="display" numberOfLines={1}>
            {name}
          </AppText>
          <AppText kind="small" color="textSoft" numberOfLines={1}>
            {isLoggedIn ? `${phone ? maskPhone(phone) : '——'} · 欢迎您` : '点击登录，享受更多服务'}
          </AppText>
        </View>
      </Touchable>
      {isLoggedIn && <IconButton name="xerweima" label="我的二维码" onPress={() => open('MyQRCode')} />}
      <IconButton name="xshezhi" label="设置" onPress={() => open('Settings')} />
    </View>
  );
}

const styles = StyleSheet.create({
  // The buttons reach into the page's margin, so that their drawings stand at its edge.
  header: { flexDirection: 'row', alignItems: 'center', marginRight: -space.s },
  person: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: space.l },
  picture: { borderWidth: 3, borderColor: colors.card, borderRadius: radius.full },
  words: { flex: 1 },
});
