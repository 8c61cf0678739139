import { useEffect, useEffectEvent, useImperativeHandle, useLayoutEffect, useRef, useState } from 'react';

import { HeaderDivider } from '../../components/page/HeaderDivider';
import { space } from '../../components/tokens';
import { useVirtualRows } from '../../platform/view/useVirtualRows.web';
import type { MessageListProps } from './MessageList';

const LIST_HEADER_HEIGHT = 36;
const ESTIMATED_ROW_HEIGHT = 90;
/**
 * If the list is less than this many pixels away from its end, it counts as scrolled to the end. If it is less than
 * `NEAR_START_DISTANCE` away from its start, older messages are loaded.
 */
const AT_END_DISTANCE = 20;
const NEAR_START_DISTANCE = 800;

/**
 * Version of the message list for browsers. Its scroll position also stays right in Safari on iPhones, where it can't
 * be changed while a finger is scrolling.
 */
export function MessageList<T>({
  items,
  keyOf,
  renderItem,
  header,
  onNearStart,
  onAtEndChange,
  ref,
}: MessageListProps<T>) {
  const scroller = useRef<HTMLDivElement>(null);
  const isAtEndRef = useRef(true);
  const lastTop = useRef(0);
  const [isScrolled, setScrolled] = useState(false);
  const { list, rows, height } = useVirtualRows({
    count: items.length,
    getScrollElement: () => scroller.current,
    getItemKey: (index) => keyOf(items[index]!),
    estimate: ESTIMATED_ROW_HEIGHT,
    overscan: 6,
    paddingStart: LIST_HEADER_HEIGHT,
    paddingEnd: space.m,
    anchorTo: 'end',
    scrollEndThreshold: AT_END_DISTANCE,
    initialOffset: () => items.length * ESTIMATED_ROW_HEIGHT,
    isAbove: ({ start }, top) => start < top,
  });

  useImperativeHandle(ref, () => ({
    scrollToEnd: () => list.scrollToEnd(),
    scrollToIndex: (index) => list.scrollToIndex(index, { align: 'center' }),
  }));

  const reportNearStart = () => {
    // Use the position that the virtualizer knows. On iPhones, `scrollTop` is out of date until the user lifts the
    // finger.
    if ((list.scrollOffset ?? 0) < NEAR_START_DISTANCE) onNearStart();
  };
  const reportNearStartAfterRender = useEffectEvent(reportNearStart);
  const reportAtEndChange = () => {
    const { scrollHeight, scrollTop, clientHeight } = scroller.current!;
    if (clientHeight === 0) return;
    // The user leaves the end of the list only by scrolling up. If a new message makes the list longer, the list stays
    // at its end.
    const canLeaveEnd = !isAtEndRef.current || scrollTop < lastTop.current;
    const isAtEnd = !canLeaveEnd || scrollHeight - scrollTop - clientHeight < AT_END_DISTANCE;
    lastTop.current = scrollTop;
    if (isAtEnd === isAtEndRef.current) return;
    isAtEndRef.current = isAtEnd;
    onAtEndChange(isAtEnd);
  };

  useLayoutEffect(() => {
    list.scrollToEnd();
    const node = scroller.current!;
    // Stay at the end when a message arrives, or when the text field or the keyboard grows. The virtualizer could do
    // this itself, but while another screen covers the list, it treats every position as the end.
    const observer = new ResizeObserver(() => {
      if (isAtEndRef.current) node.scrollTop = node.scrollHeight;
    });
    observer.observe(node);
    observer.observe(node.firstElementChild!);
    return () => observer.disconnect();
  }, [list]);
  // Rows can be higher than estimated. Scroll to the real end before the browser paints.
  useLayoutEffect(() => {
    if (isAtEndRef.current) scroller.current!.scrollTop = height;
  }, [height]);
  // Check after each render, too: if all messages fit on the screen, the user can't scroll.
  useEffect(() => reportNearStartAfterRender());

  return (
    <div style={containerStyle}>
      <div
        ref={scroller}
        role="log"
        aria-label="聊天记录"
        // Rows also appear while the user scrolls, so the browser must not announce them. `useNewMessageScrolling`
        // announces new messages.
        aria-live="off"
        style={scrollerStyle}
        onScroll={({ currentTarget }) => {
          setScrolled(currentTarget.scrollTop > 0);
          reportNearStart();
          reportAtEndChange();
        }}
      >
        <div style={{ position: 'relative', height }}>
          <div style={{ position: 'absolute', top: 0, left: 0, right: 0, height: LIST_HEADER_HEIGHT }}>{header}</div>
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
      {isScrolled && <HeaderDivider />}
    </div>
  );
}

const containerStyle = {
  position: 'relative',
  display: 'flex',
  flexDirection: 'column',
  flex: 1,
  minHeight: 0,
} as const;
const scrollerStyle = { flex: 1, minHeight: 0, overflowY: 'auto', overflowAnchor: 'none' } as const;
