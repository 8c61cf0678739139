import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { AppText } from '../base/AppText';
import { Card } from '../base/Card';
import { Button } from '../controls/Button';
import { TextLink } from '../controls/TextLink';
import type { GlyphName } from '../icons/glyphs';
import { Icon } from '../icons/Icon';
import { colors, radius, space } from '../tokens';

export function Loading({ label = '加载中...' }: { label?: string }) {
  return (
    <View accessibilityRole="progressbar" accessibilityLabel={label} style={styles.state}>
      <ActivityIndicator color={colors.accent} />
      <AppText kind="small" color="textSoft">
        {label}
      </AppText>
    </View>
  );
}

interface NoteProps {
  icon: GlyphName;
  title: string;
  /** What it means, or what to do about it. */
  hint?: string;
  action?: { label: string; onPress: () => void };
}

/** Nothing here yet: says so kindly and, where there is one, shows the way on. */
export function Empty({ icon, title, hint, action }: NoteProps) {
  return (
    <View style={styles.state}>
      <View style={styles.disc}>
        <Icon name={icon} size={32} color="accent" strokeWidth={1.5} />
      </View>
      <AppText strong center>
        {title}
      </AppText>
      {hint && (
        <AppText kind="small" color="textSoft" center>
          {hint}
        </AppText>
      )}
      {action && (
        <Button label={action.label} kind="soft" size="medium" style={styles.action} onPress={action.onPress} />
      )}
    </View>
  );
}

/** Something did not come: what, and a way to try again. */
export function Failed({
  message,
  title = '加载失败',
  onRetry,
}: {
  message?: string;
  title?: string;
  onRetry?: () => void;
}) {
  return <Empty icon="xjinggao" title={title} hint={message} action={onRetry && { label: '重试', onPress: onRetry }} />;
}

/** The same for a part of a page whose other parts are there. */
export function FailedCard({ message = '加载失败', onRetry }: { message?: string; onRetry: () => void }) {
  return (
    <Card accessibilityRole="alert" style={styles.card}>
      <AppText kind="small" color="textSoft" style={styles.reason}>
        {message}
      </AppText>
      <TextLink label="重试" onPress={onRetry} />
    </Card>
  );
}

const styles = StyleSheet.create({
  state: { flexGrow: 1, alignItems: 'center', justifyContent: 'center', gap: space.s, padding: space.xxxl },
  disc: {
    width: 72,
    height: 72,
    alignItems: 'center',
    justifyContent: 'center',
    marginBottom: space.s,
    borderRadius: radius.full,
    backgroundColor: colors.accentSoft,
  },
  action: { marginTop: space.m, paddingHorizontal: space.xxl },
  card: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  reason: { flex: 1 },
});
