import { isValidElement, useDeferredValue, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react';
import { ScrollView, StyleSheet, View, type PointerEvent, type ScrollViewInstance, type ViewStyle } from 'react-native';

import { dragToScroll } from '../../platform/view/dragToScroll';

interface Props {
  /** How wide each page is. */
  width: number;
  page: number;
  onPageChange: (page: number) => void;
  /** Off while a finger has something else to move. */
  scrollEnabled?: boolean;
  /** Where the row stands, in pages: 1.5 is half-way between the second and the third. */
  onMove?: (pages: number) => void;
  /** Names a row of mere pictures, so that a keyboard reaches it. Without a name, only what lies in it is reached. */
  label?: string;
  children: React.ReactNode[];
}

/** Pages side by side, moved one at a time by the finger or from outside. What it stands in doesn't move with them. */
export function Pager({ width, page, onPageChange, onMove, label, scrollEnabled = true, children }: Props) {
  const view = useRef<ScrollViewInstance>(null);
  const shown = useRef(page);
  const keyOf = (child: React.ReactNode, index: number) => (isValidElement(child) && child.key) || String(index);
  const key = keyOf(children[page], page);
  const shownKey = useRef(key);
  /** A page that was chosen from outside, and how far the row still is from it. */
  const awaited = useRef<{ page: number; away: number; inHand?: boolean }>(undefined);
  /** The page in sight is drawn first, the others while the user looks at it. */
  const withOthers = useDeferredValue(true, false);
  const last = children.length - 1;
  /** Only where it begins: phones would jump to a later one in the middle of a swipe. */
  const [start] = useState({ x: page * width, y: 0 });

  const show = useEffectEvent((x: number, animated: boolean) => view.current?.scrollTo({ x, animated }));
  // A turned phone or another window has pages of another width.
  useEffect(() => show(shown.current * width, false), [width]);
  useLayoutEffect(() => {
    const isSame = shownKey.current === key;
    shownKey.current = key;
    if (shown.current === page) return;
    // Another one has come or gone beside the page that people look at: it only stands elsewhere in the row.
    awaited.current = isSame ? undefined : { page, away: Math.abs(page - shown.current) };
    shown.current = page;
    show(page * width, !isSame);
  }, [page, width, key]);
  const take = () => {
    if (awaited.current) awaited.current.inHand = true;
  };
  const takeDrag = ({ nativeEvent }: PointerEvent) => nativeEvent.buttons > 0 && take();
  /**
   * What the row passes on its way isn't chosen by anybody, unless a hand has turned it back. A browser does so, too, when
   * a field takes the cursor meanwhile: then the row sets out again.
   */
  const isOnItsWay = (pages: number) => {
    if (!awaited.current) return false;
    const { page: wanted, away: before, inHand } = awaited.current;
    const away = Math.abs(wanted - pages);
    const isOver = away < 0.5 || (inHand && away > before);
    awaited.current = isOver ? undefined : { page: wanted, away: Math.min(away, before), inHand };
    return !isOver;
  };
  useLayoutEffect(() => (scrollEnabled ? dragToScroll(view.current, () => shown.current) : undefined), [scrollEnabled]);

  return (
    <ScrollView
      ref={view}
      horizontal
      pagingEnabled
      scrollEnabled={scrollEnabled}
      nestedScrollEnabled
      tabIndex={label ? 0 : -1}
      {...(label && { role: 'group' as const, accessibilityLabel: label })}
      decelerationRate="fast"
      showsHorizontalScrollIndicator={false}
      scrollEventThrottle={16}
      contentOffset={start}
      style={[styles.row, { width }]}
      onScrollBeginDrag={take}
      onTouchMove={take}
      {...{ onWheel: take, onPointerMove: takeDrag }}
      onScroll={({ nativeEvent }) => {
        const pages = nativeEvent.contentOffset.x / width;
        onMove?.(pages);
        if (isOnItsWay(pages)) return;
        const reached = Math.round(pages);
        if (reached === shown.current || reached < 0 || reached > last) return;
        shown.current = reached;
        onPageChange(reached);
      }}
    >
      {children.map((child, index) => (
        <View key={keyOf(child, index)} style={[styles.page, { width }]}>
          {(withOthers || index === page) && child}
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // As high as the row: what is longer scrolls inside.
  page: { flexGrow: 1, flexShrink: 1 },
  // At its end a browser would move what lies around the row, or turn back a page of its history.
  row: { flexGrow: 0, overscrollBehaviorX: 'contain' } as ViewStyle,
});
