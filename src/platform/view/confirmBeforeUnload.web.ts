import { useEffect } from 'react';

let isPromptSuppressed = false;

/**
 * Runs `open` without the browser's question whether to leave the page. For browsers, opening the phone app looks like
 * leaving, although the page stays.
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
  // A new function for each caller. A shared one would be added only once, and removed by the first caller that
  // finishes.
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
