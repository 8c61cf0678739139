import { useEffect } from 'react';

let isPromptSuppressed = false;

/**
 * Runs `open`, which starts a phone call, without the browser's question whether to leave the page. Browsers treat the
 * start of a call like leaving the page, although the page stays.
 */
export function withoutUnloadPrompt<T>(open: () => T): T {
  isPromptSuppressed = true;
  try {
    return open();
  } finally {
    isPromptSuppressed = false;
  }
}

/**
 * Makes the browser ask the user before the page is reloaded or closed, until the returned function is called. The text
 * of the question is the browser's own.
 */
export function confirmBeforeUnload(): () => void {
  // Create a new listener for each caller. The browser would add a shared listener only once, and the first caller that
  // finishes would remove it for all.
  const ask = (event: BeforeUnloadEvent) => {
    if (isPromptSuppressed) return;
    event.preventDefault();
    // Chromium before version 119 asks only if this is set.
    event.returnValue = true;
  };
  window.addEventListener('beforeunload', ask);
  return () => window.removeEventListener('beforeunload', ask);
}

export function useConfirmBeforeUnload(hasUnsavedChanges: boolean): void {
  useEffect(() => (hasUnsavedChanges ? confirmBeforeUnload() : undefined), [hasUnsavedChanges]);
}
