import type { showAlert as show } from './alert';
import { onQuestionsWithdrawn } from './page';
import { SESSION_ENDED } from './sessionEnded';
import { readAlert, type WaitingAlert } from './waitingAlert';

interface NumberedAlert extends WaitingAlert {
  id: number;
}

/** A browser has no alert of the phone's kind: the app draws its own (`AlertHost`), one after another. */
let waiting: NumberedAlert[] = [];
let shown = 0;
const listeners = new Set<() => void>();

const change = (next: NumberedAlert[]) => {
  waiting = next;
  for (const listener of listeners) listener();
};

export const showAlert: typeof show = (...alert) => {
  const [, message, , options] = alert;
  if (message === SESSION_ENDED) return options?.onDismiss?.();
  change([...waiting, { ...readAlert(...alert), id: (shown += 1) }]);
};

export const alerts = {
  current: () => waiting[0],
  close: (id: number) => change(waiting.filter((alert) => alert.id !== id)),
  /** Another page has come: questions go with theirs. */
  closePast() {
    const past = waiting.filter((alert) => alert.isPast());
    if (past.length === 0) return;
    change(waiting.filter((alert) => !past.includes(alert)));
    for (const { cancel } of past) cancel();
  },
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};

onQuestionsWithdrawn(() => alerts.closePast());
