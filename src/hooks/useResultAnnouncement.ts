import { useEffect, useEffectEvent, useRef } from 'react';

import { announce } from '../platform/view/announce';
import { useIsScreenVisible } from '../services/navigation/useIsScreenVisible';
import { queryKeyOf, type Query } from './query';

/** Whoever types goes on before this. */
const SETTLE_MS = 800;

/** As much of a `ScrollView` or a list as it takes to begin anew. */
interface Scroller {
  scrollTo?: (place: { y: number; animated: boolean }) => void;
  scrollToOffset?: (place: { offset: number; animated: boolean }) => void;
}

/**
 * Of another search or filter, says how much there is to people who listen: it comes without a sign. `count` is missing
 * while the answer is on its way. What a page opens with is not said. Yields the `ref` of what scrolls, for a page whose
 * filters stay in sight: what is found begins at its top.
 */
export function useResultAnnouncement(
  query: Query,
  count: number | undefined,
  more = false,
): React.RefCallback<Scroller> {
  const isScreenVisible = useIsScreenVisible();
  const key = queryKeyOf(query);
  const told = useRef(key);
  const scroller = useRef<Scroller>(null);
  const tell = useEffectEvent((found: number) => {
    told.current = key;
    if (isScreenVisible) announce(found === 0 ? '没有结果' : more ? `前 ${found} 条结果` : `${found} 条结果`);
  });
  useEffect(() => {
    if (count === undefined || told.current === key) return undefined;
    const timer = setTimeout(() => tell(count), SETTLE_MS);
    return () => clearTimeout(timer);
  }, [key, count]);
  const startAtTop = useEffectEvent((_key?: string) => {
    scroller.current?.scrollTo?.({ y: 0, animated: false });
    scroller.current?.scrollToOffset?.({ offset: 0, animated: false });
  });
  useEffect(() => startAtTop(key), [key]);
  return (list) => void (scroller.current = list);
}
