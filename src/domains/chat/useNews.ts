import { useEffect, useEffectEvent, useRef, useState } from 'react';

import { announce } from '../../platform/view/announce';
import { useIsScreenVisible } from '../../services/navigation/useIsScreenVisible';

interface Newest {
  key: string;
  isMe: boolean;
  /** As people hear it, when it isn't their own. */
  heard: string;
}

/** Own messages are always followed; those of others only by whoever is at the end, the rest are told of them. */
export function useNews(newest: Newest | undefined, scrollToEnd: () => void) {
  const atEnd = useRef(true);
  const [isWaiting, setWaiting] = useState(false);
  const last = useRef(newest?.key);
  const isScreenVisible = useIsScreenVisible();
  const greet = useEffectEvent((key: string | undefined) => {
    if (!newest || key === last.current) return;
    last.current = key;
    if (newest.isMe) return scrollToEnd();
    if (isScreenVisible) announce(newest.heard);
    if (!atEnd.current) setWaiting(true);
  });
  const key = newest?.key;
  useEffect(() => greet(key), [key]);
  return {
    isWaiting,
    show: () => {
      setWaiting(false);
      scrollToEnd();
    },
    onAtEnd: (isAtEnd: boolean) => {
      atEnd.current = isAtEnd;
      if (isAtEnd) setWaiting(false);
    },
  };
}
