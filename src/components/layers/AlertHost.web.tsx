import { useEffect, useState, useSyncExternalStore } from 'react';
import { Modal, StyleSheet } from 'react-native';

import type { AlertButton } from '../../platform/alerts/alert';
import { alerts } from '../../platform/alerts/alert.web';
import type { WaitingAlert } from '../../platform/alerts/waitingAlert';
import { Appear } from '../base/Appear';
import { CrashGuard } from '../page/CrashGuard';
import { colors, space } from '../tokens';
import { AlertCard } from './AlertCard';

/** Shows the app's alerts, the oldest first; mounted once, above everything. */
export function AlertHost() {
  const alert = useSyncExternalStore(alerts.subscribe, alerts.current);
  if (!alert) return null;
  const answer = (button?: AlertButton) => {
    alerts.close(alert.id);
    button?.onPress?.();
  };
  return (
    <CrashGuard key={alert.id} onBreak={answer}>
      <Alert alert={alert} onAnswer={answer} />
    </CrashGuard>
  );
}

/** As long as a second tap may still mean the alert before. */
const DOUBLE_TAP_MS = 500;

interface AlertProps {
  alert: WaitingAlert;
  onAnswer: (button?: AlertButton) => void;
}

function Alert({ alert, onAnswer }: AlertProps) {
  const [ready, setReady] = useState(() => Date.now() - alerts.closedAt() > DOUBLE_TAP_MS);
  useEffect(() => {
    const timer = setTimeout(() => setReady(true), DOUBLE_TAP_MS);
    return () => clearTimeout(timer);
  }, []);

  const cancel = () => {
    if (!ready || !alert.cancelable) return;
    onAnswer(
      alert.buttons.find((button) => button.style === 'cancel') ?? { text: '', onPress: () => alert.onDismiss?.() },
    );
  };
  // The Modal's own fade would leave the focus to the sheet underneath until it ends, and a quick press would be lost.
  return (
    <Modal transparent visible animationType="none" onRequestClose={cancel}>
      <Appear rise={0} style={styles.scrim}>
        <AlertCard {...alert} onAnswer={(button) => ready && onAnswer(button)} inert={!ready} />
      </Appear>
    </Modal>
  );
}

const styles = StyleSheet.create({
  scrim: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: colors.scrim,
  },
});
