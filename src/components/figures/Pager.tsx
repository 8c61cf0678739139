import { isValidElement, useDeferredValue, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type PointerEvent, type ScrollViewInstance, type ViewStyle } from 'react-native';

import { dragToScroll } from '../../platform/view/dragToScroll';

interface Props {
  width: number;
  page: number;
  onPageChange: (page: number) => void;
  /** Whether the user can swipe. Set to false during another gesture, such as moving a zoomed image. */
  scrollEnabled?: boolean;
  /** Called while the pages move, with the position in pages: 0.5 is halfway between the first and the second page. */
  onPositionChange?: (pages: number) => void;
  /** Accessibility label, which also lets keyboard users reach the pager. Needed if the pages are only images. */
  label?: string;
  children: React.ReactNode[];
}

/** Shows pages side by side. The user swipes to the next page, or the parent sets `page`. */
export function Pager({ width, page, onPageChange, onPositionChange, label, scrollEnabled = true, children }: Props) {
  const scrollView = useRef<ScrollViewInstance>(null);
  const currentPage = useRef(page);
  const keyOf = (child: React.ReactNode, index: number) => (isValidElement(child) && child.key) || String(index);
  const key = keyOf(children[page], page);
  const currentKey = useRef(key);
  /**
   * Set while the pager scrolls to a page that the parent has chosen: this page, and the remaining distance in pages.
   */
  const target = useRef<{ page: number; distance: number; isByUser?: boolean }>(undefined);
  /** Render the current page first, and the other pages in the background. */
  const rendersAllPages = useDeferredValue(true, false);
  const lastIndex = children.length - 1;
  /**
   * The scroll position at the first render. Never change it: phones would jump to the new position in the middle of a
   * swipe.
   */
  const [initialOffset] = useState({ x: page * width, y: 0 });

  const scrollTo = useEffectEvent((x: number, animated: boolean) => scrollView.current?.scrollTo({ x, animated }));
  // The pages get another width when the phone is rotated or the window is resized: scroll to the current page again.
  useEffect(() => scrollTo(currentPage.current * width, false), [width]);
  useLayoutEffect(() => {
    const isSameContent = currentKey.current === key;
    currentKey.current = key;
    if (currentPage.current === page) return;
    // If a page was added or removed before the current one, the current page only has a new position: don't animate.
    target.current = isSameContent ? undefined : { page, distance: Math.abs(page - currentPage.current) };
    currentPage.current = page;
    scrollTo(page * width, !isSameContent);
  }, [page, width, key]);
  const markUserScrolling = () => {
    if (target.current) target.current.isByUser = true;
  };
  const markDragging = ({ nativeEvent }: PointerEvent) => nativeEvent.buttons > 0 && markUserScrolling();
  /**
   * Returns whether the pager is still scrolling to the page that the parent has set. The pages on the way don't count
   * as opened by the user.
   *
   * Returns false as soon as the user swipes back. A browser may also scroll back by itself, when a text field gets the
   * focus: the result then stays true.
   */
  const isScrollingToTarget = (pages: number) => {
    if (!target.current) return false;
    const { page: wanted, distance: lastDistance, isByUser } = target.current;
    const distance = Math.abs(wanted - pages);
    const hasArrived = distance < 0.5 || (isByUser && distance > lastDistance);
    target.current = hasArrived ? undefined : { page: wanted, distance: Math.min(distance, lastDistance), isByUser };
    return !hasArrived;
  };
  useLayoutEffect(
    () => (scrollEnabled ? dragToScroll(scrollView.current, () => currentPage.current) : undefined),
    [scrollEnabled],
  );

  return (
    <ScrollView
      ref={scrollView}
      horizontal
      pagingEnabled
      scrollEnabled={scrollEnabled}
      nestedScrollEnabled
      tabIndex={label ? 0 : -1}
      {...(label && { role: 'group' as const, accessibilityLabel: label })}
      decelerationRate="fast"
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      contentOffset={initialOffset}
      style={[styles.row, { width }]}
      onScrollBeginDrag={markUserScrolling}
      onTouchMove={markUserScrolling}
      {...{ onWheel: markUserScrolling, onPointerMove: markDragging }}
      onScroll={({ nativeEvent }) => {
        const pages = nativeEvent.contentOffset.x / width;
        onPositionChange?.(pages);
        if (isScrollingToTarget(pages)) return;
        const reached = Math.round(pages);
        if (reached === currentPage.current || reached < 0 || reached > lastIndex) return;
        currentPage.current = reached;
        onPageChange(reached);
      }}
    >
      {children.map((child, index) => (
        <View key={keyOf(child, index)} style={[styles.page, { width }]}>
          {(rendersAllPages || index === page) && child}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // Each page is as high as the pager. Longer content scrolls inside its page.
  page: { flexGrow: 1, flexShrink: 1 },
  // Without `overscrollBehaviorX`, a swipe beyond the last page scrolls the area around the pager, or goes back in the
  // browser's history.
  row: { flexGrow: 0, overscrollBehaviorX: 'contain' } as ViewStyle,
});
