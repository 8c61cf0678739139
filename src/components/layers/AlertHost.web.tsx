import { useSyncExternalStore } from 'react';
import { Modal, StyleSheet, View } from 'react-native';

import type { AlertButton } from '../../platform/alert';
import { alerts } from '../../platform/alert.web';
import { AppText } from '../base/AppText';
import { Button } from '../controls/Button';
import { colors, radius, shadow, space } from '../tokens';

/** Shows the app's alerts, the oldest first; mounted once, above everything. */
export function AlertHost() {
  const alert = useSyncExternalStore(alerts.subscribe, alerts.current);
  if (!alert) return null;

  const press = (button?: AlertButton) => {
    alerts.closeCurrent();
    button?.onPress?.();
  };
  const cancel = () =>
    alert.cancelable &&
    press(alert.buttons.find((button) => button.style === 'cancel') ?? { text: '', onPress: alert.onDismiss });
  const stacked = alert.buttons.length > 2;

  return (
    <Modal transparent visible animationType="fade" onRequestClose={cancel}>
      <View style={styles.scrim}>
        <View accessibilityRole="alert" aria-label={alert.title} style={styles.card}>
          <AppText kind="title" center>
            {alert.title}
          </AppText>
          {Boolean(alert.message) && (
            <AppText color="textSoft" center style={styles.message}>
              {alert.message}
            </AppText>
          )}
          <View style={[styles.buttons, stacked && styles.stacked]}>
            {alert.buttons.map((button) => (
              <Button
                key={button.text}
                label={button.text}
                size="medium"
                kind={button.style === 'cancel' ? 'outline' : button.style === 'destructive' ? 'danger' : 'primary'}
                style={!stacked && styles.share}
                onPress={() => press(button)}
              />
            ))}
          </View>
        </View>
      </View>
    </Modal>
  );
}

const styles = StyleSheet.create({
  scrim: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xxxl,
    backgroundColor: colors.scrim,
  },
  card: {
    width: '100%',
    maxWidth: 320,
    gap: space.s,
    padding: space.xl,
    borderRadius: radius.xl,
    backgroundColor: colors.card,
    ...shadow.float,
  },
  message: { whiteSpace: 'pre-line' } as object,
  buttons: { flexDirection: 'row', gap: space.m, marginTop: space.m },
  stacked: { flexDirection: 'column' },
  share: { flex: 1 },
});
