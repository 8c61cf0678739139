import { AppState } from 'react-native';

/** The user sees the app now. */
export const isInFront = () => AppState.currentState === 'active';

/** Calls back each time the app comes to the front again, until the returned function is called. */
export function onForeground(listener: () => void): () => void {
  let isScreenVisible = AppState.currentState === 'active';
  const subscription = AppState.addEventListener('change', (state) => {
    // On its way there, iOS passes "inactive"; only a background counts as having been away.
    if (state === 'active' && !isScreenVisible) listener();
    if (state !== 'inactive') isScreenVisible = state === 'active';
  });
  return () => subscription.remove();
}

/** Calls back each time the user leaves the app, until the returned function is called. */
export function onBackground(listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => state === 'background' && listener());
  return () => subscription.remove();
}
