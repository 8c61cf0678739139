/*
 * Lays out the buttons above the video and decides for each press whether to navigate, ask for
 * sign-in or call back to the parent. The props select the buttons: without `onRefresh`, both the
 * refresh pill and the entry to the user's own videos are left out. Opening the followed authors
 * is the only action that first has to wait for data, namely the user's id.
 */
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { apiService } from '../../../api/ApiService';
import { AppText } from '../../../components/base/AppText';
import { Touchable } from '../../../components/base/Touchable';
import { IconButton } from '../../../components/controls/IconButton';
import { Icon } from '../../../components/icons/Icon';
import { colors, MIN_TOUCH_SIZE, radius, space } from '../../../components/tokens';
import { useOneAtATime } from '../../../hooks/useOneAtATime';
import { useScreenSize } from '../../../hooks/useScreenSize';
import type { DialogOrigin } from '../../../platform/alerts/dialogOrigin';
import { showAlert } from '../../../platform/alerts/dialogs';
import { useAppNavigation } from '../../../services/navigation/useAppNavigation';
import { askToSignIn, showSignInDialog } from '../../../services/session/askToSignIn';
import { useAuth } from '../../../services/session/AuthContext';
import { currentUserUuid } from '../../../services/session/userUuid';

interface Props {
  /** Leave this out if the list of videos is fixed. */
  onRefresh?: () => void;
  /**
   * Changes the label of the refresh pill and disables it, so a second refresh can't be started
   * from here. Has no effect without `onRefresh`.
   */
  refreshing: boolean;
  /** Whether the screen is a tab, which has no back button. */
  isTab: boolean;
  /** Shows the tab bar again. Set this only while the bar is hidden. */
  onExitFullScreen?: () => void;
}

/** Buttons at the top of the video: the user's own videos, followed authors, refresh, and posting a video. */
export function VideoTopBar({ onRefresh, refreshing, isTab, onExitFullScreen }: Props) {
  const navigation = useAppNavigation();
  const { top } = useSafeAreaInsets();
  // Narrow screens get smaller gaps and padding. Very narrow ones also let the bar wrap and drop
  // the flexible spacer that otherwise pushes the pills to the right.
  const { isNarrow, isVeryNarrow } = useScreenSize();
  const { isLoggedIn } = useAuth();
  const { run } = useOneAtATime();

  // The login state is checked on press. Signed-out users get the dialog with `message` and stay
  // on this screen.
  const openOwnPage = (name: 'MyVideos' | 'PostVideo', message: string) =>
    isLoggedIn ? navigation.navigate(name) : showSignInDialog(message);
  // Runs through `run`, which supplies `origin` for the alert.
  const openFollowedAuthors = async (origin: DialogOrigin) => {
    // The profile is requested from the server only if no id is available locally.
    const uuid = (await currentUserUuid()) || (await apiService.getUserProfile()).data?.uuid;
    if (!uuid) return showAlert({ ...origin, actionName: '我的关注' }, '提示', '用户信息加载中，请稍后重试');
    // The user may have left while the id was loading. Without this check, the list would open on
    // top of another screen.
    if (navigation.isFocused())
      navigation.navigate('VideoAuthorRelations', { authorUuid: uuid, tab: 'following', title: '我的关注' });
  };

  // Either false or a style object, so it serves both as a style and as the condition that hides
  // the icon of the last pill.
  const tight = isNarrow && styles.tight;
  return (
    <View
      pointerEvents="box-none"
      style={[styles.bar, { top: top + space.s }, tight && styles.near, isVeryNarrow && styles.wraps]}
    >
      {!isTab && <IconButton onPicture name="xfanhui" label="返回" onPress={navigation.goBack} />}
      {onExitFullScreen && <IconButton onPicture name="xfanhui" label="退出全屏" onPress={onExitFullScreen} />}
      {onRefresh && (
        <IconButton
          onPicture
          name="xfenlei"
          size={22}
          label="我的视频"
          onPress={() => openOwnPage('MyVideos', '查看与管理我的视频请先登录')}
        />
      )}
      {!isVeryNarrow && <View pointerEvents="none" style={styles.room} />}
      <PillButton
        label="我的关注"
        style={tight}
        onPress={() => (isLoggedIn ? void run(openFollowedAuthors) : askToSignIn('查看关注列表'))}
      />
      {onRefresh && (
        <PillButton label={refreshing ? '刷新中' : '刷新'} style={tight} disabled={refreshing} onPress={onRefresh} />
      )}
      <PillButton
        withIcon={!tight}
        label="发视频"
        style={tight}
        onPress={() => openOwnPage('PostVideo', '发布视频请先登录')}
      />
    </View>
  );
}

interface PillButtonProps {
  label: string;
  withIcon?: boolean;
  disabled?: boolean;
  /**
   * Allows `condition && style`: React Native ignores false in a style array.
   */
  style: false | object;
  onPress: () => void;
}

/**
 * `disabled` and `onPress` reach Touchable through the rest props. The passed style comes after
 * `capsule`, so its padding wins.
 */
const PillButton = ({ label, withIcon, style, ...props }: PillButtonProps) => (
  <Touchable accessibilityLabel={label} style={[styles.capsule, style]} {...props}>
    {withIcon && <Icon name="xbofang" size={18} color="onAccent" strokeWidth={2} />}
    <AppText kind="small" strong color="onAccent" numberOfLines={1}>
      {label}
    </AppText>
  </Touchable>
);

const styles = StyleSheet.create({
  bar: { position: 'absolute', left: space.m, right: space.m, flexDirection: 'row', gap: space.s },
  near: { gap: space.xs },
  wraps: { flexWrap: 'wrap' },
  room: { flex: 1 },
  capsule: {
    height: MIN_TOUCH_SIZE,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.m,
    borderRadius: radius.full,
    backgroundColor: colors.cameraOverlay,
  },
  tight: { paddingHorizontal: space.s },
});
