/**
 * Forwards the browser's `online` event. The same listener added twice runs once.
 */
export function onNetworkReconnect(listener: () => void): () => void {
  addEventListener('online', listener);
  return () => removeEventListener('online', listener);
}
