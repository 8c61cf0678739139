/**
 * Calls `listener` when another browser tab has changed one of these storage keys. The returned function unsubscribes.
 * Does nothing on phones, which have no tabs.
 */
export function onChangedInOtherTab(_keys: string[], _listener: () => void): () => void {
  return () => {};
}

/**
 * Tells other browser tabs that `work` may change the storage that they share. `waitForOtherTabs` waits for it there.
 * Does nothing on phones.
 */
export const letOtherTabsWaitFor = (_work: Promise<unknown>): void => {};

/**
 * Resolves when another browser tab has changed one of these storage keys, when no other tab is working on such a
 * change, or after the timeout. Resolves at once on phones.
 */
export const waitForOtherTabs = (_keys: string[], _timeoutMs: number): Promise<void> => Promise.resolve();
