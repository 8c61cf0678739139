import type { RenderTarget } from '@shopify/flash-list';
import { defaultRangeExtractor, type Range } from '@tanstack/react-virtual';
import {
  memo,
  useDeferredValue,
  useEffect,
  useEffectEvent,
  useImperativeHandle,
  useLayoutEffect,
  useRef,
  useState,
} from 'react';
import { ScrollView, StyleSheet, View, type ScrollViewInstance, type ViewInstance, type ViewStyle } from 'react-native';

import { controlsIn } from './lostFocus.web';
import { useRows } from './useRows.web';
import type { VirtualListProps } from './VirtualList';

/** How high a row is likely to be, before it is drawn. */
const ESTIMATE = 240;
/** Rows are ready this far beyond the edges, so that a quick finger finds none missing. */
const AHEAD = 420;
/** So many lines before and after the one with the focus are always there for the Tab key; or more, where it finds no stop. */
const NEAR = 2;
const FAR = 100;

/** The row that has the focus, or had it last, and how many lines stay before and after it. */
interface Held {
  key: string;
  before: number;
  after: number;
}

const NONE = { startIndex: 0, endIndex: -1 };

/** Rows stand in their order, each in an element of its own: Tab goes through all, and a button stays what it is. */
export function VirtualList<T>({
  data,
  keyExtractor,
  renderItem,
  extraData,
  contentContainerStyle,
  numColumns = 1,
  drawDistance = AHEAD,
  initialScrollIndex,
  stickyHeaderIndices,
  ItemSeparatorComponent,
  ListHeaderComponent,
  ListEmptyComponent,
  ListFooterComponent,
  onEndReached,
  onEndReachedThreshold = 0.5,
  maintainVisibleContentPosition: _ofPhones,
  ref,
  ...props
}: VirtualListProps<T>) {
  const scroller = useRef<ScrollViewInstance>(null);
  const scrollerNode = () => scroller.current as unknown as HTMLElement | null;
  const head = useRef<ViewInstance>(null);
  const box = useRef<HTMLDivElement>(null);
  /** How much of the page lies above the first row. */
  const [above, setAbove] = useState(0);
  const [isReading, setReading] = useState(Boolean(initialScrollIndex));
  const [estimate, setEstimate] = useState(ESTIMATE);
  const [held, setHeld] = useState<Held>();
  const heldPlace = held ? data.findIndex((item, index) => keyExtractor(item, index) === held.key) : -1;

  /** The lines at the focus, which the Tab key finds. */
  const focusLine = Math.floor(heldPlace / numColumns);
  const near =
    held && heldPlace >= 0 ? { startIndex: focusLine - held.before, endIndex: focusLine + held.after } : NONE;

  const extractLines = (range: Range) => {
    // Rows come and go together, and small ones several at a time: a change of the page costs more than they do.
    const step = Math.max(1, Math.floor(range.overscan / 2));
    const startIndex = Math.floor(range.startIndex / step) * step;
    const endIndex = Math.max(range.endIndex, startIndex + step + Math.ceil(innerHeight / estimate));
    const lines = new Set(defaultRangeExtractor({ ...range, startIndex, endIndex }));
    // The one at the top stays there while its rows scroll away under it.
    const sticky = stickyHeaderIndices?.findLast((index) => index <= range.startIndex);
    if (sticky !== undefined) lines.add(sticky);
    for (let line = Math.max(0, near.startIndex); line <= Math.min(range.count - 1, near.endIndex); line += 1)
      lines.add(line);
    return [...lines].toSorted((a, b) => a - b);
  };
  const { list, rows, inSight, height } = useRows({
    count: Math.ceil(data.length / numColumns),
    getItemKey: (line) => keyExtractor(data[line * numColumns]!, line * numColumns),
    getScrollElement: scrollerNode,
    estimate,
    overscan: Math.ceil(drawDistance / estimate),
    rangeExtractor: extractLines,
    scrollMargin: above,
    // Whoever reads on stays there when rows come in above; whoever stands at the top sees them.
    anchorTo: isReading ? 'end' : 'start',
    scrollEndThreshold: -1,
    onChange: ({ scrollOffset, itemSizeCache }) => {
      const isBelow = (scrollOffset ?? 0) > above;
      setReading(isBelow);
      // Rows that are as high as expected are drawn once. From the top, nobody sees those further down change.
      if (estimate === ESTIMATE && itemSizeCache.size > 2 && !isBelow) setEstimate(middleOf(itemSizeCache));
    },
  });

  const visible = () => {
    const { scrollTop, clientHeight } = scrollerNode()!;
    const placeAt = (offset: number) => (list.getVirtualItemForOffset(offset)?.index ?? 0) * numColumns;
    return { startIndex: placeAt(scrollTop), endIndex: placeAt(scrollTop + clientHeight) };
  };
  const goTo = (index: number) => list.scrollToIndex(Math.floor(index / numColumns), { align: 'start' });
  useImperativeHandle(ref, () => ({
    scrollToOffset: ({ offset }) => list.scrollToOffset(offset),
    scrollToIndex: async ({ index }) => goTo(index),
    getFirstVisibleIndex: () => visible().startIndex,
    computeVisibleIndices: visible as never,
  }));

  const measureAbove = useEffectEvent(() => {
    if (!box.current!.offsetParent) return;
    const { offsetTop } = box.current!;
    // What grows or shrinks beyond the top, such as sums that come late, leaves the rows where they are read.
    if (scrollerNode()!.scrollTop > above) scrollerNode()!.scrollTop += offsetTop - above;
    setAbove(offsetTop);
  });
  const begin = useEffectEvent(() => {
    measureAbove();
    if (initialScrollIndex) goTo(initialScrollIndex);
  });
  useLayoutEffect(() => {
    begin();
    const watcher = new ResizeObserver(() => measureAbove());
    watcher.observe(head.current as unknown as Element);
    return () => watcher.disconnect();
  }, []);

  /** The rows for which more have been asked for already. */
  const asked = useRef<T[]>(undefined);
  // The list knows where it is: to ask the page would cost a layout each time.
  const look = useEffectEvent(() => {
    const { scrollOffset, scrollRect } = list;
    if (scrollOffset === null || !scrollRect?.height || data.length === 0) return;
    const left = above + list.getTotalSize() - scrollOffset - scrollRect.height;
    const isNear = left <= onEndReachedThreshold * scrollRect.height || heldPlace >= data.length - NEAR * numColumns;
    if (isNear && asked.current !== data) onEndReached?.();
    asked.current = isNear && onEndReached ? data : undefined;
  });
  // Whatever changes or scrolls draws the list anew.
  useEffect(() => look());
  const expect = useEffectEvent((size: number) => size !== ESTIMATE && list.measure({ keepMeasured: true }));
  useLayoutEffect(() => void expect(estimate), [estimate]);

  const hold = ({ target }: React.FocusEvent) => {
    const place = placeOf(target);
    if (!box.current!.contains(target) || !data[place]) return;
    setHeld({ key: keyExtractor(data[place], place), before: NEAR, after: NEAR });
  };
  /** The browser goes on to what stands in the page by now: no row may be missing on the way there. */
  const prepareTab = ({ key, shiftKey, target }: React.KeyboardEvent) => {
    if (key !== 'Tab' || !held) return;
    const controls = controlsIn(box.current!);
    const place = controls.indexOf(target as HTMLElement);
    const next = controls[place + (shiftKey ? -1 : 1)];
    if (place < 0 || (next && Math.abs(placeOf(next) - heldPlace) <= NEAR * numColumns)) return;
    setHeld(shiftKey ? { ...held, before: FAR } : { ...held, after: FAR });
  };

  const pinned = stickyHeaderIndices?.findLast((index) => index <= (inSight?.startIndex ?? 0));
  // From the top, the page is as long as its rows. Further down the browser would move people when rows come out shorter.
  const isAsLongAsRows = !isReading && rows.length * numColumns >= data.length;
  // What the focus goes to doesn't stop under what lies over the edges.
  const footRoom = { scrollPaddingBottom: StyleSheet.flatten(contentContainerStyle)?.paddingBottom } as ViewStyle;
  return (
    <ScrollView
      ref={scroller}
      scrollEventThrottle={100}
      contentContainerStyle={contentContainerStyle}
      style={[styles.scroller, footRoom]}
      {...props}
    >
      <View ref={head}>{ListHeaderComponent}</View>
      <div ref={box} style={isAsLongAsRows ? lines : { ...lines, height }} onFocus={hold} onKeyDown={prepareTab}>
        {rows.flatMap(({ index: line, start, size }, drawn) => {
          const before = rows[drawn - 1];
          const room = before?.index === line - 1 ? 0 : start - (before?.end ?? above);
          const isWanted = isWithin(inSight, line) || isWithin(near, line);
          const first = line * numColumns;
          return data
            .slice(first, first + numColumns)
            .map((item, column) => (
              <Row
                key={keyExtractor(item, first + column)}
                item={item}
                next={data[first + column + 1]}
                place={first + column}
                line={line}
                room={room}
                waitsWith={isWanted ? undefined : size}
                width={`${100 / numColumns}%`}
                isSticky={stickyHeaderIndices?.includes(line)}
                isPinned={line === pinned}
                measure={column === 0 ? list.measureElement : undefined}
                renderItem={renderItem as never}
                extraData={extraData}
                Separator={ItemSeparatorComponent as Between}
              />
            ));
        })}
      </div>
      {data.length === 0 && ListEmptyComponent}
      {ListFooterComponent}
    </ScrollView>
  );
}

const isWithin = (lines: Pick<Range, 'startIndex' | 'endIndex'> | null, line: number) =>
  lines !== null && line >= lines.startIndex && line <= lines.endIndex;

const middleOf = (sizes: Map<unknown, number>) =>
  [...sizes.values()].toSorted((a, b) => a - b)[Math.floor(sizes.size / 2)]!;

const placeOf = (element: Element) => Number(element.closest<HTMLElement>('[data-place]')?.dataset.place);

type Between = React.ComponentType<{ leadingItem: unknown; trailingItem: unknown }> | undefined;

interface RowProps {
  item: unknown;
  next: unknown;
  place: number;
  line: number;
  /** Where rows are left out before it. */
  room: number;
  /** It is out of sight, and comes when there is time. Until then it is as high as this. */
  waitsWith?: number;
  width: string;
  isSticky?: boolean;
  /** It is the one that stays at the top now. */
  isPinned: boolean;
  measure?: (row: HTMLElement | null) => void;
  renderItem: (row: { item: unknown; index: number; extraData: unknown; target: RenderTarget }) => React.ReactElement;
  extraData: unknown;
  Separator: Between;
}

const Row = memo(function Row({ item, next, place, line, room, waitsWith, width, ...of }: RowProps) {
  const { isSticky, isPinned, measure, renderItem, extraData, Separator } = of;
  const isDrawn = useDeferredValue(true, waitsWith === undefined) || waitsWith === undefined;
  return (
    <div
      ref={measure}
      data-index={line}
      data-place={place}
      style={{ ...cell, ...(isSticky && sticky), width, marginTop: room, height: isDrawn ? undefined : waitsWith }}
    >
      {isDrawn && renderItem({ item, index: place, extraData, target: isPinned ? 'StickyHeader' : 'Cell' })}
      {isDrawn && Separator && next !== undefined && <Separator leadingItem={item} trailingItem={next} />}
    </div>
  );
});

const lines = { position: 'relative', display: 'flex', flexWrap: 'wrap', alignContent: 'flex-start' } as const;
const cell = { display: 'flex', flexDirection: 'column', minWidth: 0, contain: 'layout style' } as const;
const sticky = { position: 'sticky', top: 0, zIndex: 1 } as const;

const styles = StyleSheet.create({
  scroller: { overflowAnchor: 'none', scrollPaddingTop: 48 } as ViewStyle,
});
