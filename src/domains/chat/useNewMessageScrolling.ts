import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { announce } from '../../platform/view/announce';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

interface Newest {
  key: string;
  isMe: boolean;
  /** Read aloud by screen readers, unless the message is the user's own. */
  announcement: string;
}

/**
 * Scrolls to a new message if the user has sent it. If it comes from somebody else while the user is reading older
 * messages, `hasNewMessages` becomes true.
 */
export function useNewMessageScrolling(newest: Newest | undefined, scrollToEnd: () => void) {
  const isAtEndRef = useRef(true);
  const [hasNewMessages, setHasNewMessages] = useState(false);
  const lastKey = useRef(newest?.key);
  const isScreenVisible = useIsScreenVisible();
  const handleNewest = useEffectEvent((key: string | undefined) => {
    if (!newest || key === lastKey.current) return;
    lastKey.current = key;
    if (newest.isMe) return scrollToEnd();
    if (isScreenVisible) announce(newest.announcement);
    if (!isAtEndRef.current) setHasNewMessages(true);
  });
  const key = newest?.key;
  useEffect(() => handleNewest(key), [key]);
  return {
    hasNewMessages,
    scrollToNewest: () => {
      setHasNewMessages(false);
      scrollToEnd();
    },
    onAtEndChange: (isAtEnd: boolean) => {
      isAtEndRef.current = isAtEnd;
      if (isAtEnd) setHasNewMessages(false);
    },
  };
}
