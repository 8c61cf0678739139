import { useEffect, useState } from 'react';

/** What somebody searches for, once they have stopped typing. An emptied field counts at once. */
export function useDebouncedSearchText(text: string, delayMs = 500): string {
  const words = text.trim();
  const [settled, setSettled] = useState(words);
  useEffect(() => {
    // The former words don't come back for a moment when people type on.
    const timer = setTimeout(() => setSettled(words), words ? delayMs : 0);
    return () => clearTimeout(timer);
  }, [words, delayMs]);
  return words && settled;
}
