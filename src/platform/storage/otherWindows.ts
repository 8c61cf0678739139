/**
 * Calls back when another window of the browser has changed one of these in the storage that they share, until the
 * returned function is called. An app on a phone has one window.
 */
export function onStoredElsewhere(_keys: string[], _listener: () => void): () => void {
  return () => {};
}

/** Other windows see work on its way that may change what they share: `otherWindowsStore` waits for it there. */
export const letOthersWait = (_work: Promise<unknown>): void => {};

/** Until another window has changed one of these, or none has work on its way that may do so; never longer than this. */
export const otherWindowsStore = (_keys: string[], _limitMs: number): Promise<void> => Promise.resolve();
