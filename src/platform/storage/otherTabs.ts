/**
 * Calls `listener` when another browser tab has changed one of these storage keys. The returned function unsubscribes.
 * Does nothing on phones, which have no tabs.
 */
export function onChangedInOtherTab(_keys: string[], _listener: () => void): () => void {
  return () => {};
}

/**
 * Tells other browser tabs that `work` may change the shared storage. There, `waitForOtherTabs` waits until `work` has
 * finished. Does nothing on phones.
 */
export const letOtherTabsWaitFor = (_work: Promise<unknown>): void => {};

/**
 * Resolves as soon as another browser tab has changed one of these storage keys, no other tab is working on such a
 * change any more, or the timeout is over. Resolves at once on phones.
 */
export const waitForOtherTabs = (_keys: string[], _timeoutMs: number): Promise<void> => Promise.resolve();
