import { useState } from 'react';

import { useLatestResult } from '../../../hooks/useLatestResult';
import { useOnAppReturn } from '../../../hooks/useOnAppReturn';
import { hasPhoneBookPermission } from '../../../platform/device/phoneBook';
import { log } from '../../../platform/log';
import { loadPhoneBookWithUsers, type MatchedPhoneBook } from '../../../services/people/phoneBook';

export interface PhoneBookState {
  /** Undefined until the address book has been read. */
  book?: MatchedPhoneBook;
  failed: boolean;
  reload: () => Promise<void>;
}

/**
 * Reads the phone's address book when the user first opens the tab. Reads it again at the next visit if something was
 * missing.
 */
export function usePhoneBook(isTabOpen: boolean): PhoneBookState {
  const [state, setState] = useState<{ book?: MatchedPhoneBook; failed: boolean }>({ failed: false });
  const isKnown = state.book !== undefined && state.book.items.length > 0 && !state.book.failure;
  const { run } = useLatestResult(isTabOpen || isKnown ? 'phone book' : undefined, async (_book, isCurrent) => {
    try {
      const book = await loadPhoneBookWithUsers();
      if (isCurrent()) setState({ book, failed: false });
    } catch (error) {
      log.warn('读取通讯录失败:', error);
      if (isCurrent()) setState((old) => ({ ...old, failed: true }));
    }
  });
  // Read the address book when the user comes back from the phone's settings and has granted the permission there.
  useOnAppReturn(async () => {
    if (isTabOpen && state.book?.access === 'blocked' && (await hasPhoneBookPermission())) await run();
  });
  return { ...state, reload: () => run() };
}
