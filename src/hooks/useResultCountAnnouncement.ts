import { useEffect, useEffectEvent, useRef } from 'react';

import { announce } from '../platform/view/announce';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { queryKeyOf, type Query } from './query';

/** Wait for a pause in typing before the number of results is announced. */
const TYPING_PAUSE_MS = 800;

/** The scroll methods of a `ScrollView` or a list. */
interface Scroller {
  scrollTo?: (place: { y: number; animated: boolean }) => void;
  scrollToOffset?: (place: { offset: number; animated: boolean }) => void;
}

/**
 * Announces the number of results to screen readers after a search or filter has changed, but not when the page opens.
 * `count` is undefined while the results are loading.
 *
 * If the filters stay visible while the page scrolls, pass the returned ref to the scroll view: it then scrolls to the
 * top when a filter changes.
 */
export function useResultCountAnnouncement(
  query: Query,
  count: number | undefined,
  hasMore = false,
): React.RefCallback<Scroller> {
  const isScreenVisible = useIsScreenVisible();
  const key = queryKeyOf(query);
  const announcedKey = useRef(key);
  const scroller = useRef<Scroller>(null);
  const announceCount = useEffectEvent((found: number) => {
    announcedKey.current = key;
    if (isScreenVisible) announce(found === 0 ? '没有结果' : hasMore ? `前 ${found} 条结果` : `${found} 条结果`);
  });
  useEffect(() => {
    if (count === undefined || announcedKey.current === key) return undefined;
    const timer = setTimeout(() => announceCount(count), TYPING_PAUSE_MS);
    return () => clearTimeout(timer);
  }, [key, count]);
  const scrollToTop = useEffectEvent((_key?: string) => {
    scroller.current?.scrollTo?.({ y: 0, animated: false });
    scroller.current?.scrollToOffset?.({ offset: 0, animated: false });
  });
  useEffect(() => scrollToTop(key), [key]);
  return (list) => void (scroller.current = list);
}
