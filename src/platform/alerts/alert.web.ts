import type { showAlert as show } from './alert';
import { SESSION_ENDED } from './sessionEnded';
import { readAlert, type WaitingAlert } from './waitingAlert';

interface NumberedAlert extends WaitingAlert {
  id: number;
}

/** A browser has no alert of the phone's kind: the app draws its own (`AlertHost`), one after another. */
let waiting: NumberedAlert[] = [];
let shown = 0;
let closedAt = 0;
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
  close(id: number) {
    closedAt = Date.now();
    change(waiting.filter((alert) => alert.id !== id));
  },
  /** When the last one was closed: a finger that taps twice means only that one. */
  closedAt: () => closedAt,
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
