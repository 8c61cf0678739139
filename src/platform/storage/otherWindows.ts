/**
 * Calls back when another window of the browser has changed one of these in the storage that they share, until the
 * returned function is called. An app on a phone has one window.
 */
export function onStoredElsewhere(_keys: string[], _listener: () => void): () => void {
  return () => {};
}

/** Until another window has changed one of these, or has had the time to. */
export const otherWindowsStore = (_keys: string[], _limitMs: number): Promise<void> => Promise.resolve();
