/*
 * Renders the head of the `pendingAlerts` queue as a modal card. An answer removes that alert from
 * the store, which brings up the next one or leaves nothing to render. Navigation and session
 * changes also trigger a cleanup of obsolete alerts, so an alert can disappear without a press.
 */
import { useEffect, useState } from 'react';
import { Modal, StyleSheet } from 'react-native';
import { useStore } from 'zustand';

import type { AlertButton } from '../../platform/alerts/alert';
import { closeAlert, closeObsoleteAlerts, pendingAlerts } from '../../platform/alerts/alert.web';
import type { PendingAlert } from '../../platform/alerts/pendingAlert';
import { getFocusHistory, RestoreFocus } from '../../platform/view/RestoreFocus';
import { useBrowserBack } from '../../services/navigation/browserBack';
import { rootNavigationRef } from '../../services/navigation/rootNavigationRef';
import { subscribeToSession } from '../../services/session/session';
import { FadeIn } from '../base/FadeIn';
import { ErrorBoundary } from '../page/ErrorBoundary';
import { colors, space } from '../tokens';
import { AlertCard } from './AlertCard';
import { DoubleTapShield, useDoubleTapGuard } from './DoubleTapShield';

/** Shows the app's alerts one after another, the oldest first. Render it once, above everything else. */
export function AlertHost() {
  const alert = useStore(pendingAlerts)[0];
  useDoubleTapGuard(alert?.id);
  useEffect(() => rootNavigationRef.addListener('state', closeObsoleteAlerts), []);
  useEffect(() => subscribeToSession(closeObsoleteAlerts), []);
  if (!alert) return null;
  // The alert leaves the queue before the handler runs, so a handler that throws can't leave it on
  // screen. Without a button, the alert is only removed.
  const answer = (button?: AlertButton) => {
    closeAlert(alert.id);
    button?.onPress?.();
  };
  // The key gives each alert a fresh error boundary and a fresh `opener`; otherwise state would
  // carry over from the previous alert.
  return (
    <ErrorBoundary key={alert.id} onCrash={answer}>
      <Alert alert={alert} onAnswer={answer} />
    </ErrorBoundary>
  );
}

interface AlertProps {
  alert: PendingAlert;
  onAnswer: (button?: AlertButton) => void;
}

function Alert({ alert, onAnswer }: AlertProps) {
  // The initializer runs only on the first render, before the modal is mounted, so later renders
  // keep the focus history from before the alert.
  const [opener] = useState(() => ({ current: getFocusHistory() }));
  const cancel = () => {
    // An alert that isn't cancelable ignores the request and stays open. Otherwise `alert.cancel`
    // takes the same path as a pressed button.
    if (alert.cancelable) onAnswer({ text: '', onPress: alert.cancel });
  };
  useBrowserBack(true, cancel, true);
  // Don't animate the `Modal`: until the animation ended, the sheet below would keep the focus, and a quick key press
  // would be lost.
  return (
    <Modal transparent visible animationType="none" aria-label={alert.title} onRequestClose={cancel}>
      <FadeIn slideDistance={0} style={styles.scrim}>
        <AlertCard {...alert} onAnswer={onAnswer} />
      </FadeIn>
      <DoubleTapShield />
      <RestoreFocus to={opener} />
    </Modal>
  );
}

/**
 * AlertCard subtracts the scrim's padding, twice `space.xl`, when it works out whether two buttons
 * fit, so change both together.
 */
const styles = StyleSheet.create({
  scrim: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    padding: space.xl,
    backgroundColor: colors.scrim,
  },
});
