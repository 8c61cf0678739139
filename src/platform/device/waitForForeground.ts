import { isAppInForeground, onForeground } from './foreground';

/** Resolves at once if the app is in the foreground, otherwise when the user returns to it. */
export async function waitForForeground(): Promise<void> {
  if (isAppInForeground()) return;
  await new Promise<void>((resolve) => {
    const stopListening = onForeground(() => {
      stopListening();
      resolve();
    });
  });
}
