import { useEffect, useState } from 'react';

/** Returns the search text once the user has stopped typing. An empty text is returned at once. */
export function useDebouncedSearchText(text: string, delayMs = 500): string {
  const trimmed = text.trim();
  const [debounced, setDebounced] = useState(trimmed);
  useEffect(() => {
    // If the user has emptied the field, clear the debounced text at once: otherwise the old results would flash up
    // when the user types again.
    const timer = setTimeout(() => setDebounced(trimmed), trimmed ? delayMs : 0);
    return () => clearTimeout(timer);
  }, [trimmed, delayMs]);
  return trimmed && debounced;
}
