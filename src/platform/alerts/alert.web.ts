import { createStore } from 'zustand/vanilla';

import type { showAlert as show } from './alert';
import { onMatterEnded } from './page';
import { SESSION_ENDED } from './sessionEnded';
import { readAlert, type WaitingAlert } from './waitingAlert';

interface NumberedAlert extends WaitingAlert {
  id: number;
}

/** A browser has no alert of the phone's kind: the app draws its own (`AlertHost`), one after another. */
export const waitingAlerts = createStore<NumberedAlert[]>(() => []);
let shown = 0;

export const showAlert: typeof show = (...alert) => {
  const [, message, , options] = alert;
  if (message === SESSION_ENDED) return options?.onDismiss?.();
  waitingAlerts.setState((waiting) => [...waiting, { ...readAlert(...alert), id: (shown += 1) }], true);
};

export const closeAlert = (id: number) =>
  waitingAlerts.setState((waiting) => waiting.filter((alert) => alert.id !== id), true);

/** Another page has come, or another person: questions go with theirs, and with people goes all that was told to them. */
export function closePastAlerts(): void {
  const past = waitingAlerts.getState().filter((alert) => alert.isPast());
  for (const { id } of past) closeAlert(id);
  for (const { cancel } of past) cancel();
}

onMatterEnded(closePastAlerts);
