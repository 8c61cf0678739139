import { createStore } from 'zustand/vanilla';

import type { presentAlert as show } from './alert';
import { onDialogsInvalidated } from './dialogValidity';
import { createPendingAlert, type PendingAlert } from './pendingAlert';
import { SESSION_ENDED_MESSAGE } from './sessionEndedMessage';

interface NumberedAlert extends PendingAlert {
  id: number;
}

/** A browser has no alert of the phone's kind: the app draws its own (`AlertHost`), one after another. */
export const pendingAlerts = createStore<NumberedAlert[]>(() => []);
let lastId = 0;

export const presentAlert: typeof show = (...alert) => {
  const [, message, , options] = alert;
  if (message === SESSION_ENDED_MESSAGE) return options?.onDismiss?.();
  pendingAlerts.setState((waiting) => [...waiting, { ...createPendingAlert(...alert), id: (lastId += 1) }], true);
};

export const closeAlert = (id: number) =>
  pendingAlerts.setState((waiting) => waiting.filter((alert) => alert.id !== id), true);

/** Another page has come, or another person: questions go with theirs, and with people goes all that was told to them. */
export function closeObsoleteAlerts(): void {
  const past = pendingAlerts.getState().filter((alert) => alert.isObsolete());
  for (const { id } of past) closeAlert(id);
  for (const { cancel } of past) cancel();
}

onDialogsInvalidated(closeObsoleteAlerts);
