export const isOffline = (): boolean => !navigator.onLine;

export function onNetworkReconnect(listener: () => void): () => void {
  addEventListener('online', listener);
  return () => removeEventListener('online', listener);
}
