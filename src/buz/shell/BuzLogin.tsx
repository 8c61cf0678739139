/*
 * Shows an entrance for each role and sends the user on. The entrances come from `ROLE_ENTRANCES`,
 * while `useEnterBusinessSide` tells which roles the user has, which one is being checked, and how
 * to enter. Pressing an entrance calls `enterRole` if the user is signed in, and opens the login
 * page otherwise. The header and the entrances have smaller variants for low and very narrow
 * screens.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { AppText } from '../../components/base/AppText';
import { CornerDecoration } from '../../components/base/CornerDecoration';
import { Spinner } from '../../components/base/Spinner';
import { Touchable } from '../../components/base/Touchable';
import { Button } from '../../components/controls/Button';
import { IconButton } from '../../components/controls/IconButton';
import { Icon } from '../../components/icons/Icon';
import type { IconName } from '../../components/icons/iconShapes';
import { IconWithCircle, type PastelColor } from '../../components/icons/IconWithCircle';
import { FullWidthTop, Screen } from '../../components/page/Screen';
import { colors, radius, shadow, space } from '../../components/tokens';
import { useScreenSize } from '../../hooks/useScreenSize';
import { closeBuz, openRoute } from '../../services/navigation/openRoute';
import { useAuth } from '../../services/session/AuthContext';
import { useEnterBusinessSide, type SelectableRole } from './useEnterBusinessSide';

interface RoleEntrance {
  role: SelectableRole;
  label: string;
  icon: IconName;
  circleColor: PastelColor;
  /**
   * The text below the label. `neutral` is shown until the app knows whether the user has this role, `inside` if they
   * have it, and `outside` if they don't.
   */
  notes: [neutral: string, inside: string, outside: string];
}

/**
 * Shown in this order. `role` is also used to look up the user's roles and to enter, and `notes`
 * must keep its order, because the three texts are told apart by position only.
 */
const ROLE_ENTRANCES: RoleEntrance[] = [
  {
    role: 'merchant',
    label: '商家',
    icon: 'xdianpu',
    circleColor: 'peach',
    notes: ['店铺管理 · 订单与商品', '商家工作台', '入驻我的店铺'],
  },
  {
    role: 'agent',
    label: '代理商',
    icon: 'building',
    circleColor: 'sky',
    notes: ['代理店铺 · 数据统计', '代理商数据中心', '我要成为代理商'],
  },
];

/** The entrance to the business side. Signed-in users choose whether to enter as a merchant or as an agent. */
export function BuzLogin() {
  // The header reaches up to the top edge of the screen, so it adds this inset as padding to keep
  // the back button below the status bar.
  const { top } = useSafeAreaInsets();
  const { height, isVeryNarrow } = useScreenSize();
  // A height of 639 counts as low, 640 doesn't. The low styles stand after the normal ones in each
  // style list, so they replace just the values they name.
  const isLowScreen = height < LOW_SCREEN_HEIGHT;
  // While `isLoading` is true, it isn't settled whether the user is signed in. The login button
  // waits for that, so that it doesn't flash up for users who are.
  const { isLoggedIn, isLoading } = useAuth();
  // `roleBeingChecked` is undefined if no check is running. During a check both entrances are
  // disabled, so a second one can't be started, but only the pressed one shows the spinner.
  const { roles, roleBeingChecked, enterRole } = useEnterBusinessSide();
  const signIn = () => openRoute('Login');

  return (
    <Screen>
      <FullWidthTop style={[styles.head, isLowScreen && styles.lowHead, { paddingTop: top }]}>
        <CornerDecoration size={420} overflow={{ right: 120, top: 40 }} color="ember" opacity={0.13} />
        <IconButton name="xfanhui" size={26} color="onInk" label="返回" style={styles.back} onPress={closeBuz} />
        <View style={[styles.badge, isLowScreen && styles.lowBadge]}>
          <AppText color="onAccent" style={[styles.letter, isLowScreen && styles.lowLetter]}>
            商
          </AppText>
        </View>
        <AppText kind="display" color="onInk" accessibilityRole="header">
          商家Brennix
        </AppText>
        <AppText kind="lead" color="onInkSoft">
          请选择入口
        </AppText>
      </FullWidthTop>
      <View style={styles.entrances}>
        {ROLE_ENTRANCES.map(({ role, label, icon, circleColor, notes: [neutral, inside, outside] }) => {
          // Has three states: undefined means not known yet, and must not be treated like false,
          // or the app would invite merchants to open a shop they already have.
          const hasRole = roles[role].data;
          // For the merchant entrance, undefined gives "店铺管理 · 订单与商品", true gives "商家工作台" and
          // false gives "入驻我的店铺". Screen readers get the same note, as it is part of the label.
          const note = hasRole === undefined ? neutral : hasRole ? inside : outside;
          return (
            <Touchable
              key={role}
              accessibilityLabel={`${label}，${note}`}
              aria-busy={roleBeingChecked === role}
              disabled={roleBeingChecked !== undefined}
              pressEffect="shrink"
              style={[styles.entrance, isVeryNarrow && styles.compactEntrance]}
              onPress={() => (isLoggedIn ? enterRole(role) : signIn())}
            >
              <IconWithCircle name={icon} size={48} circleColor={circleColor} strokeWidth={1.75} />
              <View style={styles.words}>
                <AppText kind="heading">{label}</AppText>
                <AppText color="textSoft">{note}</AppText>
              </View>
              {roleBeingChecked === role ? <Spinner color="ink" /> : <Icon name="forward" size={24} color="ink" />}
            </Touchable>
          );
        })}
      </View>
      {!isLoggedIn && !isLoading && <Button kind="ink" label="去登录" onPress={signIn} />}
    </Screen>
  );
}

/** On screens lower than this, the header is smaller, so that both entrances are visible. */
const LOW_SCREEN_HEIGHT = 640;

/**
 * The negative margin of the header pulls the entrances up over its dark area, and the bottom
 * padding keeps the header's texts clear of them. On low screens the padding shrinks from 208 to
 * 128 but the margin stays, so 80 points are saved and the overlap remains the same.
 * `compactEntrance` has to repeat `paddingLeft`, because the one from `entrance` would otherwise
 * win over the general `padding`.
 */
const styles = StyleSheet.create({
  // The first entrance overlaps the lower part of the header.
  head: {
    overflow: 'hidden',
    marginBottom: -96 - space.l,
    paddingHorizontal: space.xl,
    paddingBottom: 208,
    backgroundColor: colors.ink,
  },
  back: { marginTop: space.xxs, marginLeft: -space.l },
  badge: {
    width: 88,
    height: 88,
    alignItems: 'center',
    justifyContent: 'center',
    marginTop: 62,
    marginBottom: space.xl + space.xs,
    borderRadius: radius.full,
    backgroundColor: colors.accent,
  },
  letter: { fontSize: 44, lineHeight: 56, fontWeight: '700' },
  lowHead: { paddingBottom: 128 },
  lowBadge: { width: 56, height: 56, marginTop: 0, marginBottom: space.m },
  lowLetter: { fontSize: 28, lineHeight: 36 },
  entrances: { gap: space.m },
  entrance: {
    minHeight: 128,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xxl,
    padding: space.xl,
    paddingLeft: space.xxl + space.xs,
    borderRadius: radius.l,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  compactEntrance: { gap: space.m, padding: space.m, paddingLeft: space.m },
  words: { flex: 1, gap: space.xs },
});
