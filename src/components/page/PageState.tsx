import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View, type TextStyle } from 'react-native';

import { NO_ANSWER_MESSAGE } from '../../api/core/ApiResult';
import { useAnnouncement } from '../../hooks/useAnnouncement';
import { onNetworkBack } from '../../platform/device/network';
import { openRoute } from '../../services/navigation/openRoute';
import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Spinner } from '../base/Spinner';
import { Touchable } from '../base/Touchable';
import { Button } from '../controls/Button';
import { Drawing } from '../drawings/Drawing';
import type { SceneName } from '../drawings/scenes';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { space, TOUCH_SIZE } from '../tokens';

/** On its way, where nobody knows the shape of what comes. Where it is known, draw it pale: `PaleList` and its like. */
export function Loading({ label = '加载中...' }: { label?: string }) {
  return (
    <View accessibilityRole="progressbar" accessibilityLabel={label} style={[styles.state, styles.loading]}>
      <Spinner />
      <AppText color="textSoft" style={styles.label}>
        {label}
      </AppText>
    </View>
  );
}

/** The same for films and the camera, in the middle of the screen whatever else is on it. */
export const LoadingOnDark = () => (
  <View accessibilityRole="progressbar" accessibilityLabel="加载中..." style={styles.dark}>
    <Spinner size={36} color="onAccent" />
    <AppText color="onDark">加载中...</AppText>
  </View>
);

interface EmptyProps {
  drawing?: SceneName;
  /** How wide the drawing is. Smaller in a sheet or under other content. */
  drawingWidth?: number;
  title: string;
  /** What it means, or what to do about it. */
  hint?: string;
  action?: { label: string; icon?: GlyphName; onPress: () => void };
  /** Where films are shown. */
  onDark?: boolean;
}

/** Nothing here yet: says so kindly and, where there is one, shows the way on. */
export function EmptyState({ drawing = 'parcel', drawingWidth, title, hint, action, onDark }: EmptyProps) {
  return (
    <View style={styles.state}>
      <Drawing scene={drawing} width={drawingWidth} />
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

interface FailedProps {
  title?: string;
  message?: string;
  onRetry?: () => void;
  /** For a way on that is more than trying the same again. */
  retryLabel?: string;
  /** It failed for want of a network, whatever the message. */
  isOffline?: boolean;
  onDark?: boolean;
}

/** What failed for want of a network is asked for again as soon as there is one. */
function useRetryWithNetwork(isOffline: boolean, onRetry?: () => void): void {
  const retry = useEffectEvent(() => onRetry?.());
  useEffect(() => (isOffline ? onNetworkBack(retry) : undefined), [isOffline]);
}

/** Something did not come: what, and a way to try again. */
export function ErrorState({
  title = '加载失败',
  message,
  onRetry,
  retryLabel = '重试',
  isOffline = message === NO_ANSWER_MESSAGE,
  onDark,
}: FailedProps) {
  useRetryWithNetwork(isOffline, onRetry);
  useAnnouncement(message === NO_ANSWER_MESSAGE || !message ? (message ?? title) : `${title}，${message}`);
  const action = onRetry && { label: retryLabel, icon: 'refresh' as const, onPress: onRetry };
  if (message !== NO_ANSWER_MESSAGE) {
    return <EmptyState drawing="puzzled" title={title} hint={message} action={action} onDark={onDark} />;
  }
  const [what, whatToDo] = message.split('，');
  return <EmptyState drawing="unplugged" title={what!} hint={whatToDo} action={action} onDark={onDark} />;
}

/** For people who are signed in. */
export function SignedOutState({ title = '登录后查看', hint }: Pick<Partial<EmptyProps>, 'title' | 'hint'>) {
  const signIn = { label: '去登录', onPress: () => openRoute('Login') };
  return <EmptyState drawing="tea" title={title} hint={hint} action={signIn} />;
}

/** `Failed` for a part of a page whose other parts are there. */
export function ErrorCard({ message = '加载失败', onRetry }: { message?: string; onRetry: () => void }) {
  useRetryWithNetwork(message === NO_ANSWER_MESSAGE, onRetry);
  useAnnouncement(message);
  return (
    <Card style={styles.row}>
      <Icon name="offline" size={22} color="textFaint" />
      <AppText style={styles.words}>{message}</AppText>
      <Touchable accessibilityLabel="重试" style={styles.retry} onPress={onRetry}>
        <Icon name="refresh" size={18} color="accentText" strokeWidth={2} />
        <AppText strong color="accentText">
          重试
        </AppText>
      </Touchable>
    </Card>
  );
}

/** `Empty` for a part of a page whose other parts are there. */
export function EmptyCard({ icon, title }: { icon: GlyphName; title: string }) {
  return (
    <Card style={styles.row}>
      <Icon name={icon} size={22} color="textFaint" />
      <AppText color="textSoft" style={styles.words}>
        {title}
      </AppText>
    </Card>
  );
}

const styles = StyleSheet.create({
  // The room below lifts it to where the eye looks for the middle of a page.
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
  // Browsers then leave no single sign in the last line.
  title: { marginTop: space.xl, textWrap: 'balance' } as TextStyle,
  hint: { maxWidth: 280, marginTop: space.xs },
  action: { minWidth: 136, marginTop: space.xl },
  row: { minHeight: 60, flexDirection: 'row', alignItems: 'center', gap: space.m, paddingVertical: space.s },
  words: { flex: 1 },
  retry: { minHeight: TOUCH_SIZE, flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
