import { useContext, useEffect } from 'react';
import { StyleSheet, View } from 'react-native';
import { SafeAreaInsetsContext } from 'react-native-safe-area-context';
import { useStore } from 'zustand';

import { shownPurpose, type Purpose } from '../../platform/device/purpose';
import { comingMedia } from '../../platform/media/oneChoice';
import { announce } from '../../platform/view/announce';
import { shownToast, type Toast } from '../../services/toast';
import { AppText } from '../base/AppText';
import { Spinner } from '../base/Spinner';
import { Icon } from '../icons/Icon';
import { colors, HEADER_HEIGHT, radius, shadow, space } from '../tokens';
import { PlaceContext } from './place';

/** It is told once, though it passes from a layer that closes to the page under it. */
let said: Toast | Purpose | undefined;

const READING: Toast = { text: '正在读取…', kind: 'busy' };

/**
 * Draws what `showToast` says, that what people have chosen is coming, or what Android asks them for. It stands over the
 * screens and in every layer; the uppermost one speaks.
 */
export function ToastHost() {
  // An alert stands outside of the pages, which alone know of the phone's edges.
  const { top = 0, bottom = 0 } = useContext(SafeAreaInsetsContext) ?? {};
  const isComing = useStore(comingMedia);
  const purpose = useStore(shownPurpose);
  const brief = useStore(shownToast);
  const toast = purpose ?? brief ?? (isComing ? READING : undefined);
  const place = useContext(PlaceContext);
  const covered = useStore(place) !== undefined;
  const shown = covered ? undefined : toast;
  useEffect(() => {
    if (!toast) said = undefined;
    if (!shown || shown === said) return;
    said = shown;
    announce(shown.text);
  }, [shown, toast]);
  if (!shown) return null;
  return (
    <View
      pointerEvents="none"
      style={[
        styles.room,
        { paddingTop: top + HEADER_HEIGHT + space.s, paddingBottom: bottom + FOOT },
        'atFoot' in shown && shown.atFoot && styles.foot,
      ]}
    >
      <ToastSign {...shown} />
    </View>
  );
}

export const ToastSign = ({ text, kind }: Toast | Purpose) => (
  <View style={styles.toast}>
    {kind === 'busy' ? <Spinner color="toastWarm" /> : <Icon {...SIGNS[kind]} size={22} />}
    <AppText color="onInk" style={styles.words}>
      {text}
    </AppText>
  </View>
);

const SIGNS = {
  done: { name: 'xchenggong', color: 'toastGreen' },
  failed: { name: 'alert', color: 'toastWarm' },
  purpose: { name: 'xguanyu', color: 'onInk' },
} as const;

/** The button that leads on stands here, with what people agree to over it. */
const FOOT = 160;

const styles = StyleSheet.create({
  // Under the header, where it covers nothing that is to be pressed next.
  room: { position: 'absolute', inset: 0, alignItems: 'center', paddingHorizontal: space.xxl },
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
  words: { flexShrink: 1 },
});
