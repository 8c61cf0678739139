import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { useScreenReaderAnnouncement } from '../../hooks/useScreenReaderAnnouncement';
import { onNetworkReconnect } from '../../platform/device/network';
import { openRoute } from '../../services/navigation/openRoute';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Button } from '../controls/Button';
import { Illustration } from '../drawings/Illustration';
import type { IllustrationName } from '../drawings/illustrations';
import { Icon } from '../icons/Icon';
import type { IconName } from '../icons/iconShapes';
import { MIN_TOUCH_SIZE, space } from '../tokens';

/** Spinner for content whose layout isn't known yet. If it is known, use a skeleton such as `ListSkeleton`. */
export function LoadingState({ label = '加载中...' }: { label?: string }) {
  return (
    <View accessibilityRole="progressbar" accessibilityLabel={label} style={[styles.state, styles.loading]}>
      <Spinner />
      <AppText color="textSoft" style={styles.label}>
        {label}
      </AppText>
    </View>
  );
}

/** Spinner in the middle of a dark screen, for videos and the camera. */
export const LoadingOnDark = () => (
  <View accessibilityRole="progressbar" accessibilityLabel="加载中..." style={styles.dark}>
    <Spinner size={36} color="onAccent" />
    <AppText color="onDark">加载中...</AppText>
  </View>
);

interface EmptyProps {
  drawing?: IllustrationName;
  /** Set a smaller width in a sheet, or if there is other content. */
  drawingWidth?: number;
  title: string;
  /** Explains the title, or tells the user what to do. */
  hint?: string;
  action?: { label: string; icon?: IconName; onPress: () => void };
  /** Uses light text, for a dark background such as that of videos. */
  onDark?: boolean;
}

/** Tells the user that there is nothing to show yet, with a drawing and an optional button. */
export function EmptyState({ drawing = 'parcel', drawingWidth, title, hint, action, onDark }: EmptyProps) {
  return (
    <View style={styles.state}>
      <Illustration name={drawing} width={drawingWidth} />
      <AppText
        kind="heading"
        center
        color={onDark ? 'onAccent' : 'text'}
        accessibilityRole="header"
        style={styles.title}
      >
        {title}
      </AppText>
      {hint && (
        <AppText color={onDark ? 'onDark' : 'textSoft'} center style={styles.hint}>
          {hint}
        </AppText>
      )}
      {action && <Button kind={onDark ? 'outline' : 'ink'} size="medium" style={styles.action} {...action} />}
    </View>
  );
}

interface ErrorProps {
  title?: string;
  message?: string;
  onRetry?: () => void;
  /** Replaces the button text "重试" (retry), for a button that does more than that. */
  retryLabel?: string;
  /** Whether the request failed without a network: it is then repeated as soon as the network is back. */
  isOffline?: boolean;
  onDark?: boolean;
}

/** Retries as soon as the network is back, if the request failed without one. */
function useRetryWithNetwork(isOffline: boolean, onRetry?: () => void): void {
  const retry = useEffectEvent(() => onRetry?.());
  useEffect(() => (isOffline ? onNetworkReconnect(retry) : undefined), [isOffline]);
}

/** Tells the user that something couldn't be loaded, and offers to retry. */
export function ErrorState({
  title = '加载失败',
  message,
  onRetry,
  retryLabel = '重试',
  isOffline = message === NO_ANSWER_MESSAGE,
  onDark,
}: ErrorProps) {
  useRetryWithNetwork(isOffline, onRetry);
  useScreenReaderAnnouncement(message === NO_ANSWER_MESSAGE || !message ? (message ?? title) : `${title}，${message}`);
  const action = onRetry && { label: retryLabel, icon: 'refresh' as const, onPress: onRetry };
  if (message !== NO_ANSWER_MESSAGE) {
    return <EmptyState drawing="puzzled" title={title} hint={message} action={action} onDark={onDark} />;
  }
  const [what, whatToDo] = message.split('，');
  return <EmptyState drawing="unplugged" title={what!} hint={whatToDo} action={action} onDark={onDark} />;
}

/** Asks the user to sign in, on pages that need an account. */
export function SignedOutState({ title = '登录后查看', hint }: Pick<Partial<EmptyProps>, 'title' | 'hint'>) {
  const signIn = { label: '去登录', onPress: () => openRoute('Login') };
  return <EmptyState drawing="tea" title={title} hint={hint} action={signIn} />;
}

/** Small version of `ErrorState`, for one part of a page. */
export function ErrorCard({ message = '加载失败', onRetry }: { message?: string; onRetry: () => void }) {
  useRetryWithNetwork(message === NO_ANSWER_MESSAGE, onRetry);
  useScreenReaderAnnouncement(message);
  return (
    <Card style={styles.row}>
      <Icon name="offline" size={22} color="textFaint" />
      <AppText style={styles.text}>{message}</AppText>
      <Touchable accessibilityLabel="重试" style={styles.retry} onPress={onRetry}>
        <Icon name="refresh" size={18} color="accentText" strokeWidth={2} />
        <AppText strong color="accentText">
          重试
        </AppText>
      </Touchable>
    </Card>
  );
}

/** Small version of `EmptyState`, for one part of a page. */
export function EmptyCard({ icon, title }: { icon: IconName; title: string }) {
  return (
    <Card style={styles.row}>
      <Icon name={icon} size={22} color="textFaint" />
      <AppText color="textSoft" style={styles.text}>
        {title}
      </AppText>
    </Card>
  );
}

const styles = StyleSheet.create({
  // The large padding at the bottom lifts the content slightly above the centre, which looks better balanced.
  state: {
    flexGrow: 1,
    alignItems: 'center',
    justifyContent: 'center',
    paddingTop: space.l,
    paddingHorizontal: space.xxxl,
    paddingBottom: 72,
  },
  loading: { flexDirection: 'row', gap: space.s, paddingHorizontal: space.l },
  label: { flexShrink: 1 },
  dark: { ...StyleSheet.absoluteFill, alignItems: 'center', justifyContent: 'center', gap: space.m },
  // Prevents a single character in the last line, in browsers.
  title: { marginTop: space.xl, marginHorizontal: -space.xl, textWrap: 'balance' } as TextStyle,
  hint: { maxWidth: 280, marginTop: space.xs },
  action: { minWidth: 136, marginTop: space.xl },
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  text: { flex: 1 },
  retry: { minHeight: MIN_TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
