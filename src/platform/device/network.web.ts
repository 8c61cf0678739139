export const isOffline = (): boolean => !navigator.onLine;

export function onNetworkBack(listener: () => void): () => void {
  addEventListener('online', listener);
  return () => removeEventListener('online', listener);
}
