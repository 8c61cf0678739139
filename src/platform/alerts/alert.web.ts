import { createStore } from 'zustand/vanilla';

import type { presentAlert as show } from './alert';
import { onDialogsInvalidated } from './dialogValidity';
import { createPendingAlert, type PendingAlert } from './pendingAlert';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

interface NumberedAlert extends PendingAlert {
  id: number;
}

/** The alerts that `AlertHost` renders, one after another. Browsers have no alert like that of a phone. */
export const pendingAlerts = createStore<NumberedAlert[]>(() => []);
let lastId = 0;

export const presentAlert: typeof show = (...alert) => {
  const [, message, , options] = alert;
  if (message === SESSION_ENDED_MESSAGE) return options?.onDismiss?.();
  pendingAlerts.setState((alerts) => [...alerts, { ...createPendingAlert(...alert), id: (lastId += 1) }], true);
};

export const closeAlert = (id: number) =>
  pendingAlerts.setState((alerts) => alerts.filter((alert) => alert.id !== id), true);

/**
 * Closes the alerts that no longer apply, for example because the user has left the page or another user has signed in.
 */
export function closeObsoleteAlerts(): void {
  const obsolete = pendingAlerts.getState().filter((alert) => alert.isObsolete());
  for (const { id } of obsolete) closeAlert(id);
  for (const { cancel } of obsolete) cancel();
}

onDialogsInvalidated(closeObsoleteAlerts);
