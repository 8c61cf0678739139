import { useState } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOnAppReturn } from '../../../hooks/useOnAppReturn';
import { hasPhoneBookPermission } from '../../../platform/device/phoneBook';
import { log } from '../../../platform/log';
import { loadPhoneBookMatches, type MatchedPhoneBook } from '../../../services/people/phoneBook';

export interface PhoneBookState {
  /** Nothing until it has been read. */
  book?: MatchedPhoneBook;
  /** It could not be read. */
  failed: boolean;
  reload: () => Promise<void>;
}

/** The phone book, read when people first want to see it, and again where something was missing the last time. */
export function usePhoneBook(isWanted: boolean): PhoneBookState {
  const [state, setState] = useState<{ book?: MatchedPhoneBook; failed: boolean }>({ failed: false });
  const isKnown = state.book !== undefined && state.book.items.length > 0 && !state.book.failure;
  const { run } = useLatestResult(isWanted || isKnown ? 'phone book' : undefined, async (_book, isCurrent) => {
    try {
      const book = await loadPhoneBookMatches();
      if (isCurrent()) setState({ book, failed: false });
    } catch (error) {
      log.warn('读取通讯录失败:', error);
      if (isCurrent()) setState((old) => ({ ...old, failed: true }));
    }
  });
  // They may have allowed it in the settings.
  useOnAppReturn(async () => {
    if (isWanted && state.book?.access === 'blocked' && (await hasPhoneBookPermission())) await run();
  });
  return { ...state, reload: () => run() };
}
