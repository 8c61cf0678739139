import { AppState } from 'react-native';

export const isAppInForeground = () => AppState.currentState === 'active';

/** Calls `listener` whenever the user returns to the app. The returned function unsubscribes. */
export function onForeground(listener: () => void): () => void {
  let wasInForeground = AppState.currentState === 'active';
  const subscription = AppState.addEventListener('change', (state) => {
    // iOS also reports "inactive" on the way to the foreground. Only "background" means that the user has left the app.
    if (state === 'active' && !wasInForeground) listener();
    if (state !== 'inactive') wasInForeground = state === 'active';
  });
  return () => subscription.remove();
}

/** Calls `listener` whenever the user leaves the app. The returned function unsubscribes. */
export function onBackground(listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', (state) => state === 'background' && listener());
  return () => subscription.remove();
}
