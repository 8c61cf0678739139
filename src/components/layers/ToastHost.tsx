import { useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useStore } from 'zustand';

import { shownPermissionPurpose, type PermissionPurpose } from '../../platform/device/permissionPurpose';
import { isMediaLoading } from '../../platform/media/openPicker';
import { announce } from '../../platform/view/announce';
import { currentToast, type Toast } from '../../services/toast';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { Icon } from '../icons/Icon';
import { colors, HEADER_HEIGHT, radius, shadow, space } from '../tokens';
import { LayerSlotContext } from './layerSlot';

/**
 * The toast that screen readers have announced. When a layer closes, the `ToastHost` below it shows the same toast
 * again. Screen readers must not announce it twice.
 */
let announcedToast: Toast | PermissionPurpose | undefined;

const READING_MEDIA: Toast = { text: '正在读取…', kind: 'busy' };

/**
 * Shows one message at a time: why the app needs an Android permission, the text of `showToast`, or that chosen photos
 * or videos are still loading. Each `ModalLayer` renders a host, too; only the topmost one shows the message.
 */
export function ToastHost() {
  // Without a `SafeAreaProvider` around this host, the insets are 0.
  const { top = 0, bottom = 0 } = useContext(SafeAreaInsetsContext) ?? {};
  const isComing = useStore(isMediaLoading);
  const purpose = useStore(shownPermissionPurpose);
  const brief = useStore(currentToast);
  const toast = purpose ?? brief ?? (isComing ? READING_MEDIA : undefined);
  const place = useContext(LayerSlotContext);
  const isCovered = useStore(place) !== undefined;
  const shown = isCovered ? undefined : toast;
  useEffect(() => {
    if (!toast) announcedToast = undefined;
    if (!shown || shown === announcedToast) return;
    announcedToast = shown;
    announce(shown.text);
  }, [shown, toast]);
  if (!shown) return null;
  return (
    <View
      pointerEvents="none"
      style={[
        styles.container,
        { paddingTop: top + HEADER_HEIGHT + space.s, paddingBottom: bottom + BOTTOM_DISTANCE },
        'isAtBottom' in shown && shown.isAtBottom && styles.foot,
      ]}
    >
      <ToastBubble {...shown} />
    </View>
  );
}

export const ToastBubble = ({ text, kind }: Toast | PermissionPurpose) => (
  <View style={styles.toast}>
    {kind === 'busy' ? <Spinner color="toastWarm" /> : <Icon {...ICONS[kind]} size={22} />}
    <AppText color="onInk" style={styles.text}>
      {text}
    </AppText>
  </View>
);

const ICONS = {
  done: { name: 'xchenggong', color: 'toastGreen' },
  failed: { name: 'alert', color: 'toastWarm' },
  purpose: { name: 'xguanyu', color: 'onInk' },
} as const;

/**
 * Only for toasts with `isAtBottom`: their distance from the bottom edge, so that they don't cover the page's main
 * button and the checkbox above it.
 */
const BOTTOM_DISTANCE = 160;

const styles = StyleSheet.create({
  // By default, a toast is shown below the header, where it doesn't cover the next button to press.
  container: { position: 'absolute', inset: 0, alignItems: 'center', paddingHorizontal: space.xxl },
  foot: { justifyContent: 'flex-end' },
  toast: {
    maxWidth: 326,
    minHeight: 48,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingVertical: space.m,
    paddingLeft: space.l,
    paddingRight: space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.ink,
    ...shadow.float,
  },
  text: { flexShrink: 1 },
});
