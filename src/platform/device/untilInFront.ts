import { isInFront, onForeground } from './foreground';

/** At once where people see the app, else when they come back to it. */
export async function untilInFront(): Promise<void> {
  if (isInFront()) return;
  await new Promise<void>((resolve) => {
    const stopListening = onForeground(() => {
      stopListening();
      resolve();
    });
  });
}
