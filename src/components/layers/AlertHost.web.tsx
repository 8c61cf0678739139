import { useEffect, useState } from 'react';
import { Modal, StyleSheet } from 'react-native';
import { useStore } from 'zustand';

import type { AlertButton } from '../../platform/alerts/alert';
import { closeAlert, closeObsoleteAlerts, pendingAlerts } from '../../platform/alerts/alert.web';
import type { PendingAlert } from '../../platform/alerts/pendingAlert';
import { focused, FocusReturn } from '../../platform/view/FocusReturn';
import { useBackStep } from '../../services/navigation/backSteps';
import { rootNavigationRef } from '../../services/navigation/rootNavigationRef';
import { subscribeToSession } from '../../services/session/session';
import { Appear } from '../base/Appear';
import { CrashGuard } from '../page/CrashGuard';
import { colors, space } from '../tokens';
import { AlertCard } from './AlertCard';
import { SecondTapShield, useSecondTapGuard } from './SecondTap';

/** Shows the app's alerts, the oldest first; mounted once, above everything. */
export function AlertHost() {
  const alert = useStore(pendingAlerts)[0];
  useSecondTapGuard(alert?.id);
  useEffect(() => rootNavigationRef.addListener('state', closeObsoleteAlerts), []);
  useEffect(() => subscribeToSession(closeObsoleteAlerts), []);
  if (!alert) return null;
  const answer = (button?: AlertButton) => {
    closeAlert(alert.id);
    button?.onPress?.();
  };
  return (
    <CrashGuard key={alert.id} onBreak={answer}>
      <Alert alert={alert} onAnswer={answer} />
    </CrashGuard>
  );
}

interface AlertProps {
  alert: PendingAlert;
  onAnswer: (button?: AlertButton) => void;
}

function Alert({ alert, onAnswer }: AlertProps) {
  const [opener] = useState(() => ({ current: focused() }));
  const cancel = () => {
    if (alert.cancelable) onAnswer({ text: '', onPress: alert.cancel });
  };
  useBackStep(true, cancel, true);
  // The Modal's own fade would leave the focus to the sheet underneath until it ends, and a quick press would be lost.
  return (
    <Modal transparent visible animationType="none" aria-label={alert.title} onRequestClose={cancel}>
      <Appear rise={0} style={styles.scrim}>
        <AlertCard {...alert} onAnswer={onAnswer} />
      </Appear>
      <SecondTapShield />
      <FocusReturn to={opener} />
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
