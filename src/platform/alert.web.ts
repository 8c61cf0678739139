import type { AlertButton, AlertOptions } from './alert';

/** A browser has no alert of the phone's kind: the app draws its own (`AlertHost`), one after another. */
export interface WaitingAlert {
  title: string;
  message?: string;
  buttons: AlertButton[];
  cancelable: boolean;
  onDismiss?: () => void;
}

let waiting: WaitingAlert[] = [];
const listeners = new Set<() => void>();

const change = (next: WaitingAlert[]) => {
  waiting = next;
  for (const listener of listeners) listener();
};

export function showAlert(
  title: string,
  message?: string,
  buttons: AlertButton[] = [{ text: '好的' }],
  { cancelable = true, onDismiss }: AlertOptions = {},
): void {
  change([...waiting, { title, message, buttons, cancelable, onDismiss }]);
}

export const alerts = {
  current: () => waiting[0],
  closeCurrent: () => change(waiting.slice(1)),
  subscribe(listener: () => void) {
    listeners.add(listener);
    return () => void listeners.delete(listener);
  },
};
