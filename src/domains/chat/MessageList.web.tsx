import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';

import { HeaderDivider } from '../../components/page/HeaderDivider';
import { space } from '../../components/tokens';
import { useVirtualRows } from '../../platform/view/useVirtualRows.web';
import type { MessageListProps } from './MessageList';

const HEAD_HEIGHT = 36;
const ESTIMATE = 90;
/** How near the end still counts as being there, and how near the start older messages are asked for. */
const END = 20;
const START = 800;

/** The same as on phones, by a list that waits for the finger where an iPhone's browser does. */
export function MessageList<T>({ items, keyOf, renderItem, head, onNearStart, onAtEnd, ref }: MessageListProps<T>) {
  const scroller = useRef<HTMLDivElement>(null);
  const atEnd = useRef(true);
  const lastTop = useRef(0);
  const [isUnder, setUnder] = useState(false);
  const { list, rows, height } = useVirtualRows({
    count: items.length,
    getScrollElement: () => scroller.current,
    getItemKey: (index) => keyOf(items[index]!),
    estimate: ESTIMATE,
    overscan: 6,
    paddingStart: HEAD_HEIGHT,
    paddingEnd: space.m,
    anchorTo: 'end',
    scrollEndThreshold: END,
    initialOffset: () => items.length * ESTIMATE,
    isAbove: ({ start }, top) => start < top,
  });

  useImperativeHandle(ref, () => ({
    scrollToEnd: () => list.scrollToEnd(),
    show: (index) => list.scrollToIndex(index, { align: 'center' }),
  }));

  const lookAtStart = () => {
    // Not by `scrollTop`, which lags on iPhones until the finger is lifted.
    if ((list.scrollOffset ?? 0) < START) onNearStart();
  };
  const lookAgain = useEffectEvent(lookAtStart);
  const lookAtEnd = () => {
    const { scrollHeight, scrollTop, clientHeight } = scroller.current!;
    if (clientHeight === 0) return;
    // Only going up leaves the end: what comes in the meantime is followed.
    const isLeaving = !atEnd.current || scrollTop < lastTop.current;
    const isAtEnd = !isLeaving || scrollHeight - scrollTop - clientHeight < END;
    lastTop.current = scrollTop;
    if (isAtEnd === atEnd.current) return;
    atEnd.current = isAtEnd;
    onAtEnd(isAtEnd);
  };

  useLayoutEffect(() => {
    list.scrollToEnd();
    const node = scroller.current!;
    // Follows the end when something is said, the input grows or the keyboard comes. The list's own way of following
    // takes every place for the end while another screen lies above.
    const observer = new ResizeObserver(() => {
      if (atEnd.current) node.scrollTop = node.scrollHeight;
    });
    observer.observe(node);
    observer.observe(node.firstElementChild!);
    return () => observer.disconnect();
  }, [list]);
  // Rows that are higher than expected are measured before they are seen.
  useLayoutEffect(() => {
    if (atEnd.current) scroller.current!.scrollTop = height;
  }, [height]);
  // Also when the messages don't fill the view, and so are never scrolled.
  useEffect(() => lookAgain());

  return (
    <div style={place}>
      <div
        ref={scroller}
        role="log"
        aria-label="聊天记录"
        // Rows come and go while one scrolls: what is new is announced by itself.
        aria-live="off"
        style={scrolls}
        onScroll={({ currentTarget }) => {
          setUnder(currentTarget.scrollTop > 0);
          lookAtStart();
          lookAtEnd();
        }}
      >
        <div style={{ position: 'relative', height }}>
          <div style={{ position: 'absolute', top: 0, left: 0, right: 0, height: HEAD_HEIGHT }}>{head}</div>
          <div
            style={{
              position: 'absolute',
              top: 0,
              left: 0,
              right: 0,
              transform: `translateY(${rows[0]?.start ?? 0}px)`,
            }}
          >
            {rows.map(({ key, index }) => (
              <div key={key} ref={list.measureElement} data-index={index}>
                {renderItem(items[index]!)}
              </div>
            ))}
          </div>
        </div>
      </div>
      {isUnder && <HeaderDivider />}
    </div>
  );
}

const place = { position: 'relative', display: 'flex', flexDirection: 'column', flex: 1, minHeight: 0 } as const;
const scrolls = { flex: 1, minHeight: 0, overflowY: 'auto', overflowAnchor: 'none' } as const;
